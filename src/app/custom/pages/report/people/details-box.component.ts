/*
 * Draws a translated tick box whose state belongs to the parent: `ticked` sets the box, and a
 * change by the user is written back through the model. The fixed id joins label and input, so a
 * page should hold only one such box.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';

/** The tick box in a table's toolbar that shows more of the data that is already loaded. */
@Component({
  selector: 'details-box',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <input
      #box
      type="checkbox"
      id="showDetailsCheck"
      name="showDetailsCheck"
      class="form-check-input"
      [checked]="ticked()"
      (change)="ticked.set(box.checked)"
    />
    <label for="showDetailsCheck">{{ label() | translate }}</label>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      align-self: center;
      gap: var(--zv-space-2);
    }

    input,
    label {
      margin: 0;
    }
  `,
})
export class DetailsBoxComponent {
  readonly label = input.required<TextKey>();
  /**
   * Being required, it can't be read before the parent has bound it, for instance in the
   * constructor.
   */
  readonly ticked = model.required<boolean>();
}
