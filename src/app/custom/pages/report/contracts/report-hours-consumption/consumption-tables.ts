/*
 * Builds the tables of the hours consumption report: the summary of a month, its tickets, and the
 * Excel sheet of those tickets. They are functions because captions and hints need the texts
 * service. The month is passed as a getter, so conditions such as the outside-baseline column are
 * decided when they are asked and not when the table is built. Table and cards share column
 * objects, and the spread copies add what one of them needs alone.
 */
import { TextsService } from '@core/texts/texts.service';
import { joined } from '@core/values/lists';
import { Sheet } from '@lists/columns';
import { formatDecimalComma } from '@shared/format/numbers';
import { CellPart } from '@shared/table/cell';
import { Caption, Column } from '@shared/table/table-column';
import { FigureSettings, TableSettings } from '@shared/table/table-settings';
import { formatQuantity } from '../contract-columns';
import { Consumption, HourReportTicket as Ticket, isOutside, selectSlaFlag, TicketType, typesOf } from './hour-report';

const TEXTS = 'REPORT.OUTSOURCING.CONSUMPTION';

type Shown = () => Consumption | null;

/**
 * Returns a condition instead of a boolean, so that it is evaluated again for a later month. No
 * month, a missing sum and a sum of 0 all give false.
 */
const anyOutside = (shown: Shown) => () => (shown()?.outBaseline ?? 0) > 0;

export function summaryTable(shown: Shown, texts: TextsService): FigureSettings<Consumption> {
  // Makes a numeric column whose text depends on the month's unit, hours or tickets.
  const figure = (caption: Caption, field: keyof Consumption): Column<Consumption> => ({
    caption,
    field,
    type: 'number',
    text: (month) => formatQuantity(month[field], month.inHours),
  });
  const heading: Column<Consumption>[] = [
    { caption: `${TEXTS}.CONTRACT`, field: 'customer' },
    { caption: `${TEXTS}.START`, field: 'periodStart', type: 'date' },
    { caption: `${TEXTS}.END`, field: 'periodEnd', type: 'date' },
    {
      caption: `${TEXTS}.MODALITY`,
      text: ({ inHours }) => texts.translateLabel(`${TEXTS}.${inHours ? 'HOURS' : 'TICKETS'}`),
    },
  ];
  // Kept plain for the cards. The table spreads it to add the bold class and the note.
  const adjustment = figure(`${TEXTS}.ADJUSTMENT`, 'adjustment');
  // The table shows it in any case, while the cards add a condition and show it only for a
  // contract with an hour bank.
  const balance = figure(`${TEXTS}.CURRENT_BALANCE`, 'currentBalance');
  const people: Column<Consumption>[] = [
    { caption: `${TEXTS}.PARTNERS.DM`, captionHelp: `${TEXTS}.PARTNERS.DESC.DM`, template: 'deliveryManager' },
    { caption: `${TEXTS}.PARTNERS.QM`, captionHelp: `${TEXTS}.PARTNERS.DESC.QM`, template: 'qualityManager' },
  ];
  return {
    columns: [
      ...heading,
      figure(`${TEXTS}.PREVIOUS_BALANCE`, 'previousBalance'),
      figure(`${TEXTS}.BASELINE`, 'baseline'),
      figure(`${TEXTS}.CONSUMPTION`, 'consumption'),
      {
        caption: `${TEXTS}.OUT_BASELINE`,
        captionHelp: `${TEXTS}.OUT_BASELINE_TOOLTIP`,
        field: 'outBaseline',
        type: 'amount',
        shown: anyOutside(shown),
      },
      {
        ...adjustment,
        // An adjustment with a note is bold, as a sign that there is a help text to open. Without
        // a note, neither class nor help is set.
        class: ({ note }) => note && 'bold-cell',
        help: ({ note }) => !!note && { text: note, side: 'left' },
      },
      balance,
      ...people,
    ],
    cards: [
      ...heading,
      { caption: `${TEXTS}.PREVIOUS_BALANCE`, field: 'previousBalance', type: 'number' },
      'baseline',
      { ...balance, shown: () => !!shown()?.hasBank },
      'consumption',
      'outBaseline',
      adjustment,
      ...people,
    ],
  };
}

/**
 * Stands in the table in place of a ticket's own types, so it isn't one of the types that
 * `typesOf` can return.
 */
const outside: TicketType = { icon: 'fas fa-sign-out-alt fa-fw', caption: `${TEXTS}.PROJECT_OUT_BASELINE` };

export function ticketTable(
  shown: Shown,
  showsExternalId: () => boolean,
  texts: TextsService,
): TableSettings<Ticket, unknown> {
  // Pairs an icon with a hint, as an icon alone doesn't tell its meaning.
  const explained = (icon: string, hint: string | undefined): CellPart => ({
    icon,
    hint,
    hintTitle: texts.translateLabel('APP.INFO'),
  });
  const sla: Column<Ticket> = {
    caption: () => 'SLA',
    // The colour comes from the percentage and the hint shows the original text. A ticket without
    // an SLA gets the green icon and no hint.
    text: ({ SLA }) => explained(selectSlaFlag(SLA), SLA?.trim()),
    width: 50,
  };
  // With 2 in `Hours` and 3 in `Ponderation_Hours`, a ticket of type ZR01 counts 3 and one of
  // another type counts 2.
  const weighted = ({ Process_Type, Ponderation_Hours, Hours }: Ticket) =>
    Process_Type === 'ZR01' ? Ponderation_Hours : Hours;
  const effort: Column<Ticket> = {
    caption: `${TEXTS}.EFFORT`,
    type: 'number',
    value: weighted,
    // The weighted effort of service requests shows only in the table; elsewhere it is the plain hours.
    text: (ticket, place) => formatDecimalComma(place === 'cell' ? weighted(ticket) : ticket.Hours),
    // Hidden for contracts counted in tickets, and also while no month is loaded.
    shown: () => !!shown()?.inHours,
  };
  return {
    columns: [
      sla,
      {
        caption: `${TEXTS}.REQUEST_TYPE`,
        field: 'Request_Type',
        // In a table cell, a ticket outside the baseline shows the single outside icon instead of
        // its types. Other places show the types themselves, one icon for each, or none if nothing
        // matches.
        text: (ticket, place) =>
          (place === 'cell' && isOutside(ticket) ? [outside] : typesOf(ticket)).map(({ icon, caption }) =>
            explained(icon, texts.translateLabel(caption)),
          ),
        width: 70,
      },
      { caption: `${TEXTS}.TICKET`, field: 'Call_Number' },
      { caption: `${TEXTS}.TITLE`, field: 'Desc_Mens' },
      { caption: `${TEXTS}.NOTIFIER`, field: 'Notifier' },
      { caption: `${TEXTS}.CREATED`, field: 'Date', type: 'date' },
      effort,
      { caption: `${TEXTS}.EXTERNAL_ID`, field: 'External_ID', shown: showsExternalId },
    ],
    cards: [
      'Request_Type',
      sla,
      'Call_Number',
      'Desc_Mens',
      'Notifier',
      'Date',
      effort,
      'External_ID',
      { caption: `${TEXTS}.OUT_BASELINE_LIST`, field: 'OutBaseline', class: 'bold-cell', shown: anyOutside(shown) },
    ],
    naturalOrder: true,
    rowKey: 'Call_Number',
    search: { fields: ['Call_Number', 'Desc_Mens', effort, 'Date'], pattern: true, allPages: true },
    keeps: ['search text'],
  };
}

/** The category that the Excel sheet shows for tickets outside the baseline. */
const OUTSIDE_CATEGORY = 20;

/**
 * Its rules differ from the table's: a ticket outside the baseline keeps its request type and is
 * marked in the category column instead, and the effort is the plain `Hours`.
 */
export const ticketSheet = (texts: TextsService): Sheet<Ticket> => ({
  name: 'outsourcing_hours_consumption_report',
  columns: [
    'Call_Number',
    {
      caption: `${TEXTS}.REQUEST_TYPE`,
      // A sheet cell takes one text, so the first matching type names the ticket. Without a match
      // the result is undefined.
      text: (ticket) => typesOf(ticket).map(({ caption }) => texts.translateLabel(caption))[0],
    },
    { caption: () => 'SLA', field: 'SLA' },
    {
      caption: `${TEXTS}.PRIORITY`,
      text: ({ PRIORITY, PRIORITY_DESCR }) => joined('-', PRIORITY, PRIORITY_DESCR),
    },
    { caption: `${TEXTS}.STATUS`, field: 'USR_STATUS_DESCR' },
    { caption: `${TEXTS}.CATEGORY`, text: (ticket) => (isOutside(ticket) ? OUTSIDE_CATEGORY : ticket.CAT_DESC) },
    'Desc_Mens',
    'Notifier',
    { caption: `${TEXTS}.CREATED`, field: 'Date', type: 'dateTimeSeconds' },
    { caption: `${TEXTS}.EFFORT`, field: 'Hours' },
    { caption: `${TEXTS}.EXTERNAL_ID`, field: 'External_ID' },
  ],
});
