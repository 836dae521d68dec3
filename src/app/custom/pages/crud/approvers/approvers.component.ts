import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { of } from 'rxjs';
import { Answer, Failure } from '@core/backend/answer';
import { isGone, mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { Changed, injectSaveChanges } from '@core/screen/save-changes';
import { UnsentForms } from '@core/screen/unsent';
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
  ApproverValues,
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
  private readonly saveChanges = injectSaveChanges();
  protected readonly unsent = inject(UnsentForms);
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
   * What may have been saved although the response got lost. The list is then loaded again when the user returns to it.
   */
  private unclear: ApproverValues | null = null;

  protected readonly createNew = (): void => {
    // The response to the running save would close the new form.
    if (this.busy()) return;
    if (this.creation.isInDoubt()) this.list.reload();
    this.creation.forget();
    this.form.reset();
    this.show({});
    this.collaborators.load();
  };

  private editApprover(row: Approver): void {
    this.form.fill(valuesOf(row));
    this.show({ row });
  }

  protected backToView(): void {
    this.screen.clear();
    this.showList(!!this.unclear || this.creation.isInDoubt());
  }

  /** Shows the form. Messages about the last approver are removed. */
  private show(opened: { row?: Approver }): void {
    this.screen.clear();
    this.opened.set(opened);
  }

  protected save(row?: Approver): void {
    this.screen.retryFailed();
    if (!this.form.check()) return;
    const values = this.form.values();
    if (row) {
      const request = updateApprover(this.http, this.saveChanges, row, values, this.unclear);
      this.screen.send('save', request, () => this.stored(), { failed: this.failed });
    } else this.creation.save(of(values), (outcome) => (outcome === 'stored' ? this.stored() : this.list.reload()));
  }

  protected deleteItem(): void {
    const row = this.opened()!.row!;
    this.question().hide();
    const deleted = () => {
      this.list.remove(({ Id }) => Id === row.Id);
      this.stored();
    };
    this.screen.send('save', deleteApprover(this.http, row), deleted, { failed: this.failed });
  }

  private readonly failed = (reason: Answer | Failure) => {
    if (mayHaveHappened(reason)) this.unclear = this.form.values();
    // A colleague has deleted this approver.
    if (isGone(reason) || (reason as Changed).gone) this.showList();
  };

  private stored(): void {
    const created = !this.opened()?.row;
    this.showList(!created);
    if (created) this.list.showCreated();
  }

  private showList(changed = true): void {
    this.opened.set(null);
    this.collaborators.empty();
    this.unclear = null;
    if (changed) this.list.reload();
  }
}
