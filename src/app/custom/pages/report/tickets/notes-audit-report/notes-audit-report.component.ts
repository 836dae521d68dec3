/*
 * Puts the notes audit on a list page: the definition `notesAudit` supplies the form, request and
 * columns, and the template only renders the `List`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { notesAudit } from './notes-audit-report';

@Component({
  selector: 'notesaudit-report',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class NotesAuditReportComponent {
  protected readonly list = new List(notesAudit);
}
