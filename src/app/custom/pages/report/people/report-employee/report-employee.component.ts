/*
 * Shows the employee report as a page with title, alerts, filter panel and result list. Once there
 * is a search result, the toolbar also offers a box for the details, bound both ways to a signal.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { List } from '@lists/list';
import { LIST_PARTS } from '@lists/list-parts';
import { DetailsBoxComponent } from '../details-box.component';
import { employees } from './report-employee';

@Component({
  selector: '[reportemployee]',
  imports: [LIST_PARTS, DetailsBoxComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="list.screen" />
    <filter-panel [panel]="list.panel" />
    <list-result [list]="list">
      @if (list.found()) {
        <details-box toolbar label="REPORT.HUMAN_RESOURCES.EMPLOYEE.SHOW_DETAILS" [(ticked)]="showDetails" />
      }
    </list-result>
  `,
})
export class ReportEmployeeComponent {
  /**
   * Has to stand before list, because fields are set in order and list reads it.
   */
  protected readonly showDetails = signal(false);
  protected readonly list = new List(employees(this.showDetails));
}
