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
  /** Of the accounts' names: "PT_BR" or "EN_US". */
  language: string | null;
}

/** The firm as one unit. It can only be chosen alone. */
export const WHOLE_FIRM = 'UN00.000';
/** What a statement is about when no unit is chosen. */
const DEFAULT_UNIT = 'UN00.001';
/** Whose postings are read when no company is chosen, unless the setting `default_company` names another. */
const DEFAULT_COMPANY = 'ZOZ_UVO_ZE00';

export interface IncomeStatementAccount {
  acctName: string | null;
  /** Its number; a line that only adds others up has none. */
  account?: string | null;
  catId?: number | string | null;
  totalBalance?: number | null;
  totalBudget?: number | null;
  /** The same period of the year before. */
  totalAnterior?: number | null;
  variation?: number | null;
  percentVariation?: number | null;
  /** The line is about all units of the statement. */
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
  /** The top accounts with all below them, as JSON; the empty text when there are none. */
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

/** A line month by month. One without an account number is known by its category. */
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
