import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';

/** The fields for a new row of a table, with the button that adds it. */
@Component({
  selector: 'row-entry',
  imports: [FormFieldsComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(keydown.enter)': 'entered($event)' },
  template: `
    <form-fields [form]="form()" />
    <div class="my-3 text-end">
      <button type="button" class="btn btn-outline-primary" (click)="add()">{{ button() | translate }}</button>
    </div>
  `,
})
export class RowEntryComponent<Row extends object> {
  readonly form = input.required<Form<Row>>();
  readonly button = input.required<TextKey>();
  readonly added = output<Row>();

  protected add(): void {
    if (!this.form().check()) return;
    this.added.emit(this.form().values());
    this.form().reset();
  }

  /** Makes Enter in a field add the row. Otherwise it would save the surrounding request. */
  protected entered(event: Event): void {
    if (event.target instanceof HTMLButtonElement) return;
    event.preventDefault();
    if (event.target instanceof HTMLInputElement) this.add();
  }
}
