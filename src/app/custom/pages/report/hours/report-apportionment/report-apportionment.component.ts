/*
 * Shows the report defined by `apportionment` on the common accounting page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AccountingPageComponent } from '../period-report/accounting-page.component';
import { AccountingReport } from '../period-report/accounting-report';
import { apportionment } from './report-apportionment';

@Component({
  selector: 'report-apportionment',
  imports: [AccountingPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<accounting-page [report]="report" />',
})
export class ReportApportionmentComponent {
  /**
   * Created once for each component, so the template is given the same report object at every
   * check.
   */
  protected readonly report = new AccountingReport(apportionment);
}
