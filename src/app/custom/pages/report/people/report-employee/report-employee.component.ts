import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FilterPanelComponent } from '@lists/filter-panel.component';
import { List } from '@lists/list';
import { ListResultComponent } from '@lists/list-result.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { DetailsBoxComponent } from '../details-box.component';
import { employees } from './report-employee';

@Component({
  selector: '[reportemployee]',
  imports: [AlertPanelComponent, DetailsBoxComponent, FilterPanelComponent, ListResultComponent, PageTitleComponent],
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
  protected readonly showDetails = signal(false);
  protected readonly list = new List(employees(this.showDetails));
}
