/*
 * Shows a report of one period and lets the user have that period calculated. The route supplies
 * the definition, from which the list, the form and the request are made. `inserting` switches
 * between the list and the form, and `carryOver` decides at each switch whether the chosen period
 * goes along. After a successful save the page returns to the list and searches for the period
 * just calculated.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { StepOnce } from '@core/screen/step-once';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Form } from '@forms/form';
import { ListDefinition } from '@lists/definition';
import { List } from '@lists/list';
import { RecordFormComponent } from '@lists/record-form.component';
import { PeriodChoice, periodForm, periodPanel } from '@lookups/closure/period-choice';
import { timesheetPeriods } from '@lookups/timesheets';
import { LIST_PARTS } from '@lists/list-parts';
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

/**
 * A report of one period. Its rows exist only after the backend was asked to calculate that period: the plus in the title opens
 * the form for that.
 */
@Component({
  selector: 'accounting-page',
  imports: [LIST_PARTS, RecordFormComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title
      additionalIconClass="fas fa-plus"
      [additionalIconPopoverText]="insert.title | translate"
      (function)="openForm()"
    />
    <tes-alert [screen]="list.screen" />
    @if (inserting()) {
      <record-form
        [form]="form"
        [heading]="insert.title | translate"
        [busy]="list.screen.sending('insert')"
        (save)="save()"
        (back)="backToList()"
      >
        @if (insert.form === 'fresh') {
          <button type="button" class="btn btn-secondary" (click)="backToList()">{{ 'APP.CANCEL' | translate }}</button>
        }
      </record-form>
    } @else {
      <filter-panel [panel]="list.panel" />
      <list-result [list]="list" />
    }
  `,
})
export class AccountingPageComponent {
  private readonly http = inject(HttpClientService);
  /**
   * The route holds a function, which is called here during construction, so a definition may use
   * `inject`. The row types are left open because one page serves different reports.
   */
  private readonly definition: AccountingDefinition<object, unknown> =
    inject(ActivatedRoute).snapshot.data['definition']();
  protected readonly insert = this.definition.insert;
  /**
   * Filled while `list` is being constructed and read by `form` right after it, so these three
   * fields must keep their order.
   */
  private periods!: ReturnType<typeof timesheetPeriods>;

  /**
   * The report's own definition is spread last, so its settings win over the shared ones with the
   * same name.
   */
  protected readonly list = new List<PeriodChoice, object, unknown>(({ screen }) => {
    this.periods = timesheetPeriods(screen, { messages: true });
    return {
      ...periodPanel({ options: this.periods, label: 'REPORT.PERIOD' }),
      ...periodReport(this.definition.pageSizes),
      ...this.definition,
    };
  });
  protected readonly form = periodForm({ options: this.periods, label: 'CRUD.PERIODS.PERIOD' });
  /** True while the form replaces the filters and the rows. */
  protected readonly inserting = signal(false);
  /**
   * Needs the screen of `list`, so it comes after it.
   */
  private readonly steps = new StepOnce(this.list.screen);

  protected openForm(): void {
    // The plus stays visible above the open form. Without this check a second click would reset
    // the form and lose the period chosen in it.
    if (this.inserting()) return;
    this.list.screen.clear();
    this.list.screen.retryFailed();
    this.list.hide();
    this.carryOver(this.list.form, this.form);
    this.inserting.set(true);
  }

  /**
   * With "shared", a period chosen in the form goes back to the filter panel even though nothing
   * was saved; with "fresh" the panel is reset.
   */
  protected backToList(): void {
    this.list.screen.clear();
    this.carryOver(this.form, this.list.form);
    this.inserting.set(false);
  }

  /**
   * Hands over two requests: `send` starts the calculation, and `look` reads the report to find
   * out whether the period has rows already. An invalid form stops before either is made.
   */
  protected save(): void {
    this.list.screen.retryFailed();
    if (!this.form.check()) return;
    const chosen = this.form.values();
    const { request, rows, insert } = this.definition;
    // One row is enough to prove that a period was calculated, so `look` asks for a page of one.
    const firstRow = { hits: 1, page: 1, sort: '', order: 'asc' } as const;
    this.steps.take({
      name: 'insert',
      record: chosen.period,
      send: this.http.odataPost(insert.entity, insert.body(Number(chosen.period)), { system: 'zv' }),
      look: send(this.http, request(chosen, firstRow)),
      // One row found means taken; an empty or missing answer means not taken. A definition used
      // on this page has to supply `rows`, because this call fails without it.
      isTaken: (found) => !!found && !!rows!(found, firstRow)?.length,
      done: () => {
        this.inserting.set(false);
        // Done for "fresh" too, so the filter panel shows the period whose rows are being
        // searched. `chosen` was read at the start of the save, so later changes to the form have
        // no effect.
        this.list.form.reset(chosen);
        this.list.searchFor(chosen);
      },
    });
  }

  /**
   * Resetting with undefined brings back the form's own start values.
   */
  private carryOver(from: Form<PeriodChoice>, to: Form<PeriodChoice>): void {
    to.reset(this.insert.form === 'shared' ? from.values() : undefined);
  }
}
