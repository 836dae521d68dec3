/*
 * Shows the meetings on a list page, by handing a single list built from the `meetings` definition
 * to the shared page component.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { meetings } from './report-meeting';

@Component({
  selector: '[reportmeeting]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportMeetingComponent {
  protected readonly list = new List(meetings);
}
