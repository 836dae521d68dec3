import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { ActionsComponent } from '@shared/actions/actions.component';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { BackHeaderComponent } from './back-header.component';

/**
 * A form that stands in place of its list, for screens that are no `Register` and check and store by themselves. Buttons that
 * a screen puts inside stand beside Save.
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
  /** Something is being sent. */
  readonly busy = input(false);
  /** Back waits for the answer, so that a refusal finds the form as it was sent. */
  readonly holdsBack = input(true);
  readonly save = output<void>();
  readonly back = output<void>();
}
