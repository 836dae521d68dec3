/*
 * Hands the definition of the balance report to a `List`, which the general list page shows.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { balanceReport } from './report-balance';

@Component({
  selector: 'report-balance',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportBalanceComponent {
  /**
   * The definition calls `inject`, so the list must be created in an injection context such as
   * this initialiser.
   */
  protected readonly list = new List(balanceReport);
}
