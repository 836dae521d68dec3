/*
 * Shows the list defined by `adjustments` in the shared list page. The list is created in a field
 * initialiser, where the definition may call `inject`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { adjustments } from './timesheet-adjustment-report';

@Component({
  selector: '[timesheet-adjustment]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class TimesheetAdjustmentReportComponent {
  protected readonly list = new List(adjustments);
}
