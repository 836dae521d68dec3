import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentForm } from '../document-form';
import { EMBEDDED } from '../embedded-document';
import { FormRowsComponent } from '../form-rows.component';
import { travel } from './travel';

@Component({
  selector: 'logform',
  hostDirectives: [EMBEDDED],
  imports: [FormRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<form-rows [document]="document" />',
  // There are no captions beside the boxes, and a date with its time needs more room.
  styles: ':host { --zv-box-offset: 0; --zv-field-width: 19rem; }',
})
export class LogFormComponent {
  protected readonly document = new DocumentForm(travel);
}
