/*
 * Shows the periods of one system as a list or, while the register has a purpose, as a form in the
 * list's place. The page title's button starts a new period, and the form's events for saving,
 * going back and cancelling all go to the same register. The component keeps no state of its own,
 * so list, form, alerts and the creation's question follow from that register.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ListResultComponent } from '@lists/list-result.component';
import { RecordFormComponent } from '@lists/record-form.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FoundQuestionComponent } from '@shared/confirmation/found-question.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { periodRegister } from './periods';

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
      (function)="register.create()"
    />
    <tes-alert [screen]="register.list.screen" />
    <found-question [of]="register.creation" />
    @if (register.purpose(); as purpose) {
      <record-form
        [form]="register.form"
        [heading]="(purpose === 'change' ? 'CRUD.PERIODS.EDIT' : 'CRUD.PERIODS.INCLUDE') | translate"
        [busy]="register.busy()"
        (save)="register.save()"
        (back)="register.back()"
      >
        <button type="button" class="btn btn-secondary" (click)="register.cancel()">
          {{ 'APP.CANCEL' | translate }}
        </button>
      </record-form>
    } @else {
      <list-result [list]="register.list" />
    }
  `,
})
export class PeriodsComponent {
  /**
   * The system is read once from the route's data, 1 or 2, as the component is created. This has
   * to stay in an initializer or constructor, where inject is allowed.
   */
  protected readonly register = periodRegister(inject(ActivatedRoute).snapshot.data['system']);
}
