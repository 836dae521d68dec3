import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { HttpClientService } from '@core/backend/http-client.service';
import { plain } from '@core/backend/query';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Fact, FactsComponent } from '@shared/facts/facts.component';
import { FieldComponent } from '@shared/field/field.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { soundAnswer } from '../calls';
import { EMBEDDED, injectDocument } from '../embedded-document';

const TEXT = 'REPORT.OUTSOURCING.CONSUMPTION.WF_CONSUMPTION';

/** The consumption of a contract in one month. */
interface Consumption {
  ZVX_ContractBaselineQty: number;
  ZV_HoursBalance: number;
  ZVX_MonthlyConsumption: number;
  ZVX_ClosureValue: number;
  ZV_ContractSupplement_ID: number | null;
  /** Year and month, such as "202401". */
  CalendarYearMonth: string | null;
}

interface Supplement {
  ZV_Contract_ID: number | null;
  Description: string | null;
}

/** Shows the monthly consumption of a contract for hours, on which the user has to decide. */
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
    this.document.onRecord((id) => this.load(id));
  }

  private load(id: number): void {
    this.consumption.set(null);
    this.description.set('');
    this.customerName.set('');
    this.read<Consumption>('ZV_ContractConsumption', id, (consumption) => {
      if (!consumption) return this.document.tellMissing();
      this.consumption.set(consumption);
      this.document.reread.set(() => this.reread(id));
      this.document.documentLoad.emit({});
      this.loadContract(consumption.ZV_ContractSupplement_ID);
    });
  }

  private async reread(id: number): Promise<boolean> {
    const request = this.http.odata<Consumption | null>(`ZV_ContractConsumption(${plain(id)})`, { system: 'zv' });
    const { value: newest } = await soundAnswer(request);
    // Compared only now, because the customer's name may have come meanwhile.
    const shown = JSON.stringify(this.facts());
    this.consumption.set(newest);
    return JSON.stringify(this.facts()) === shown;
  }

  private loadContract(id: number | null): void {
    this.read<Supplement>('ZV_ContractSupplement', id, (supplement) => {
      this.description.set(supplement?.Description ?? '');
      this.read<{ C_BPartner_ID: number | null }>('ZV_Contract', supplement?.ZV_Contract_ID, (contract) => {
        const show = (customer: { Name: string | null } | null) => this.customerName.set(customer?.Name ?? '');
        this.read('C_BPartner', contract?.C_BPartner_ID, show, ['$select=C_BPartner_ID,Name,Value']);
      });
    });
  }

  private read<T>(
    entity: string,
    id: number | null | undefined,
    use: (record: T | null) => void,
    query: string[] = [],
  ): void {
    if (!id) return;
    const request = this.http.odata<T | null>(`${entity}(${plain(id)})`, { system: 'zv', query });
    this.document.screen.run(entity, request, ({ value }) => use(value));
  }

  protected readonly facts = computed((): Fact[] => {
    const month = this.consumption();
    return month
      ? [
          { label: `${TEXT}.CUSTOMER`, text: this.customerName() },
          { label: `${TEXT}.BASELINE`, text: month.ZVX_ContractBaselineQty },
          { label: `${TEXT}.PREVIOUS_BALANCE`, text: month.ZV_HoursBalance },
          {
            label: `${TEXT}.MONTHLY_CONSUMPTION`,
            text: month.ZVX_MonthlyConsumption,
          },
          { label: `${TEXT}.SURPLUS`, text: month.ZVX_ClosureValue },
          { label: `${TEXT}.PERIOD`, text: periodOf(month) },
        ]
      : [];
  });
}

/** Formats the month as "03/2024". */
const periodOf = ({ CalendarYearMonth }: Consumption): string =>
  CalendarYearMonth ? `${CalendarYearMonth.slice(4, 6)}/${CalendarYearMonth.slice(0, 4)}` : '';
