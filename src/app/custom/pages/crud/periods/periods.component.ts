import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { of } from 'rxjs';
import { ActivatedRoute } from '@angular/router';
import { Answer, Failure } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { Changed, injectSaveChanges } from '@core/screen/save-changes';
import { UnsentForms } from '@core/screen/unsent';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Field } from '@forms/field';
import { Form } from '@forms/form';
import { someOf } from '@forms/option-list';
import { List } from '@lists/list';
import { ListResultComponent } from '@lists/list-result.component';
import { RecordFormComponent } from '@lists/record-form.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FoundQuestionComponent } from '@shared/confirmation/found-question.component';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import {
  basePeriods,
  editPeriod,
  emptyPeriod,
  getPeriods,
  Period,
  periodColumns,
  periodCreation,
  PeriodPage,
  PERIODS,
  PeriodValues,
  System,
  unitsWithCodes,
} from './periods';

/** The periods of the hours process. The route says which of the two systems they belong to. */
@Component({
  selector: 'periods',
  imports: [
    AlertPanelComponent,
    FoundQuestionComponent,
    ListResultComponent,
    PageTitleComponent,
    RecordFormComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title
      additionalIconClass="fas fa-plus"
      [additionalIconName]="'CRUD.PERIODS.INCLUDE' | translate"
      (function)="unsent.leave(open)"
    />
    <tes-alert [screen]="screen" />
    <found-question [of]="creation" />
    @if (opened()) {
      <record-form
        [form]="form"
        [heading]="(edited() ? 'CRUD.PERIODS.EDIT' : 'CRUD.PERIODS.INCLUDE') | translate"
        [busy]="busy()"
        (save)="save()"
        (back)="backToList()"
      >
        <button type="button" class="btn btn-secondary" (click)="restore()">{{ 'APP.CANCEL' | translate }}</button>
      </record-form>
    } @else {
      <list-result [list]="list" />
    }
  `,
})
export class PeriodsComponent {
  private readonly http = inject(HttpClientService);
  private readonly saveChanges = injectSaveChanges();
  protected readonly unsent = inject(UnsentForms);
  private readonly texts = inject(TextsService);
  private readonly dates = inject(DateFormatPipe);
  private readonly system: System = inject(ActivatedRoute).snapshot.data['system'];

  protected readonly list: List<object, Period, PeriodPage> = new List(() => ({
    panel: 'collapsed',
    start: {},
    runs: 'on open',
    request: () => getPeriods(this.system),
    rows: ([record]) => record?.Periods,
    columns: periodColumns(this.system, (code) => this.units.textOf(code)),
    rowKey: 'IdPeriod',
    search: false,
    none: 'SYSTEM.NO_DATA',
    open: (row) => this.open(row),
  }));
  protected readonly screen = this.list.screen;
  private readonly units = unitsWithCodes(this.screen);
  /** Set while the form replaces the list. Without `row` the form is for a new period. */
  protected readonly opened = signal<{ row?: Period } | null>(null);
  protected readonly edited = computed(() => this.opened()?.row);
  protected readonly form = new Form<PeriodValues>({
    start: emptyPeriod,
    sections: this.fields().map((fields) => ({ fields })),
  });
  protected readonly creation = periodCreation(
    this.screen,
    this.http,
    this.system,
    () => this.list.found()?.rows ?? [],
  );
  protected readonly busy = computed(() => this.screen.sending('save'));
  /**
   * A change that may have been stored although its response got lost. The list is then loaded again when the user returns to it.
   */
  private unclear: PeriodValues | null = null;

  protected readonly open = (row?: Period): void => {
    // The response to the running save would close the new form.
    if (this.busy()) return;
    this.screen.clear();
    this.screen.retryFailed();
    this.opened.set({ row });
    this.restore();
  };

  protected restore(): void {
    // The next entries are another period, so the list has to show whether the last one was stored.
    if (this.creation.isInDoubt()) this.list.reload();
    this.creation.forget();
    this.form.fill({ ...emptyPeriod, ...this.edited() });
  }

  /** Saves without checking the fields: the backend tells what is missing. */
  protected save(): void {
    const [row, values] = [this.edited(), this.form.values()];
    this.screen.retryFailed();
    if (!row)
      return this.creation.save(of(values), (outcome) => (outcome === 'stored' ? this.saved() : this.list.reload()));
    const { system, unclear: tried } = this;
    const request = editPeriod(this.http, this.saveChanges, row, values, { system, tried });
    const failed = (reason: Answer | Failure) => {
      if (mayHaveHappened(reason)) this.unclear = values;
      if ((reason as Changed).gone) this.showList();
    };
    this.screen.send('save', request, () => this.saved(), { failed });
  }

  private saved(): void {
    const created = !this.edited();
    this.screen.clear();
    this.showList(!created);
    if (created) this.list.showCreated();
  }

  protected backToList(): void {
    this.screen.clear();
    this.showList(!!this.unclear || this.creation.isInDoubt());
  }

  private showList(changed = true): void {
    this.opened.set(null);
    this.unclear = null;
    if (changed) this.list.reload();
  }

  /** The fields of the form, as one list for each line. */
  private fields(): Field<PeriodValues>[][] {
    const shown = this.system === 1;
    const editing = () => !!this.edited();
    // A unit that the list doesn't have, or not yet, is offered by its code, so that the form shows what Save will send.
    const units = someOf(this.units, (rows) => {
      const code = this.edited()?.BusinessUnit;
      return code && !this.units.find(code) ? [...rows, { Value: code, Name: code }] : rows;
    });
    return [
      [{ kind: 'text', of: 'Description', id: 'descr', label: `${PERIODS}.DESCRIPTION`, locked: editing }],
      [
        { kind: 'check', of: 'Active', id: 'active', label: `${PERIODS}.ACTIVE` },
        { kind: 'check', of: 'ClosureBH', id: 'closureBh', label: `${PERIODS}.CLOSURE_HB`, shown },
        { kind: 'check', of: 'OpenManagers', id: 'openmanager', label: `${PERIODS}.OPEN_MANAGERS`, shown },
        { kind: 'check', of: 'OpenRM', id: 'openrm', label: `${PERIODS}.OPEN_RM`, shown },
      ],
      [
        {
          kind: 'single',
          of: 'base',
          holdsRow: true,
          id: 'period',
          label: `${PERIODS}.PERIOD`,
          options: basePeriods(this.screen),
          unsorted: true,
          shown: () => !editing(),
        },
        {
          kind: 'fact',
          id: 'period-dates',
          label: `${PERIODS}.PERIOD`,
          text: () => this.labelPeriod(),
          shown: editing,
        },
        {
          kind: 'single',
          of: 'BusinessUnit',
          id: 'business-unit',
          label: `${PERIODS}.BUSINESS_UNIT`,
          options: units,
          shown,
        },
      ],
    ];
  }

  private labelPeriod(): string {
    const row = this.edited();
    const [from, to] = [row?.InitialDate, row?.FinalDate].map((date) => this.dates.transform(date, 'date'));
    return `${from} ${this.texts.translateLabel(`${PERIODS}.UNTIL`)} ${to}`;
  }
}
