import { bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { formatDateFilterDayBegin } from '@core/values/dates';

export interface StatementFilter {
  from: Date | null;
  to: Date | null;
  template: string | null;
  units: string[];
  companies: string[];
  version: string | null;
  currency: string | null;
  /** Language of the accounts' names: "PT_BR" or "EN_US". */
  language: string | null;
}

/** The business unit that stands for the whole firm. It can't be chosen together with others. */
export const WHOLE_FIRM = 'UN00.000';
/** The business unit of a statement for which none was chosen. */
const DEFAULT_UNIT = 'UN00.001';
/** The company whose postings are read if none was chosen. The setting `default_company` replaces it. */
const DEFAULT_COMPANY = 'ZOZ_UVO_ZE00';

export interface IncomeStatementAccount {
  acctName: string | null;
  /** Account number. Rows that only add up other rows have none. */
  account?: string | null;
  catId?: number | string | null;
  totalBalance?: number | null;
  totalBudget?: number | null;
  /** Balance of the same period a year earlier. */
  totalAnterior?: number | null;
  variation?: number | null;
  percentVariation?: number | null;
  /** True if the row covers all units of the statement. */
  total?: boolean;
  businessUnit?: string | null;
  accountDaugthers?: IncomeStatementAccount[] | null;
}

export interface IncomeStatementTopAccount {
  AcctName: string;
  Variation: number | null;
}

export interface IncomeStatementUnit {
  Value: string;
  Name: string;
  ZV_Director_Name?: string | null;
  ZV_Manager_Name?: string | null;
  AD_Image_ID?: number | null;
  /** The accounts of the top level with all accounts nested in them, as JSON; an empty string if there are none. */
  Accounts?: string | null;
  TopAccounts?: IncomeStatementTopAccount[] | null;
}

export type IncomeStatementReport = { businessUnits?: IncomeStatementUnit[] | null };

export interface IncomeStatementDetailRow {
  AccountingEntryNumber: number | string;
  Date?: string | null;
  Comments?: string | null;
  Client?: string | null;
  Project?: string | null;
  Balance: number | null;
}

export interface IncomeStatementMonthRow {
  Month: number;
  Year: number;
  CurrentBalance: number | null;
  CurrentBudget: number | null;
  LastBalance: number | null;
}

type Named<Id extends string> = Read<(Record<Id, string | number> & { Name: string })[]>;

export const getCompany = (): Named<'Code'> => ({ entity: 'FilterCompanyService' });
export const getBusinessUnit = (): Named<'Value'> => ({ entity: 'FilterBusinessUnitsService' });
// These two entities take "select" without the dollar sign.
export const getTemplates = (): Named<'Id'> => ({
  entity: 'FinancialReportTemplateService',
  query: ['select=Id,Name'],
});
export const getBudgetedVersions = (): Named<'Code'> => ({
  entity: 'IncomeStatementBudgetedVersionService',
  query: ['select=Code,Name'],
});

const TIMEOUT = 900_000;

const period = ({ from, to }: StatementFilter) => [
  bare('InitialDate', formatDateFilterDayBegin(from)),
  bare('FinalDate', formatDateFilterDayBegin(to)),
];

export const getIncomeStatement = (asked: StatementFilter): Read<IncomeStatementReport[]> => ({
  entity: 'IncomeStatementService',
  timeout: TIMEOUT,
  query: filter(
    period(asked),
    text('BusinessUnit', asked.units.join() || DEFAULT_UNIT),
    bare('Template', asked.template),
    text('Company', asked.companies.join()),
    bare('Version', asked.version),
    text('Currency', asked.currency),
    text('Language', asked.language),
  ),
});

/** The postings of an account. */
export const getIncomeStatementDetails = (
  asked: StatementFilter,
  { account }: IncomeStatementAccount,
  defaultCompany?: string,
): Read<IncomeStatementDetailRow[]> => ({
  entity: 'IncomeStatementDetailService',
  query: filter(
    period(asked),
    text('BusinessUnit', asked.units.join()),
    text('Account', account),
    text('Company', asked.companies.join() || defaultCompany || DEFAULT_COMPANY),
    text('Currency', asked.currency),
  ),
});

/** The monthly figures of a row. A row without an account number is identified by its category. */
export const getIncomeStatementMonths = (
  asked: StatementFilter,
  { account, catId }: IncomeStatementAccount,
): Read<IncomeStatementMonthRow[]> => ({
  entity: 'IncomeStatementMonthService',
  timeout: TIMEOUT,
  query: filter(
    text('Account', account) ?? bare('CatId', catId),
    period(asked),
    text('BusinessUnit', asked.units.join()),
    text('Company', asked.companies.join()),
    bare('Template', asked.template),
    text('Currency', asked.currency),
    bare('Version', asked.version),
  ),
});
