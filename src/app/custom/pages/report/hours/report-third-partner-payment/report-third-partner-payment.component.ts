/*
 * Shows the report defined by `thirdPartnerPayment` on the common accounting page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AccountingPageComponent } from '../period-report/accounting-page.component';
import { AccountingReport } from '../period-report/accounting-report';
import { thirdPartnerPayment } from './report-third-partner-payment';

@Component({
  selector: 'report-third-partner-payment',
  imports: [AccountingPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<accounting-page [report]="report" />',
})
export class ReportThirdPartnerPaymentComponent {
  /**
   * The report lives as long as this component; opening the screen again builds a new one from the
   * same definition.
   */
  protected readonly report = new AccountingReport(thirdPartnerPayment);
}
