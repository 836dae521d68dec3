/*
 * Loads one month's consumption record and turns it into a list of labelled facts. The loaded
 * record leads to a chain of three further requests: its supplement gives the description and the
 * contract's id, the contract gives the customer's id, and the customer gives the name. Each
 * request starts in the callback of the one before, and the chain ends quietly where an id is
 * missing. The results land in signals, from which `facts` is computed again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { Observable } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { plain } from '@core/backend/query';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Fact, FactsComponent } from '@shared/facts/facts.component';
import { FieldComponent } from '@shared/field/field.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { EMBEDDED, EmbeddedDocument } from '../embedded-document';

const TEXT = 'REPORT.OUTSOURCING.CONSUMPTION.WF_CONSUMPTION';

/** The consumption of a contract in one month. */
interface Consumption {
  ZVX_ContractBaselineQty: number;
  ZV_HoursBalance: number;
  ZVX_MonthlyConsumption: number;
  /**
   * Displayed as the surplus; it is read from the record and not calculated here from the other
   * quantities.
   */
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
  private readonly document = inject(EmbeddedDocument);

  protected readonly consumption = signal<Consumption | null>(null);
  protected readonly description = signal('');
  protected readonly customerName = signal('');
  protected readonly loading = this.document.screen.loading;

  /**
   * `facts` can be passed on here although it is declared further down, because field initializers
   * run before the body of the constructor.
   */
  constructor() {
    const read = (id: number) => this.request<Consumption>('ZV_ContractConsumption', id);
    this.document.load(read, this.consumption, this.facts, (consumption) => {
      if (!consumption) return this.document.tellMissing();
      // Emitted before the contract is read, so the host doesn't wait for description and customer
      // name, which follow later.
      this.document.documentLoad.emit({});
      this.loadContract(consumption.ZV_ContractSupplement_ID);
    });
  }

  private loadContract(id: number | null): void {
    // Both texts are emptied first, because the chain below may stop early. Otherwise those of a
    // previously loaded record would remain.
    this.description.set('');
    this.customerName.set('');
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
    // Without an id, `use` isn't called at all, so the texts keep the empty values set by
    // `loadContract`.
    if (!id) return;
    this.document.screen.run(entity, this.request<T>(entity, id, query), ({ value }) => use(value));
  }

  private request<T>(entity: string, id: number, query: string[] = []): Observable<Answer<T | null>> {
    return this.http.odata(`${entity}(${plain(id)})`, { system: 'zv', query });
  }

  /**
   * Empty until there is a record. The customer's row appears together with the others, at first
   * without text, and is filled when the name arrives.
   */
  protected readonly facts = computed((): Fact[] => {
    const month = this.consumption();
    return month
      ? [
          { label: `${TEXT}.CUSTOMER`, text: this.customerName() },
          { label: `${TEXT}.BASELINE`, text: month.ZVX_ContractBaselineQty },
          { label: `${TEXT}.PREVIOUS_BALANCE`, text: month.ZV_HoursBalance },
          { label: `${TEXT}.MONTHLY_CONSUMPTION`, text: month.ZVX_MonthlyConsumption },
          { label: `${TEXT}.SURPLUS`, text: month.ZVX_ClosureValue },
          { label: `${TEXT}.PERIOD`, text: periodOf(month) },
        ]
      : [];
  });
}

/** Formats the month as "03/2024". */
const periodOf = ({ CalendarYearMonth }: Consumption): string =>
  CalendarYearMonth ? `${CalendarYearMonth.slice(4, 6)}/${CalendarYearMonth.slice(0, 4)}` : '';
