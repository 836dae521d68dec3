/*
 * Shows the expense definition as form rows and leaves all behaviour to `DocumentForm`; the host
 * is connected through `EMBEDDED`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentForm } from '../document-form';
import { EMBEDDED } from '../embedded-document';
import { FormRowsComponent } from '../form-rows.component';
import { expense } from './expense';

@Component({
  selector: 'reimbursableform',
  hostDirectives: [EMBEDDED],
  imports: [FormRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<form-rows [document]="document" />',
})
export class ReimbursableFormComponent {
  /**
   * Created in a field initialiser because `expense` calls `inject`, which needs an injection
   * context.
   */
  protected readonly document = new DocumentForm(expense);
}
