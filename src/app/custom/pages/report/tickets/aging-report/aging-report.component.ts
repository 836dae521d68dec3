/*
 * Shows the aging tickets as a list page: the component builds one list from the `aging`
 * definition and hands it to the template.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { aging } from './aging-report';

@Component({
  selector: 'aging-report',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class AgingReportComponent {
  protected readonly list = new List(aging);
}
