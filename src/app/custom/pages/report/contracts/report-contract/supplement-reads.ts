/*
 * Describes the supplements and builds the requests of their report. The list and the download go
 * to different entities but share the conditions and the order, so a file matches the filters and
 * sorting on the screen. The smaller reads supply the options of the filters.
 */
import { ACTIVE, bare, Clause, each, filter, orderBy, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { formatDateFilterDayBegin } from '@core/values/dates';
import { Page, pageClauses, PageRecord } from '@lists/page';

type Texts =
  | 'DocumentNo'
  | 'ContractDocumentNO'
  | 'BusinessUnit'
  | 'Cnpj'
  | 'ContractType'
  | 'Reference'
  | 'Supplement'
  | 'SupplementType'
  | 'SalesType'
  | 'DeliveryManager'
  | 'AccountExecutive'
  | 'Sponsor'
  | 'Additive'
  | 'DocStatus'
  | 'Note'
  | 'Currency'
  | 'MaintenanceType';
type Dates = 'ContractDateFrom' | 'ContractDateTo' | 'BaseDate' | 'NextReadjustmentDate' | 'ReadjustmentDate';
type Amounts =
  | 'UnitValue'
  | 'SurplusValue'
  | 'CurrentValue'
  | 'BaseRate'
  | 'AccumulatedRate'
  | 'AdjustedUnitValue'
  | 'AdjustedValue'
  | 'TotalValue';

/**
 * The organizations and partners are lists of names and may be null as a whole, so read them with
 * a fallback.
 */
export type Supplement = Record<Texts | Dates, string | null> &
  Record<Amounts, number | null> &
  Record<'Qty' | 'SurplusPercent' | 'Index' | 'ReadjustmentIndex', string | number | null> &
  Record<'Org' | 'BusinessPartner', { Name: string }[] | null>;

export const start = {
  unit: null as string | null,
  partners: [] as string[],
  contractType: null as string | null,
  supplementType: null as string | null,
  status: null as string | null,
  salesType: null as string | null,
  from: null as Date | null,
  to: null as Date | null,
};
export type SupplementFilter = typeof start;

/**
 * Shared by the list and the download. A new criterion belongs here, or the file would hold other
 * rows than the list.
 */
const conditions = (form: SupplementFilter): Clause[] => [
  bare('BusinessUnit', form.unit),
  ...each(bare, 'BusinessPartner', form.partners),
  bare('SupplementType', form.supplementType),
  text('DocStatus', form.status),
  text('ContractType', form.contractType),
  bare('SalesType', form.salesType),
  text('DateFrom', formatDateFilterDayBegin(form.from)),
  text('DateTo', formatDateFilterDayBegin(form.to)),
];

/**
 * Joins key and direction with a space: `BusinessPartner` and `asc` become "BusinessPartner asc".
 */
const orderOf = ({ sort, order }: Page): Clause => text('OrderBy', `${sort} ${order}`);

export const getContract = (form: SupplementFilter, page: Page): Read<PageRecord<'Contracts', Supplement>> => ({
  entity: 'ContractSupplementService',
  query: filter(conditions(form), pageClauses(page, ['top', 'skip']), orderOf(page)),
});

/**
 * Uses the page for its order alone. It sends no clauses for top and skip, so the request isn't
 * cut to the page on screen.
 */
export const download = (form: SupplementFilter, page: Page): Read => ({
  entity: 'ContractSupplementDownload',
  query: filter(conditions(form), orderOf(page), text('FileType', 'XLS')),
});

/**
 * Asks for active units only, sorted by name.
 */
export const getBusinessUnitsContract = (): Read<{ ZV_BusinessUnit_ID: number; Name: string }[]> => ({
  entity: 'ZV_BusinessUnit',
  query: [...filter(ACTIVE), '$select=ZV_BusinessUnit_ID,Name', ...orderBy('Name')],
});

/**
 * The types depend on the contract type, so this read is repeated whenever that filter changes.
 */
export const getSupplementType = (
  contractType: string,
): Read<{ ZV_ContractSupplementType_ID: number; Name: string }[]> => ({
  entity: 'ZV_ContractSupplementType',
  query: ['$select=ZV_ContractSupplementType_ID,Name', ...filter(text('ZV_ContractType', contractType))],
});

export const getSalesType = (): Read<{ ZV_SalesType_ID: number; Name: string }[]> => ({
  entity: 'ZV_SalesType',
  query: ['$select=ZV_SalesType_ID,Name', ...orderBy('ZV_SalesType_ID')],
});
