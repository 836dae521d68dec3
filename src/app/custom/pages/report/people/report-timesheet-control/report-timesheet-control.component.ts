/*
 * Shows the timesheet control report with title, alerts, filter panel and result list. The box for
 * the details appears in the toolbar only if the viewport is at least 992 wide and the search
 * found rows.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { List } from '@lists/list';
import { LIST_PARTS } from '@lists/list-parts';
import { DetailsBoxComponent } from '../details-box.component';
import { timeClock } from './report-timesheet-control';

@Component({
  selector: '[reporttimesheetcontrol]',
  imports: [LIST_PARTS, DetailsBoxComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="list.screen" />
    <filter-panel [panel]="list.panel" />
    <list-result [list]="list">
      @if (viewport.width() >= 992 && list.found()?.rows?.length) {
        <details-box toolbar label="REPORT.HUMAN_RESOURCES.TIMESHEET_CONTROL.SHOW_DETAILS" [(ticked)]="showDetails" />
      }
    </list-result>
  `,
})
export class ReportTimesheetControlComponent {
  protected readonly viewport = inject(Viewport);
  /**
   * Has to be set before list, whose initializer reads it.
   */
  protected readonly showDetails = signal(false);
  protected readonly list = new List(timeClock(this.showDetails));
}
