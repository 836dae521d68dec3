import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { of } from 'rxjs';
import { Answer, Failure } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { List } from '@lists/list';
import { ListResultComponent } from '@lists/list-result.component';
import { RecordFormComponent } from '@lists/record-form.component';
import { collaborators } from '@lookups/timesheets';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { FoundQuestionComponent } from '@shared/confirmation/found-question.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import {
  Approver,
  approverCreation,
  approverForm,
  approverList,
  deleteApprover,
  updateApprover,
  valuesOf,
} from './approvers';

/** The people who approve the hours of a period. */
@Component({
  selector: 'approvers',
  imports: [
    AlertPanelComponent,
    ConfirmationComponent,
    FoundQuestionComponent,
    ListResultComponent,
    LoadingComponent,
    PageTitleComponent,
    RecordFormComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './approvers.component.html',
})
export class ApproversComponent {
  private readonly http = inject(HttpClientService);
  private readonly question = viewChild.required(ConfirmationComponent);

  protected readonly list = new List(() => approverList((row) => this.editApprover(row)));
  protected readonly screen = this.list.screen;
  /** Set while the form replaces the list. Without `row` the form is for a new approver. */
  protected readonly opened = signal<{ row?: Approver } | null>(null);
  protected readonly collaborators = collaborators(this.screen, { later: true, messages: true });
  protected readonly form = approverForm(this.collaborators, () => !this.opened()?.row);
  protected readonly creation = approverCreation(this.screen, this.http, this.collaborators);
  protected readonly busy = computed(() => this.screen.sending('save'));
  /**
   * True if a save or a deletion may have been carried out although its response got lost. The list is then loaded again when
   * the user returns to it.
   */
  private unclear = false;

  protected createNew(): void {
    // The response to the running save would close the new form.
    if (this.busy()) return;
    this.creation.forget();
    this.form.reset();
    this.show({});
    this.collaborators.load();
  }

  private editApprover(row: Approver): void {
    this.form.fill(valuesOf(row));
    this.show({ row });
  }

  protected backToView(): void {
    this.show(null);
    this.collaborators.empty();
    if (this.unclear || this.creation.isInDoubt()) this.list.reload();
    this.unclear = false;
  }

  /** Shows the form or the list. Messages about one approver are removed, so that they don't stand over the next. */
  private show(opened: { row?: Approver } | null): void {
    this.screen.clear();
    this.opened.set(opened);
  }

  protected save(row?: Approver): void {
    this.screen.retryFailed();
    if (!this.form.check()) return;
    const values = this.form.values();
    if (row)
      this.screen.send('save', updateApprover(this.http, row, values), () => this.stored(), { failed: this.note });
    else this.creation.save(of(values), (outcome) => (outcome === 'stored' ? this.stored() : this.list.reload()));
  }

  protected deleteItem(): void {
    const row = this.opened()!.row!;
    this.question().hide();
    const deleted = () => {
      this.list.remove(({ Id }) => Id === row.Id);
      this.stored();
    };
    this.screen.send('save', deleteApprover(this.http, row), deleted, { failed: this.note });
  }

  private readonly note = (reason: Answer | Failure) => (this.unclear ||= mayHaveHappened(reason));

  private stored(): void {
    const created = !this.opened()?.row;
    this.opened.set(null);
    this.collaborators.empty();
    this.unclear = false;
    if (created) this.list.showCreated();
    else this.list.reload();
  }
}
