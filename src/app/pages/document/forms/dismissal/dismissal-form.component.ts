/*
 * Connects the `dismissal` definition with a `DocumentForm`, which `form-rows` draws.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentForm } from '../document-form';
import { EMBEDDED } from '../embedded-document';
import { FormRowsComponent } from '../form-rows.component';
import { dismissal } from './dismissal';

@Component({
  selector: 'terminationform',
  hostDirectives: [EMBEDDED],
  imports: [FormRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<form-rows [document]="document" />',
})
export class TerminationFormComponent {
  /**
   * Has to be created in a field initializer or constructor, because `DocumentForm` injects its
   * services.
   */
  protected readonly document = new DocumentForm(dismissal);
}
