import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Register } from '@lists/register';
import { RegisterPageComponent } from '@lists/register-page.component';
import { FieldComponent } from '@shared/field/field.component';
import { externalSystem, externalSystems } from './external-system';

@Component({
  selector: '[external-system]',
  imports: [FieldComponent, RegisterPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './external-system.component.html',
})
export class ExternalSystemComponent {
  protected readonly register = new Register(externalSystems, externalSystem);
  protected readonly record = this.register.record;
}
