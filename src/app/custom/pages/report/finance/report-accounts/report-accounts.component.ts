/*
 * Shows the receivables as a list page; everything particular to them is in the definition
 * `receivables`, from which the list is created together with the component.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { receivables } from './report-accounts';

@Component({
  selector: '[reportaccounts]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportAccountsComponent {
  protected readonly list = new List(receivables);
}
