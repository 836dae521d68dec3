/*
 * Shows the form defined by programme and supplies the content of its 'type-info' row, which the
 * definition leaves to a template. That content follows the chosen type: its description, in bold
 * if there is a help text, and the help text below.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { OwnFieldDirective } from '@forms/own-field.directive';
import { ServerTextDirective } from '@shared/server-text/server-text.directive';
import { DocumentForm } from '../document-form';
import { EMBEDDED } from '../embedded-document';
import { FormRowsComponent } from '../form-rows.component';
import { programme } from './programme';

@Component({
  selector: 'crpform',
  hostDirectives: [EMBEDDED],
  imports: [FormRowsComponent, OwnFieldDirective, ServerTextDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form-rows [document]="document" />
    <ng-template ownField="type-info" [form]="document.form">
      @let type = document.form.values().type;
      <div [class.fw-bold]="type?.Help">{{ type?.Description }}</div>
      @if (type?.Help; as help) {
        <div [serverText]="help"></div>
      }
    </ng-template>
  `,
})
export class CrpFormComponent {
  /**
   * The template reads the chosen type from this same object, so the information changes together
   * with the field.
   */
  protected readonly document = new DocumentForm(programme);
}
