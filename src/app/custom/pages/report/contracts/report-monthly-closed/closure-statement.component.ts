/*
 * Adjustments of a closure are listed, edited in a dialog and removed after a confirmation, next
 * to the closure's figures and the decision on it. The data, the rights and the sending belong to
 * the Statement passed in; this class holds the form, the chosen decision and the entry in
 * question. A dialog needs that entry set before it is shown, because saving hands the same entry
 * back to the statement's adjustments. A saved entry stays unsent until the statement is
 * reprocessed.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal, viewChild } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { Detail } from '@lists/columns';
import { ListDetailComponent } from '@lists/list-detail.component';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { ModalComponent } from '@shared/modal/modal.component';
import { FiguresComponent } from '@shared/table/figures.component';
import { TableCellDirective } from '@shared/table/table-cell.directive';
import { FigureSettings } from '@shared/table/table-settings';
import { Entry } from './adjustments';
import { closureColumns } from './closure-columns';
import { Closure, Decision } from './closure-requests';
import { Statement } from './statement';

const TEXTS = 'REPORT.OUTSOURCING.MONTHLY_CLOSED';

/** The figures of one closure, its adjustments, and the decision on it. */
@Component({
  selector: 'closure-statement',
  imports: [
    ConfirmationComponent,
    FiguresComponent,
    FormFieldsComponent,
    ListDetailComponent,
    LoadingComponent,
    ModalComponent,
    NgTemplateOutlet,
    TableCellDirective,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './closure-statement.component.html',
  styles: `
    .buttons {
      display: flex;
      flex-wrap: wrap;
      justify-content: flex-end;
      gap: var(--zv-space-2);
      margin: var(--zv-space-2) 0;
    }

    .insert {
      margin-inline-end: auto;
    }
  `,
})
export class ClosureStatementComponent {
  private readonly texts = inject(TextsService);
  private readonly viewport = inject(Viewport);
  private readonly editor = viewChild.required<ModalComponent>('editor');
  private readonly removal = viewChild.required<ConfirmationComponent>('removal');

  readonly statement = input.required<Statement>();
  readonly back = output<void>();

  /** The adjustment that the open dialog is about; null for a new one. */
  protected readonly entry = signal<Entry | null>(null);
  /**
   * 'C' confirms and 'R' refuses, the letters that are posted as the action. The initial 'C'
   * decides nothing by itself.
   */
  protected readonly decision = signal<Decision>('C');

  /**
   * The statement is read inside functions, not while the fields are initialized: a required input
   * throws if it is read before Angular has set it. For a role without the adjusts right, the
   * second group stays out.
   */
  protected readonly detail: Detail<Closure> = {
    title: () =>
      `${this.texts.translateLabel('SUPPORT.DISPLAYING')} ${this.texts.translateLabel(`${TEXTS}.MONTHLY_STATEMENT`)}`,
    abreast: true,
    groups: [
      { caption: `${TEXTS}.MONTHLY_STATEMENT`, fields: closureColumns(this.texts).statement, template: 'decision' },
      { caption: `${TEXTS}.ADJUSTMENTS`, template: 'adjustments', shown: () => this.statement().rights().adjusts },
    ],
  };

  protected readonly table: FigureSettings<Entry> = {
    columns: [
      { caption: `${TEXTS}.ADJUST`, type: 'number', value: ({ adjustment }) => adjustment.Value },
      {
        caption: `${TEXTS}.TYPE`,
        // Whatever is not 'M' reads as automatic, for example the stored type 'A'. New entries get
        // 'M'.
        text: ({ adjustment }) =>
          this.texts.translateLabel(`${TEXTS}.${adjustment.Type === 'M' ? 'MANUAL' : 'AUTOMATIC'}`),
      },
      { caption: `${TEXTS}.REASON`, value: ({ adjustment }) => adjustment.Name, class: 'free-text-cell' },
      {
        text: (entry) => ({
          icon: 'fas fa-times-circle',
          title: this.texts.translateLabel('APP.DELETE'),
          action: () => this.askToRemove(entry),
        }),
        width: 40,
        // Without canEdit there is no delete icon, for instance while the adjustments have not
        // been read yet.
        shown: () => this.statement().canEdit() && !this.viewport.isMobile(),
      },
    ],
    // What is being sent is read again afterwards, which an open dialog would miss.
    opens: () => !this.viewport.isMobile() && !this.statement().busy(),
  };

  protected readonly form = new Form({
    start: { Value: null as number | null, Name: '' },
    fields: [
      { kind: 'number', of: 'Value', id: 'adjustment-value', label: `${TEXTS}.ADJUST`, required: true },
      {
        kind: 'area',
        of: 'Name',
        id: 'reason-textarea',
        name: 'reason',
        label: `${TEXTS}.REASON`,
        rows: 5,
        max: 500,
        required: true,
      },
    ],
  });

  /**
   * Both null and 0 fail the check on Value, and a reason made of blanks fails after trimming. A
   * value of -2.5 with 'Late ticket' passes, as negative amounts are allowed.
   */
  protected readonly canSave = computed(() => {
    const { Value, Name } = this.form.values();
    return !!Value && !!Name?.trim() && this.statement().canEdit();
  });

  protected edit(entry: Entry | null): void {
    // This decides what save does later: null inserts a new adjustment, an entry changes that one.
    // It has to be set for new ones too, or the entry of the previous dialog would be overwritten.
    this.entry.set(entry);
    this.form.reset(entry?.adjustment);
    this.editor().show();
  }

  protected save(): void {
    // While the dialog fades out, Enter would still add a second entry.
    if (!this.canSave() || !this.editor().open()) return;
    const { Value, Name } = this.form.values();
    // The value cannot be null here, since canSave has just refused that.
    this.statement().adjustments.keep({ Value: Value!, Name }, this.entry());
    this.editor().hide();
  }

  /**
   * Shares the entry signal with the editor and merely asks; nothing is removed at this point.
   */
  private askToRemove(entry: Entry): void {
    this.entry.set(entry);
    this.removal().show();
  }
}
