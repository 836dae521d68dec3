/*
 * Shows the list defined by `pendingBilling` in the shared list page. Creating it in a field
 * initialiser gives the definition an injection context.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { pendingBilling } from './report-billing';

@Component({
  selector: '[reportbilling]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportBillingComponent {
  protected readonly list = new List(pendingBilling);
}
