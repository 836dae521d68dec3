/*
 * Shows the benefits report by building a list from its definition and handing it to the general
 * list page, which does the rest.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { benefits } from './report-benefits';

@Component({
  selector: '[reportbenefits]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportBenefitsComponent {
  protected readonly list = new List(benefits);
}
