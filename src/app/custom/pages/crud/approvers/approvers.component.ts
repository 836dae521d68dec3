/*
 * Shows one of three views: a loading sign while `people` loads, the form while the register has a
 * purpose, otherwise the list. Creating, saving, going back and deleting all go through the one
 * register, whose state then picks the view. Deleting takes two steps: the button, offered only
 * for the purpose "change", hands the form's values to `askToDelete` and opens the confirmation,
 * and only confirming calls `delete`. Rejecting just hides the question.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ListResultComponent } from '@lists/list-result.component';
import { RecordFormComponent } from '@lists/record-form.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { FoundQuestionComponent } from '@shared/confirmation/found-question.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { approverRegister } from './approvers';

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
  template: `
    <tes-page-title
      additionalIconClass="fas fa-plus"
      [additionalIconPopoverText]="'CRUD.APPROVERS.INCLUDE_APPROVER' | translate"
      (function)="register.create()"
    />
    <tes-alert [screen]="register.list.screen" />
    <found-question [of]="register.creation" />
    <tes-confirmation #sure (reject)="sure.hide()" (confirm)="sure.hide(); register.delete()" />
    @if (people.loading()) {
      <tes-loading />
    } @else if (register.purpose(); as purpose) {
      <record-form
        [form]="register.form"
        heading="{{
          (purpose === 'change' ? 'CRUD.APPROVERS.EDIT' : 'CRUD.APPROVERS.REGISTER_APPROVERS') | translate
        }}{{ register.title() }}"
        [busy]="register.busy()"
        (save)="register.save()"
        (back)="register.back()"
      >
        @if (purpose === 'change') {
          <button
            type="button"
            class="btn btn-outline-danger"
            (click)="register.askToDelete([register.form.values()]); sure.show()"
          >
            {{ 'APP.DELETE' | translate }}
          </button>
        } @else {
          <button type="button" class="btn btn-secondary" (click)="register.back()">
            {{ 'APP.CANCEL' | translate }}
          </button>
        }
      </record-form>
    } @else {
      <list-result [list]="register.list" />
    }
  `,
})
export class ApproversComponent {
  /**
   * Has to come before the two fields below, which read from it while the component is built. Both
   * must come from this one call, so that the form and the loading sign belong to the same
   * register.
   */
  private readonly approvers = approverRegister();
  protected readonly register = this.approvers.register;
  /**
   * The template asks this first, so neither form nor list is drawn until loading ends.
   */
  protected readonly people = this.approvers.people;
}
