/*
 * Shows a loading sign while the register reads the opened record, and after that its fields with
 * Save, Delete and Cancel. The component keeps no state of its own: purpose, values and progress
 * come from the register, and each button hands its work back to it. Submitting calls `save()`,
 * which itself ignores a call while something is being sent. Delete appears when a stored record
 * is changed, and merely puts that record up for confirmation.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { ActionsComponent } from '@shared/actions/actions.component';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { LoadingComponent } from '@shared/loading/loading.component';
import { Register } from './register';

/** The form of a register's opened record, with its buttons. Content of the host element is shown between them. */
@Component({
  selector: 'register-form',
  imports: [ActionsComponent, FormFieldsComponent, HoldEntriesDirective, LoadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (register().reading()) {
      <tes-loading />
    } @else {
      @let stored = register().purpose() === 'change';
      <form novalidate [holdEntries]="register().busy()" (submit)="$event.preventDefault(); register().save()">
        <form-fields [form]="register().form" />
        <ng-content />
        <tes-actions [busy]="register().busy()">
          <button type="submit" class="btn btn-primary">
            {{ (stored ? 'APP.SAVE' : (register().definition.createButton ?? 'APP.SEND')) | translate }}
          </button>
          @if (stored) {
            <button
              type="button"
              class="btn btn-outline-danger"
              (click)="register().askToDelete([register().stored() ?? register().form.values()])"
            >
              {{ 'APP.DELETE' | translate }}
            </button>
          }
          <button type="button" class="btn btn-secondary" (click)="register().cancel()">
            {{ 'APP.CANCEL' | translate }}
          </button>
        </tes-actions>
      </form>
    }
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
export class RegisterFormComponent {
  /**
   * The type arguments are open, so that one component serves registers of different records.
   * Delete passes on `stored()` first: if Red was retyped as Rose, the question still names Red.
   */
  readonly register = input.required<Register<any, any, any>>();
}
