/*
 * Shows the contract supplements as a filterable list. The definition in `supplements` does the
 * work, and the template adds two cells for its detail: the names of a supplement's organizations
 * and of its partners. Their names must match the templates that the detail groups ask for. Rows
 * are tracked by index, so repeated names do no harm.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { TableCellDirective } from '@shared/table/table-cell.directive';
import { LIST_PARTS } from '@lists/list-parts';
import { supplements } from './report-contract';

@Component({
  selector: '[reportcontract]',
  imports: [LIST_PARTS, TableCellDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="list.screen" />
    <filter-panel [panel]="list.panel" />
    <list-result [list]="list">
      <ng-template tesCell="organizations" let-row>
        <ul>
          @for (organization of row.Org; track $index) {
            <li>{{ organization.Name }}</li>
          }
        </ul>
      </ng-template>
      <ng-template tesCell="partners" let-row>
        <ul>
          @for (partner of row.BusinessPartner; track $index) {
            <li>{{ partner.Name }}</li>
          }
        </ul>
      </ng-template>
    </list-result>
  `,
  styles: `
    ul {
      margin: var(--zv-space-2) 0;
    }
  `,
})
export class ReportContractComponent {
  protected readonly list = new List(supplements);
}
