/*
 * Checks the rules that turn the backend's hour report into a month: SLA colours, ticket types,
 * the joined ticket lists, the sheet's category and the stored search. The cases sit mostly at the
 * edges, such as empty, null and mixed string and number input.
 */
import { expect, it } from 'vitest';
import { TextsService } from '@core/texts/texts.service';
import { Column } from '@shared/table/table-column';
import { ticketSheet } from './consumption-tables';
import { HourReportTicket, selectSlaFlag, stored, toConsumption, typesOf } from './hour-report';

// Decimals are cut off before comparing, so 100.9% counts as 100 and stays yellow. A lone percent
// sign or null gives no number, fails both comparisons and ends up green.
it.each([
  ['101%', 'red'],
  ['100.9%', 'yellow'],
  ['86%', 'yellow'],
  ['85%', 'green'],
  ['%', 'green'],
  [null, 'green'],
])('an SLA of %s is %s', (sla, colour) => expect(selectSlaFlag(sla)).toContain(`color-${colour}`));

// Each expected text joins the last part of the caption key with the icon name; `slice(7)` removes
// "fas fa-". Category 8 with a service request's text matches two types, and they come in the
// order of the type table. The plain request applies to code 0 only if no text matches.
it.each([
  [{ Category: 17 }, ['REQUEST tasks']],
  [{ Category: '12' }, ['IMP_REQUEST lightbulb']],
  [{ Category: 7, Request_Type: 'Projeto' }, ['PROJECT tasks']],
  [{ Category: 8, Request_Type: 'Requisição de Serviço' }, ['SERV_REQUEST wrench', 'INCIDENTS bug']],
  [{ Category: 6, Ticket_Description: 'Requisição' }, ['REQUEST tasks', 'ENT_SUPPORT life-ring']],
  [{ Category: 0 }, ['REQUEST ticket-alt']],
  [{ Category: 0, Request_Type: 'Problema' }, ['PROBLEM medkit']],
  [{ Category: 7 }, []],
  [{ Category: null }, []],
])('%o has the types %o', (ticket, expected) =>
  expect(typesOf(ticket).map(({ caption, icon }) => `${caption.split('.').at(-1)} ${icon.slice(7)}`)).toEqual(expected),
);

it('joins both lists of tickets and sums the effort outside the baseline', () => {
  const month = toConsumption({
    Date_Ant: 'Mon Mar 01 00:00:00 BRT 2021',
    Date_Pos: '',
    Previous_Balance: 7,
    Current_Balance: -3,
    It_Pc_Hour: [{ Call_Number: '4', Baseline: '', Hours_Per: '1.5', Hours: '2.50' }],
    It_Month_Hour: [
      { Call_Number: '1', Hours_Per: 100 },
      { Call_Number: '2', Baseline: ['X'], Hours_Per: 100 },
      { Call_Number: '3', Baseline: [], Hours_Per: 2 },
    ],
  });
  // The sum is 1.5 + 2 = 3.5, from tickets 4 and 3, whose baseline is empty. Ticket 1 has no
  // baseline field at all and counts as inside, like ticket 2.
  expect(month).toMatchObject({
    periodStart: '2021-03-01',
    periodEnd: null,
    outBaseline: 3.5,
    baseline: undefined,
    previousBalance: 7,
    currentBalance: -3,
    adjustment: 0,
  });
  // The month's own list comes first, although it stands second in the input.
  expect(month.tickets.map(({ Call_Number }) => Call_Number)).toEqual(['1', '2', '3', '4']);
  expect(month.tickets[3].Hours).toBe(2.5);
});

it('gives tickets outside the baseline a category of their own in the sheet', () => {
  // `String` returns the key unchanged, so no dictionary is needed.
  const { columns } = ticketSheet({ translateLabel: String } as unknown as TextsService);
  const category = columns!.find(
    (column) => typeof column === 'object' && String(column.caption).endsWith('.CATEGORY'),
  );
  const written = (Baseline: HourReportTicket['Baseline']) =>
    (category as Column<HourReportTicket>).text!({ Call_Number: '1', CAT_DESC: 'Orders', Baseline }, 'sheet');
  expect([written([]), written('X')]).toEqual([20, 'Orders']);
});

// One missing value makes the whole search unusable, and so does anything that isn't a list.
// Numbers become strings, while "0012" keeps its zeros.
it.each([
  [[{ CONTRACT: '0012', PERIOD: 12, YEAR: '9' }], { contract: '0012', period: '12', year: '9' }],
  [[{ CONTRACT: '0012', PERIOD: null, YEAR: 9 }], null],
  [{}, null],
])('takes %o as the search to go back to', (left, form) => expect(stored.read(left)).toEqual(form));
