/*
 * Describes how a monthly closure is shown in three places, and decides whether two closures look
 * the same. The column sets are put together from shared definitions, and a set that needs another
 * text or value overrides it in a copy. `looksAlike` compares by the statement's columns, so
 * adding or removing one there also changes which closures count as alike.
 */
import { TextKey } from '@core/texts/dictionaries';
import { monthKey } from '@core/texts/months';
import { TextsService } from '@core/texts/texts.service';
import { twoDigits } from '@core/values/dates';
import { joined } from '@core/values/lists';
import { formatDecimalComma } from '@shared/format/numbers';
import { Caption, Column, valueOf } from '@shared/table/table-column';
import { formatQuantity } from '../contract-columns';
import { Closure } from './closure-requests';

const TEXTS = 'REPORT.OUTSOURCING.MONTHLY_CLOSED';

/**
 * A code that is missing here is shown as reprocessing by the status column.
 */
const STATUSES: Partial<Record<string, TextKey>> = {
  DR: `${TEXTS}.CLOSURE_STATUS.DRAFT`,
  PD: `${TEXTS}.CLOSURE_STATUS.PROCESSED`,
  DM: `${TEXTS}.CLOSURE_STATUS.PENDING_DM`,
  BU: `${TEXTS}.CLOSURE_STATUS.PENDING_BU`,
  BP: `${TEXTS}.CLOSURE_STATUS.COSTUMER_AWARE`,
};

const inHours = ({ Contract_Unit_Type }: Closure) => Contract_Unit_Type === 'H';
const figure = (caption: Caption, value: (closure: Closure) => unknown): Column<Closure> => ({
  caption,
  value,
  type: 'number',
});

/**
 * The month may arrive as text, so it is made a number before it is formatted: month 11 of 2024
 * gives "11/2024".
 */
export const monthOf = ({ Month, Year }: Closure): string => `${twoDigits(Number(Month))}/${Year}`;

/** The columns of the list, of its cards and of a statement. Only the list formats all figures. */
export function closureColumns(texts: TextsService) {
  const contract: Column<Closure> = {
    caption: `${TEXTS}.CONTRACT`,
    field: 'Reference',
    text: ({ Reference, Business_Partner }) => joined(' - ', Reference, Business_Partner),
    // Sorts by number, so that 200 comes before 1000. As texts they would be the other way round.
    sortBy: ({ Reference }) => Number(Reference),
  };
  // A year that is empty, zero or not a number becomes null.
  const year: Column<Closure> = { caption: `${TEXTS}.YEAR`, value: ({ Year }) => Number(Year) || null };
  const type: Column<Closure> = { caption: `${TEXTS}.TYPE`, field: 'Contract_Type' };
  const previous = figure(`${TEXTS}.PREVIOUS_BALANCE`, (closure) => closure.Qty_Previous_Balance);
  // The sign of the consumption is turned, so -12 is shown as 12. The check before it lets null
  // and 0 through unchanged, as negating either would give -0.
  const movements = [
    figure(`${TEXTS}.BASELINE`, (closure) => closure.Baseline),
    figure(`${TEXTS}.CONSUMPTION`, ({ Qty_Consumption }) => Qty_Consumption && -Qty_Consumption),
    figure(`${TEXTS}.BANK_USED`, (closure) => closure.Qty_Bank_Hour),
    figure(`${TEXTS}.ADJUSTMENTS`, (closure) => closure.Qty_Adjustment),
  ];
  const result = figure(`${TEXTS}.FINAL_BALANCE`, (closure) => closure.Qty_Result);
  const figures = [previous, ...movements, result];
  const statusCode: Column<Closure> = { caption: `${TEXTS}.STATUS`, field: 'Closure_Status' };
  const status: Column<Closure> = {
    ...statusCode,
    text: ({ Closure_Status }) =>
      texts.translateLabel(STATUSES[Closure_Status] ?? `${TEXTS}.CLOSURE_STATUS.REPROCESSING`),
  };

  const columns: Column<Closure>[] = [
    contract,
    year,
    {
      caption: `${TEXTS}.PERIOD`,
      // The value stays numeric, while the text is the translated name of the month.
      value: ({ Month }) => Number(Month),
      text: ({ Month }) => {
        const key = monthKey(Number(Month));
        return key && texts.translateLabel(key);
      },
    },
    {
      caption: `${TEXTS}.MODALITY`,
      field: 'Contract_Unit_Type',
      text: (closure) => texts.translateLabel(`${TEXTS}.${inHours(closure) ? 'HOURS' : 'TICKET'}`),
    },
    ...figures.map((column) => ({
      ...column,
      // The unit depends on the closure, so each row is formatted by its own. `figure` sets a
      // value for each of these columns, which is why the assertion holds.
      text: (closure: Closure) => formatQuantity(column.value!(closure), inHours(closure)),
    })),
    status,
  ];
  // Cards show month and status as they arrive, without translation. `SALDO_ANTERIOR` takes
  // precedence for the previous balance even if it is 0; only null or undefined falls back to
  // `Qty_Previous_Balance`.
  const cards: Column<Closure>[] = [
    contract,
    year,
    { caption: `${TEXTS}.PERIOD`, field: 'Month' },
    type,
    { ...previous, value: (closure) => closure.SALDO_ANTERIOR ?? closure.Qty_Previous_Balance },
    ...movements,
    { ...result, text: ({ Qty_Result }) => formatDecimalComma(Qty_Result) },
    statusCode,
  ];
  const statement: Column<Closure>[] = [
    contract,
    { caption: `${TEXTS}.MONTH_YEAR`, text: monthOf },
    type,
    ...figures,
    status,
  ];
  return { columns, cards, statement };
}

/** Whether a statement shows the same for both. */
export function looksAlike(texts: TextsService, one: Closure, other: Closure): boolean {
  // Compares the text where a column has one, otherwise the plain value. Two different codes
  // missing from `STATUSES` therefore count as the same status.
  const shown = ({ text, ...column }: Column<Closure>, closure: Closure) =>
    text?.(closure, 'detail') ?? valueOf(column, closure);
  // Closures that differ only in `Contract_Unit_Type` are alike, because the statement has no
  // column for it.
  return closureColumns(texts).statement.every((column) => shown(column, one) === shown(column, other));
}
