import { ChangeDetectionStrategy, Component } from '@angular/core';
import { documentForm } from '../document-form';
import { EMBEDDED } from '../embedded-document';
import { FormRowsComponent } from '../form-rows.component';
import { thirdParty } from './third-party';

@Component({
  selector: 'thirdpartyform',
  hostDirectives: [EMBEDDED],
  imports: [FormRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<form-rows [form]="form" />',
})
export class ThirdPartyFormComponent {
  protected readonly form = documentForm(thirdParty);
}
