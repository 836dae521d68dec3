import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { holdUnsent } from '@core/screen/unsent';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { ActionsComponent } from '@shared/actions/actions.component';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { BackHeaderComponent } from './back-header.component';

/**
 * A form that is shown instead of its list, for screens that store it in a way of their own, or put other buttons beside Save
 * than `register-form`. These stand inside the host element.
 */
@Component({
  selector: 'record-form',
  imports: [ActionsComponent, BackHeaderComponent, FormFieldsComponent, HoldEntriesDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <back-header [held]="busy() && holdsBack()" (back)="back.emit()">
      <ng-container ngProjectAs="[title]">{{ heading() }}</ng-container>
    </back-header>
    <form class="panel" novalidate [holdEntries]="busy()" (submit)="$event.preventDefault(); busy() || save.emit()">
      <form-fields [form]="form()" />
      <tes-actions [busy]="busy()">
        <button type="submit" class="btn btn-primary">{{ 'APP.SAVE' | translate }}</button>
        <ng-content />
      </tes-actions>
    </form>
  `,
  styles: `
    :host {
      display: block;
    }

    tes-actions {
      margin-top: var(--zv-space-4);
    }
  `,
})
export class RecordFormComponent<V extends object> {
  readonly form = input.required<Form<V>>();
  readonly heading = input.required<string>();
  /** Whether the form is being sent. */
  readonly busy = input(false);
  /**
   * Disables the back button while something is sent. If the backend refuses it, the user then still finds the form as it was.
   */
  readonly holdsBack = input(true);
  readonly save = output<void>();
  readonly back = output<void>();

  constructor() {
    holdUnsent(() => !this.busy() && this.form().unsent());
  }
}
