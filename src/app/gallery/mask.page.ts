import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FieldComponent } from '@shared/field/field.component';
import { anyPhoneMask, hoursMask } from '@shared/mask/mask';
import { MaskDirective } from '@shared/mask/mask.directive';
import { GalleryStateComponent } from './state.component';

@Component({
  selector: 'gallery-mask',
  imports: [FieldComponent, GalleryStateComponent, MaskDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Input mask</h1>
    <gallery-state name="Fields">
      <div class="row g-3">
        <tes-field class="col-md-4" label="Phone" for="phone">
          <input
            #phone
            id="phone"
            class="form-control"
            inputmode="tel"
            [tesMask]="phoneMask"
            (input)="told.set(phone.value)"
          />
        </tes-field>
        <tes-field class="col-md-4" label="Hours" for="hours">
          <input id="hours" class="form-control" inputmode="numeric" [tesMask]="hoursMask" />
        </tes-field>
        <tes-field class="col-md-4" label="Stored in another form" for="stored">
          <input id="stored" class="form-control" value="+55 (11) 3456-7890, ask Ana" [tesMask]="phoneMask" />
        </tes-field>
      </div>
      <output class="form-text">{{ told() }}</output>
    </gallery-state>
  `,
})
export default class MaskPage {
  protected readonly phoneMask = anyPhoneMask;
  protected readonly hoursMask = hoursMask();
  protected readonly told = signal('');
}
