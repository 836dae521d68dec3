/*
 * Shows the sales goals as a list page: the component builds one list from the `goals` definition
 * and hands it to the template.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { goals } from './report-goal';

@Component({
  selector: '[reportgoal]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportGoalComponent {
  protected readonly list = new List(goals);
}
