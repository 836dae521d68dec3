import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { Observable } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { plain } from '@core/backend/query';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Fact, FactsComponent } from '@shared/facts/facts.component';
import { FieldComponent } from '@shared/field/field.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { EMBEDDED, injectDocument } from '../embedded-document';

/** What a contract consumed in a month. */
interface Consumption {
  ZVX_ContractBaselineQty: number;
  ZV_HoursBalance: number;
  ZVX_MonthlyConsumption: number;
  ZVX_ClosureValue: number;
  ZV_ContractSupplement_ID: number;
  /** "202401" */
  CalendarYearMonth: string;
}

interface Supplement {
  ZV_Contract_ID: number;
  Description: string;
}

/** The monthly consumption of an hours contract, to read before deciding on it. */
@Component({
  selector: 'consumptionform',
  hostDirectives: [EMBEDDED],
  imports: [FactsComponent, FieldComponent, LoadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './consumption-form.component.html',
})
export class ConsumptionFormComponent {
  private readonly http = inject(HttpClientService);
  private readonly document = injectDocument();

  protected readonly consumption = signal<Consumption | null>(null);
  protected readonly description = signal('');
  protected readonly customerName = signal('');
  protected readonly loading = this.document.screen.loading;

  constructor() {
    effect(() => {
      const id = this.document.record();
      untracked(() => id && this.load(id));
    });
  }

  private load(id: number): void {
    this.description.set('');
    this.customerName.set('');
    this.read<Consumption>('ZV_ContractConsumption', id, (consumption) => {
      this.consumption.set(consumption);
      this.document.documentLoad.emit({ workflow: false });
      this.loadContract(consumption.ZV_ContractSupplement_ID);
    });
  }

  private loadContract(supplement: number): void {
    this.read<Supplement>('ZV_ContractSupplement', supplement, ({ Description, ZV_Contract_ID }) => {
      this.description.set(Description);
      this.read<{ C_BPartner_ID: number }>('ZV_Contract', ZV_Contract_ID, ({ C_BPartner_ID }) => {
        const name = ['$select=C_BPartner_ID,Name,Value'];
        this.read<{ Name: string }>('C_BPartner', C_BPartner_ID, ({ Name }) => this.customerName.set(Name), name);
      });
    });
  }

  private read<T>(entity: string, id: number, use: (record: T) => void, query: string[] = []): void {
    const request: Observable<Answer<T>> = this.http.odata(`${entity}(${plain(id)})`, { system: 'zv', query });
    this.document.screen.run(entity, request, ({ value }) => use(value));
  }

  protected readonly facts = computed((): Fact[] => {
    const month = this.consumption();
    return month
      ? [
          { label: 'REPORT.OUTSOURCING.CONSUMPTION.WF_CONSUMPTION.CUSTOMER', text: this.customerName() },
          { label: 'REPORT.OUTSOURCING.CONSUMPTION.WF_CONSUMPTION.BASELINE', text: month.ZVX_ContractBaselineQty },
          { label: 'REPORT.OUTSOURCING.CONSUMPTION.WF_CONSUMPTION.PREVIOUS_BALANCE', text: month.ZV_HoursBalance },
          {
            label: 'REPORT.OUTSOURCING.CONSUMPTION.WF_CONSUMPTION.MONTHLY_CONSUMPTION',
            text: month.ZVX_MonthlyConsumption,
          },
          { label: 'REPORT.OUTSOURCING.CONSUMPTION.WF_CONSUMPTION.SURPLUS', text: month.ZVX_ClosureValue },
          { label: 'REPORT.OUTSOURCING.CONSUMPTION.WF_CONSUMPTION.PERIOD', text: periodOf(month) },
        ]
      : [];
  });
}

/** "03/2024" */
const periodOf = ({ CalendarYearMonth }: Consumption): string =>
  `${CalendarYearMonth.slice(4, 6)}/${CalendarYearMonth.slice(0, 4)}`;
