/*
 * Describes the requests for the sales dashboard and for its file, and the shape of the answer.
 * Both use the same filter builder, so equal forms select equal data; the entity, the time limit
 * and the file type are what differs. Amounts in the answer may be missing or null, and code that
 * reads them has to allow for both.
 */
import { bare, each, filter, text } from '@core/backend/query';
import { LONGEST_CALL } from '@core/backend/http-client.service';
import { Read } from '@core/backend/read';
import { FiscalTime } from '@lookups/fiscal-calendar';

export interface SalesFilter extends FiscalTime {
  /** Codes of the business units. */
  units: string[];
  /**
   * Ids, which travel together in a single clause, unlike the codes of units and project types.
   */
  representatives: string[];
  projectTypes: string[];
}

type Amounts<Name extends string> = Partial<Record<Name, number | null>>;
/** A row of a table with these amounts. */
export type Line<Name extends string> = { name?: string | null } & Amounts<Name>;

/** `reach` is in per cent of the goal. */
export type Totals = Amounts<'total' | 'goal' | 'reach' | 'pipeline'>;
export type UnitSales = Line<'pipeline' | 'total' | 'totalOrders' | 'goal' | 'reach'> & { ad_image_id?: number | null };
export type RepresentativeSales = UnitSales & Amounts<'totalBooked'> & { active?: boolean };
export type BookedLine = Line<'bookedSales' | 'backorder' | 'totalOrders'>;
export type ServiceLine = Line<'total' | 'totalOrders' | 'backorder' | 'reach'>;
export type ContractLine = Line<'new' | 'renovation' | 'recurrent' | 'surplus' | 'consumption' | 'total'>;

/**
 * Each member is optional, and the lists sit one level deeper in an object of their own. Both
 * levels may be absent, so both need a check before rows are read.
 */
export interface Sales {
  currency?: string | null;
  salestotal?: Totals & Amounts<'bonusTotal' | 'totalOrders'> & { comment?: string | null };
  salesbusinessunits?: { salesbusinessunit?: Line<'total'>[] };
  salesbooked?: { type?: BookedLine[] };
  salesservice?: Totals;
  salesbyservices?: { type?: ServiceLine[] };
  salessoftware?: Totals;
  salesbysoftwares?: { type?: ContractLine[] };
  salesoutsourcing?: Totals;
  salesbyoutsourcing?: { type?: ContractLine[] };
  salesbybusinessunits?: { salesbybusinessunit?: UnitSales[] };
  salesbysalesrepresentatives?: { salesbysalesrepresentative?: RepresentativeSales[] };
}

/** Goals are measured by sales, not by bookings. */
const BY_SALES = 'V';

/** The backend wants a comma after the last id too. */
const commaClosed = (ids: readonly string[]) => ids.map((id) => `${id},`).join('');

/**
 * Calendar and year are written without quotes, the rest as quoted text. Periods 31 and 32 become
 * the one clause '31,32,', whereas two units become two clauses. An empty list or a missing file
 * type leaves its clause out.
 */
const salesFilter = (form: SalesFilter, fileType?: string) =>
  filter(
    bare('calendarid', form.calendar),
    bare('yearid', form.year),
    text('periods', commaClosed(form.periods)),
    each(text, 'projecttype', form.projectTypes),
    each(text, 'businessunits', form.units),
    text('salesrepresentatives', commaClosed(form.representatives)),
    text('calculatebyfield', BY_SALES),
    text('fileType', fileType),
  );

export const getSalesDashboard = (form: SalesFilter): Read<Sales[]> => ({
  entity: 'SalesService',
  timeout: LONGEST_CALL,
  query: salesFilter(form),
});

/**
 * The limit is in milliseconds, so a file may take 120 seconds.
 */
export const getSalesDashboardDownload = (form: SalesFilter): Read => ({
  entity: 'SalesDownload',
  timeout: 120_000,
  query: salesFilter(form, 'XLS'),
});

/** The totals of some rows, as segments of a donut chart. */
export const segmentsOf = (lines: readonly Line<'total'>[] | undefined) =>
  (lines ?? []).map(({ name, total }) => ({ label: name ?? '', value: total ?? 0 }));
