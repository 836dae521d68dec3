/*
 * Shows the register of external systems: the component creates one register for itself and leaves
 * the whole screen to the generic register page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RegisterPageComponent } from '@lists/register-page.component';
import { externalSystemRegister } from './external-system';

@Component({
  selector: '[external-system]',
  imports: [RegisterPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<register-page [register]="register" />',
})
export class ExternalSystemComponent {
  protected readonly register = externalSystemRegister();
}
