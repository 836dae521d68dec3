/*
 * Shows the vacation document as an embedded form: it creates a `DocumentForm` from the `vacation`
 * definition and leaves the drawing of all fields to `form-rows`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentForm } from '../document-form';
import { EMBEDDED } from '../embedded-document';
import { FormRowsComponent } from '../form-rows.component';
import { vacation } from './vacation';

@Component({
  selector: 'vacation-form',
  hostDirectives: [EMBEDDED],
  imports: [FormRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<form-rows [document]="document" />',
})
export class VacationFormComponent {
  protected readonly document = new DocumentForm(vacation);
}
