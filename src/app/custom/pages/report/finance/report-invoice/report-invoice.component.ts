/*
 * Shows the invoice report on the general list page; all that is specific to it is in the
 * definition `invoices`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { invoices } from './report-invoice';

@Component({
  selector: '[reportinvoice]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportInvoiceComponent {
  protected readonly list = new List(invoices);
}
