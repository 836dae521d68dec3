/*
 * Describes the apportionment report as data: how a page of one period is requested, where its
 * rows lie in the answer, which columns show them, which file can be downloaded and what is sent
 * to insert a period. Nothing is requested here; the `AccountingReport` built from this object
 * does the work. Listing, download and insertion each have a service of their own.
 */
import { PageRecord, pageRecord } from '@lists/page';
import { formatWithComma } from '@shared/format/numbers';
import { periodFile } from '@lookups/closure/period-choice';
import { AccountingDefinition } from '../period-report/accounting-page.component';
import { getPeriodPage } from '../period-report/period-report';

/** The part of a consultant's cost that falls on one item of a project. */
interface Apportionment {
  /**
   * The field names have to match the keys of the rows that the request delivers, and the columns
   * refer to them by `field`, so they can't be respelt here alone.
   */
  CardCode: string;
  Name: string;
  SalesOrder: string;
  Project: string;
  ItemCode: string;
  Description: string;
  /**
   * This and the four amounts below may be null, so code that formats or adds them has to cope
   * with a missing value.
   */
  WorkedHours: number | null;
  Cost: number | null;
  NormalValue: number | null;
  Extra: number | null;
  ReallocationValue: number | null;
  BusinessUnit: string;
  CostumerCostCenter: string;
  ProjectCostCenter: string;
  CostumerBusinessUnit: string;
  Costumer: string;
}

/**
 * Captions and title are translation keys below this one, not texts to show.
 */
const SHARE = 'REPORT.ACCOUNTING.APPORTIONMENT';

export const apportionment: AccountingDefinition<Apportionment, PageRecord<'Apportionments', Apportionment>> = {
  request: getPeriodPage('ApportionmentService'),
  ...pageRecord('Apportionments'),
  columns: [
    { caption: `${SHARE}.CARD_CODE`, field: 'CardCode', width: 140 },
    { caption: `${SHARE}.NAME`, field: 'Name', width: 160 },
    { caption: `${SHARE}.SALES_ORDER`, field: 'SalesOrder', width: 170 },
    { caption: `${SHARE}.PROJECT`, field: 'Project', width: 290 },
    { caption: `${SHARE}.ITEM_CODE`, field: 'ItemCode', width: 140 },
    { caption: `${SHARE}.DESCRIPTION`, field: 'Description', width: 110 },
    {
      caption: `${SHARE}.WORKED_HOURS`,
      field: 'WorkedHours',
      type: 'number',
      // The column keeps the type of a number, while its cells show the text made here.
      text: ({ WorkedHours }) => formatWithComma(WorkedHours),
      width: 110,
    },
    { caption: `${SHARE}.COST`, field: 'Cost', type: 'money', width: 90 },
    { caption: `${SHARE}.NORMAL_VALUE`, field: 'NormalValue', type: 'money', width: 110 },
    { caption: `${SHARE}.EXTRA`, field: 'Extra', type: 'money', width: 110 },
    { caption: `${SHARE}.REALLOCATION_VALUE`, field: 'ReallocationValue', type: 'money', width: 90 },
    { caption: `${SHARE}.BUSINESS_UNIT`, field: 'BusinessUnit', width: 100 },
    { caption: `${SHARE}.COSTUMER_COST_CENTER`, field: 'CostumerCostCenter', width: 120 },
    { caption: `${SHARE}.PROJECT_COST_CENTER`, field: 'ProjectCostCenter', width: 150 },
    { caption: `${SHARE}.COSTUMER_BUSINESS_UNIT`, field: 'CostumerBusinessUnit', width: 150 },
    { caption: `${SHARE}.COSTUMER`, field: 'Costumer', width: 350 },
  ],
  file: periodFile('ApportionmentDownloadService', 'Rateio'),
  insert: {
    title: `${SHARE}.INSERT_PER`,
    entity: 'ApportionmentPeriodService',
    // The key is `Period` here, but `PeriodId` for the third partner payments, so the two bodies
    // can't be shared.
    body: (period) => ({ Period: period }),
    form: 'fresh',
  },
};
