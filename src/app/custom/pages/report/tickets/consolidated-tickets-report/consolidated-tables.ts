/*
 * Prepares the figures of the consolidated report for charts and for the tables below them.
 * `chartsOf` gives each row its label and colour once, and the settings in `tables` read those
 * same rows, so both show the same thing. Where `data` is a list, a column picks one index of it,
 * which ties the columns to the order of `PRIORITIES`.
 */
import { TextKey } from '@core/texts/dictionaries';
import { Translate } from '@core/texts/texts.service';
import { TICKET_TYPE_COLOURS } from '@shared/chart/palettes';
import { TableSettings } from '@shared/table/table-settings';
import { Legend, legendTable } from '../legend-table';
import { Figures, formatTime, MEASURES, PRIORITIES, REPORT, STATUSES } from './consolidated-figures';
import { ConsolidatedTicketRow } from './consolidated-reads';

/**
 * For a measure, `data` has one number for each priority; for a status it has a single one.
 */
type Series = Legend & { data: number[] };
type Slice = Legend & { data: number };

/**
 * Starts again at the first colour when the entries outnumber the palette, which can happen with
 * ticket types, as their number depends on the data.
 */
const colourAt = (at: number) => TICKET_TYPE_COLOURS[at % TICKET_TYPE_COLOURS.length];

/** Each list holds the data of a chart, which are also the rows of the table below it. */
export const chartsOf = ({ measures, statuses, types }: Figures, say: Translate) => ({
  priorities: PRIORITIES.map(({ caption }) => say(caption)),
  measures: measures.map((data, at): Series => ({ label: say(MEASURES[at].caption), colour: colourAt(at), data })),
  statuses: statuses.map((hours, at): Series => ({
    label: say(STATUSES[at].caption),
    colour: colourAt(at),
    data: [hours],
  })),
  types: types.map(({ type, quantity }, at): Slice => ({ label: type, colour: colourAt(at), data: quantity })),
});

/**
 * Keeps the raw hours beside the written ones, because as text "100:00:00" would come before
 * "26:00:45".
 */
const hoursColumn = (caption: TextKey, at: number) => ({
  caption,
  value: ({ data }: Series) => data[at],
  text: ({ data }: Series) => formatTime(data[at]),
});

/** The backend has already written out the dates, with the day first. */
const byYear = (day: string | null | undefined) => day?.replace(/^(\d\d)\/(\d\d)\/(\d{4})/, '$3$2$1');

/**
 * The status columns show the `Hours` fields, which arrive as text, so `formatTime` plays no part
 * here.
 */
const tickets: TableSettings<ConsolidatedTicketRow> = {
  columns: [
    { caption: () => 'ID', field: 'objectID' },
    { caption: `${REPORT}.TYPE`, field: 'cat02' },
    { caption: `${REPORT}.NOTIFICATOR`, field: 'ZDesc_Stat' },
    { caption: `${REPORT}.DESCRIPTION`, field: 'description', width: 200 },
    { caption: `${REPORT}.PRIORITY.DESCRIPTION`, field: 'priority' },
    { caption: `${REPORT}.CREATED_ON`, field: 'ticketCreated', sortBy: (row) => byYear(row.ticketCreated) },
    {
      caption: `${REPORT}.MODIFIED_ON`,
      field: 'ticketConfirmationDate',
      // The key for "31/08/2026" is "20260831", so comparing keys as text gives the order in time.
      // A missing date stays undefined.
      sortBy: (row) => byYear(row.ticketConfirmationDate),
    },
    ...STATUSES.map(({ caption, field }) => ({ caption, field: `${field}Hours` as const })),
  ],
  pages: { hits: 100 },
};

/**
 * The column of `statuses` reads index 0, because `chartsOf` wraps each average in a list of one.
 */
export const tables = {
  measures: legendTable<Series>(
    `${REPORT}.PRIORITY.DESCRIPTION`,
    ...PRIORITIES.map(({ caption }, at) => hoursColumn(caption, at)),
  ),
  statuses: legendTable<Series>(`${REPORT}.STATUS`, hoursColumn(`${REPORT}.AVERAGE`, 0)),
  types: legendTable<Slice>(`${REPORT}.STATUS`, { caption: `${REPORT}.QUANTITY`, field: 'data' }),
  tickets,
};
