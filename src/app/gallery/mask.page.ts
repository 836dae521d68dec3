/*
 * Shows three masked inputs, two with the phone mask and one with the hours mask. The first is
 * tied to state: its entered event writes the phone signal, which feeds the entry back and the
 * output line below. The other two begin with fixed entries, one empty and one with signs and
 * words around the number.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { EntryDirective } from '@forms/entry.directive';
import { FieldComponent } from '@shared/field/field.component';
import { anyPhoneMask, hoursMask } from '@shared/mask/mask';
import { GalleryStateComponent } from './state.component';

@Component({
  imports: [EntryDirective, FieldComponent, GalleryStateComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Input mask</h1>
    <gallery-state name="Fields">
      <div class="row g-3">
        <tes-field class="col-md-4" label="Phone" for="phone">
          <input
            id="phone"
            class="form-control"
            inputmode="tel"
            [mask]="phoneMask"
            [entry]="phone()"
            (entered)="phone.set($event)"
          />
        </tes-field>
        <tes-field class="col-md-4" label="Hours" for="hours">
          <input id="hours" class="form-control" inputmode="numeric" entry="" [mask]="hoursMask" />
        </tes-field>
        <tes-field class="col-md-4" label="Stored in another form" for="stored">
          <input id="stored" class="form-control" entry="+55 (11) 3456-7890, ask Ana" [mask]="phoneMask" />
        </tes-field>
      </div>
      <output class="form-text">{{ phone() }}</output>
    </gallery-state>
  `,
})
export default class MaskPage {
  /**
   * The template cannot reach imports, so the masks pass through the class.
   */
  protected readonly phoneMask = anyPhoneMask;
  protected readonly hoursMask = hoursMask;
  /**
   * Starts as text, but the type admits numbers too.
   */
  protected readonly phone = signal<string | number>('');
}
