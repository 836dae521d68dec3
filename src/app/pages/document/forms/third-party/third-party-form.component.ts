/*
 * Hands the definition `thirdParty` to a `DocumentForm` and leaves the display of it to
 * `form-rows`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentForm } from '../document-form';
import { EMBEDDED } from '../embedded-document';
import { FormRowsComponent } from '../form-rows.component';
import { thirdParty } from './third-party';

@Component({
  selector: 'thirdpartyform',
  hostDirectives: [EMBEDDED],
  imports: [FormRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<form-rows [document]="document" />',
})
export class ThirdPartyFormComponent {
  /**
   * Created in a field initializer, because Angular's injection context is available there.
   */
  protected readonly document = new DocumentForm(thirdParty);
}
