import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Register } from '@lists/register';
import { RegisterPageComponent } from '@lists/register-page.component';
import { externalSystem, externalSystems } from './external-system';

@Component({
  selector: '[external-system]',
  imports: [RegisterPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<register-page [register]="register" />',
})
export class ExternalSystemComponent {
  protected readonly register = new Register(externalSystems, externalSystem);
}
