import { inject, signal } from '@angular/core';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { StepOnce } from '@core/screen/step-once';
import { TextKey } from '@core/texts/dictionaries';
import { Form } from '@forms/form';
import { ListDefinition } from '@lists/definition';
import { List } from '@lists/list';
import { timesheetPeriods } from '@lookups/timesheets';
import { PeriodChoice, periodForm, periodPanel } from '@lookups/closure/period-choice';
import { periodReport } from './period-report';

export interface AccountingDefinition<R extends object, A> extends Pick<
  ListDefinition<PeriodChoice, R, A>,
  'request' | 'rows' | 'total' | 'columns' | 'file'
> {
  pageSizes?: readonly number[];
  /** The form and the request that make the backend calculate a period. */
  insert: {
    title: TextKey;
    entity: string;
    body: (period: number) => object;
    /**
     * "shared" means that the form and the filter panel have the same period. "fresh" means that both start without one, and
     * that the form has a Cancel button.
     */
    form: 'shared' | 'fresh';
  };
}

/** A report of one period. Its rows exist only after the backend was asked to calculate that period. */
export class AccountingReport<R extends object, A> {
  private readonly http = inject(HttpClientService);

  readonly list: List<PeriodChoice, R, A>;
  readonly form: Form<PeriodChoice>;
  /** True while the form replaces the filters and the rows. */
  readonly inserting = signal(false);
  private readonly steps: StepOnce;
  readonly saving = () => this.list.screen.sending('insert');

  constructor(readonly definition: AccountingDefinition<R, A>) {
    let options!: ReturnType<typeof timesheetPeriods>;
    this.list = new List(({ screen }) => {
      options = timesheetPeriods(screen, { messages: true });
      return {
        ...periodPanel({ options, label: 'REPORT.PERIOD' }),
        ...periodReport(definition.pageSizes),
        ...definition,
      };
    });
    this.form = periodForm({ options, label: 'CRUD.PERIODS.PERIOD' });
    this.steps = new StepOnce(this.list.screen);
  }

  openForm(): void {
    if (this.inserting()) return;
    this.list.screen.clear();
    this.list.screen.retryFailed();
    this.list.hide();
    this.carryOver(this.list.form, this.form);
    this.inserting.set(true);
  }

  backToList(): void {
    this.list.screen.clear();
    this.carryOver(this.form, this.list.form);
    this.inserting.set(false);
  }

  save(): void {
    this.list.screen.retryFailed();
    if (!this.form.check()) return;
    const chosen = this.form.values();
    const { request, rows, insert } = this.definition;
    const firstRow = { hits: 1, page: 1, sort: '', order: 'asc' } as const;
    this.steps.take({
      name: 'insert',
      record: chosen.period,
      send: this.http.odataPost(insert.entity, insert.body(Number(chosen.period)), { system: 'zv' }),
      look: send(this.http, request(chosen, firstRow)),
      isTaken: (found) => !!found && !!rows!(found, firstRow)?.length,
      done: () => {
        this.inserting.set(false);
        this.list.form.reset(chosen);
        this.list.searchFor(chosen);
      },
    });
  }

  private carryOver(from: Form<PeriodChoice>, to: Form<PeriodChoice>): void {
    to.reset(this.definition.insert.form === 'shared' ? from.values() : undefined);
  }
}
