/*
 * Shows the team meetings as a list page, built entirely from the definition `teamMeetings`; the
 * list is created in the component's injection context, which the definition needs.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { teamMeetings } from './report-team-meeting';

@Component({
  selector: '[reportteammeeting]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportTeamMeetingComponent {
  protected readonly list = new List(teamMeetings);
}
