/*
 * Shows the billed costs of a delivery manager as a list page, built wholly from the `costBilled`
 * definition that is handed to `List`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { costBilled } from './cost-billed-report';

@Component({
  selector: 'costbilleddmreport',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class CostBilledDMReportComponent {
  protected readonly list = new List(costBilled);
}
