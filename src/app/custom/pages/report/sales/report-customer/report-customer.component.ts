/*
 * Shows the list defined by `customers` in the shared list page. Its field initialiser provides
 * the injection context that the definition needs for `inject`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { customers } from './report-customer';

@Component({
  selector: '[report-customer]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportCustomerComponent {
  protected readonly list = new List(customers);
}
