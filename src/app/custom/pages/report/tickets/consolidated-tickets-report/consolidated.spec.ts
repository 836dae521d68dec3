/*
 * Follows the report from its query through figures, sorting and texts to the encoded document,
 * without a backend. The tests of the figures and of the document share `rows`, so changing one
 * ticket there shifts the expected numbers in both.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { sortRows } from '@shared/table/sort';
import { columnOf } from '@shared/table/table-column';
import { reportDocument, toBase64 } from './consolidated-document';
import { figuresOf, formatTime, rounding } from './consolidated-figures';
import { tables } from './consolidated-tables';
import { ConsolidatedTicketRow, getListConsolidatedTicketsReport, reportTexts } from './consolidated-reads';

/**
 * The name contains "$&", which a replacement string would turn into the matched placeholder. The
 * zeros of "007" must survive in the query, so the number is sent as quoted text.
 */
const asked = { from: new Date(2024, 0, 1), to: new Date(2024, 0, 31), client: { BP: '007', descr: 'Ca$&h' } };

/**
 * By default a ticket meets every condition of `figuresOf`, and `more` overrides single members. A
 * short list of hours leaves the later statuses undefined, which count as 0.
 */
const ticket = (hours: number[], more: Partial<ConsolidatedTicketRow> = {}): ConsolidatedTicketRow => ({
  objectID: '1',
  cat01: 'Brisvale',
  cat02: 'Incidente',
  ZDesc_Stat: 'Confirmado',
  priority: '2: Alta',
  zhrStatE0001: hours[0],
  zhrStatE0002: hours[1],
  zhrStatE0003: hours[2],
  zhrStatE0005: hours[3],
  ...more,
});

/**
 * The first three tickets are measured under a known priority. The fourth has an unknown one, so
 * it only enlarges the divisor of the status averages. The next two are listed and counted but not
 * measured, and the last two are left out. The hours of 99 would stand out in any average they
 * reached.
 */
const rows = [
  ticket([1, 2, 3, 4], { description: null }),
  ticket([2, 4], { cat01: 'qxr', cat02: 'incidente' }),
  ticket([3, 0, 0, 0], { priority: '4: Baixo' }),
  ticket([99, 99, 99, 99], { priority: '2: High' }),
  ticket([99], { cat02: 'Solicitação de serviço' }),
  ticket([99], { cat02: null }),
  ticket([99], { cat01: null }),
  ticket([99], { ZDesc_Stat: 'Confirmed' }),
];

it('asks for whole days', () => {
  // The last day is included up to 23:59:59.
  expect(textOf(getListConsolidatedTicketsReport(asked))).toBe(
    "ConsolidatedTicketsReportService?$filter=Filter_Client_ID eq '007' and Filter_Change_At_From eq 2024-01-01T00:00:00Z and Filter_Change_At_To eq 2024-01-31T23:59:59Z and createOrChange eq false [120 s]",
  );
});

// For 9.9999 hours the remainder is 59 minutes and 59.64 seconds. Rounding would give 60 seconds,
// so the limit of 59 applies.
it.each([
  [1.2, '01:12:00'],
  [26.0125, '26:00:45'],
  [123.75, '123:45:00'],
  [9.9999, '09:59:59'],
  [-1, '00:00:00'],
  [NaN, '00:00:00'],
])('%d hours read %s', (hours, text) => expect(formatTime(hours)).toBe(text));

it('rounds halves upwards, and leaves negative hours alone', () => {
  // Counted in ten-thousandths, 1.00005 is 10000.5 and becomes 10001, and 0.00145 is 14.5 and
  // becomes 15. The negative number is returned before any rounding.
  expect([1.00005, 0.00145, 2 / 3, -0.123456].map(rounding)).toEqual([1.0001, 0.0015, 0.6667, -0.123456]);
});

it('measures confirmed tickets of the two product lines, and counts unmeasured types too', () => {
  const { tickets, ...figures } = figuresOf(rows)!;
  expect(tickets).toEqual(rows.slice(0, 6));
  // High priority has two tickets, so its first measure is (1 + 2) / 2 = 1.5 and its third (10 +
  // 6) / 2 = 8. The averages by status divide by all four measured tickets: (1 + 2 + 3) / 4 = 1.5.
  // Types are counted exactly as written, so "Incidente" and "incidente" stay apart.
  expect(figures).toEqual({
    measures: [
      [0, 1.5, 0, 3],
      [0, 4.5, 0, 3],
      [0, 8, 0, 3],
      [0, 3.5, 0, 0],
    ],
    statuses: [1.5, 1.5, 0.75, 1],
    types: [
      { type: 'Incidente', quantity: 3 },
      { type: 'incidente', quantity: 1 },
      { type: 'Solicitação de serviço', quantity: 1 },
      { type: '', quantity: 1 },
    ],
  });
  // Two of these tickets would still be listed, but none is measured, and that alone decides.
  expect(figuresOf(rows.slice(4))).toBeNull();
});

it('sorts tickets by year, month and day', () => {
  // Sorted as plain text, 30/09/2026 would come before 31/08/2026.
  const days = ['31/08/2026', '30/09/2026', '29/10/2025'].map((ticketCreated) => ticket([], { ticketCreated }));
  const column = columnOf(tables.tickets.columns, 'ticketCreated');
  expect(sortRows(days, column, 'asc').map(({ ticketCreated }) => ticketCreated)).toEqual([
    '29/10/2025',
    '31/08/2026',
    '30/09/2026',
  ]);
});

it('fills each placeholder of a text once, and none of a title', () => {
  // "XX" belongs to none of the three lists, so its row disappears.
  const texts = ['TI', 'TX', 'XX'].map((ZVX_TitleType) => ({
    ZVX_TitleType,
    ZVX_Text_es_co: '[client] [endDate] [client]',
  }));
  expect(reportTexts(texts, 'es_CO', asked)).toEqual({
    titles: ['[client] [endDate] [client]'],
    texts: [`Ca$&h ${asked.to.toLocaleDateString()} [client]`],
    titlesGraphs: [],
  });
});

it('writes the document in its fixed order, without what has no value', () => {
  // There are six titles but only five texts, so the last section has neither a text nor a chart
  // title. The translation is replaced by the last part of each key.
  const texts = { titles: [...'abcdef'], texts: [...'ABCDE'], titlesGraphs: [...'123'] };
  const json = reportDocument(figuresOf(rows)!, texts, (key) => key.split('.').at(-1)!);
  const report = JSON.parse(json).data.consolidatedReportData;
  expect(Object.keys(report).join()).toBe(
    'report1,report2,report3,textReport1,textReport2,textReport3,textReport4,tickets',
  );
  // The second item: all measures of the second priority, then the second measure of all priorities.
  expect(Object.values(report.report1[1]).slice(0, 10)).toEqual([
    1.5,
    4.5,
    8,
    3.5,
    0,
    4.5,
    0,
    3,
    '00:00:00',
    '04:30:00',
  ]);
  // Compared as text, because the order of the members counts and `toEqual` on objects would
  // ignore it. The average of 0.75 hours reads 00:45:00.
  expect(json).toContain(
    '{"average":0.75,"averageHours":"00:45:00","statusDesc":"Status","averageDesc":"AVERAGE","status":"AUTHOR_ACTION"}',
  );
  expect(json).toContain(
    '{"title":"c","text":"C","graphTitle":"1"}],"textReport2":[{"title":"d","text":"D","graphTitle":"2"}]',
  );
  // The first ticket's description is null, so `priority` directly follows `notifier`.
  expect(json).toContain(
    '"textReport4":[{"title":"f"}],"tickets":[{"id":"1","type":"Incidente","notifier":"Confirmado","priority":',
  );
});

it('encodes a long text with accents as UTF-8', () => {
  // This makes 750,000 bytes, far more than one portion. Some portions end in the middle of a
  // character, which does no harm because they are joined as bytes before Base64 is applied.
  const text = 'Evolução – '.repeat(50_000);
  const bytes = Uint8Array.from(atob(toBase64(text)), (character) => character.charCodeAt(0));
  expect(new TextDecoder().decode(bytes) === text).toBe(true);
});
