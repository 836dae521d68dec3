/*
 * Shows the quotations as a list page: the component builds one list from the `quotations`
 * definition and hands it to the template.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { quotations } from './report-quotation';

@Component({
  selector: '[reportquotation]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportQuotationComponent {
  protected readonly list = new List(quotations);
}
