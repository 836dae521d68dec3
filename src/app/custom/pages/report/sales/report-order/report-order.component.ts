/*
 * Shows the sales orders as a list page: the component builds one list from the `orders`
 * definition and hands it to the template.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { orders } from './report-order';

@Component({
  selector: '[reportorder]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportOrderComponent {
  protected readonly list = new List(orders);
}
