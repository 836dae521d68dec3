import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Ticks } from './ticks';

/** The tick box of a row, or the one in the header for all rows in view. */
@Component({
  selector: 'tes-tick-box',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <input
      #box
      type="checkbox"
      class="form-check-input"
      [checked]="ticks().hasAll(rows())"
      [attr.aria-label]="'CRUD.SELECT' | translate"
      (change)="ticks().tick(rows(), box.checked); box.checked = ticks().hasAll(rows())"
    />
  `,
})
export class TickBoxComponent<R> {
  readonly ticks = input.required<Ticks<R>>();
  readonly rows = input.required<readonly R[]>();
}
