/*
 * Describes the report of third partner payments for the `AccountingReport` that is built from it:
 * the request for a period's page, the columns, the file and the insertion of a period. Listing
 * and insertion name the same service, while the file has its own.
 */
import { PageRecord, pageRecord } from '@lists/page';
import { formatWithComma } from '@shared/format/numbers';
import { periodFile } from '@lookups/closure/period-choice';
import { AccountingDefinition } from '../period-report/accounting-page.component';
import { getPeriodPage } from '../period-report/period-report';

/** A payment due to an outside partner. */
interface Payment {
  CardCode: string;
  Name: string;
  BusinessUnit: string;
  ApportionmentGroup: string;
  /**
   * A number of hours, not of money; the table shows it under the caption for the quantity.
   */
  HoursAmount: number | null;
  /** The price of one hour. */
  Value: number | null;
  /**
   * Comes with the row and isn't worked out here from hours and price, so it may be null
   * independently of them.
   */
  Total: number | null;
}

const PAYMENT = 'REPORT.ACCOUNTING.THIRD_PARTNER_PAYMENT';

export const thirdPartnerPayment: AccountingDefinition<Payment, PageRecord<'Payments', Payment>> = {
  request: getPeriodPage('ThirdPartnerPaymentService'),
  ...pageRecord('Payments'),
  pageSizes: [5, 10, 20, 50, 100, 200],
  columns: [
    { caption: `${PAYMENT}.CARD_CODE`, field: 'CardCode', width: 80 },
    { caption: `${PAYMENT}.NAME`, field: 'Name', width: 110 },
    { caption: `${PAYMENT}.BUSINESS_UNIT`, field: 'BusinessUnit', width: 90 },
    { caption: `${PAYMENT}.APPORTIONMENT_GROUP`, field: 'ApportionmentGroup', width: 100 },
    {
      caption: `${PAYMENT}.QUANTITY`,
      field: 'HoursAmount',
      type: 'number',
      text: ({ HoursAmount }) => formatWithComma(HoursAmount),
      width: 90,
    },
    { caption: `${PAYMENT}.VALUE`, field: 'Value', type: 'money', width: 110 },
    { caption: `${PAYMENT}.TOTAL`, field: 'Total', type: 'money', width: 110 },
  ],
  file: periodFile('ThirdPartnerPaymentDownloadService', 'Pagamento_Terceiros'),
  insert: {
    title: `${PAYMENT}.INSERT`,
    entity: 'ThirdPartnerPaymentService',
    // The listing's service expects the period under this key when a period is inserted.
    body: (period) => ({ PeriodId: period }),
    form: 'shared',
  },
};
