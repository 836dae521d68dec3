/*
 * Checks how raw tickets and consumption rows become the figures of the support dashboard, and how
 * its requests and its sheet are written. Most tests vary one confirmed incident and compare the
 * result with shares or monthly values that can be worked out by hand. Many cases concern what is
 * left out: other statuses, unknown types and missing dates.
 */
import { textOf } from '@core/backend/testing';
import { sheetCell, SheetFormats } from '@shared/file-export/sheet-column';
import { describe, expect, it } from 'vitest';
import {
  consumptionByMonth,
  incidentsByPriority,
  openAndConfirmed,
  openByStatus,
  slaByMonth,
  slaByType,
  Ticket,
  ticketsByMonth,
  ticketSheet,
} from './support-figures';
import { getSupportConsumptions, getTicketGroupRatingSupport } from './support-reads';

const t = (key: string) => key.split('.').at(-1)!;
/**
 * Inside its SLA and confirmed unless a test changes that, so each test names only what matters to
 * it.
 */
const incident = (changes: Ticket = {}): Ticket => ({
  icon: 6,
  percSLA: '50%',
  priority: '2: Alta',
  ZDesc_Stat: 'Confirmado',
  ticketCreated: '20260105',
  ticketConfirmationDate: '20260110',
  ...changes,
});
const shares = (slices: { label: string; share: number | null }[]) =>
  slices.map(({ label, share }) => `${label} ${share}`).join(', ');

// All leading zeros go, even if nothing is left, as with '000'. The period is quoted in one query
// and bare in the other.
it('asks for a contract without its leading zeros', () =>
  expect([getSupportConsumptions('0010200', '203'), getTicketGroupRatingSupport('000', '203')].map(textOf)).toEqual([
    "SupportConsumptions?$filter=eIdcontrato eq '10200' and eMonthyearEndda eq '203'",
    "GroupTicket?$filter=Filter_Contract_ID eq '' and Filter_Period_ID eq 203 [180 s]",
  ]));

describe('SLA', () => {
  // Decimals are cut off before the comparison with 100, so 100.9 is still inside and 101 is not.
  // A ticket without a percentage counts as outside.
  it.each([
    [' 100%', 100],
    ['100.9%', 100],
    ['101%', 0],
    ['', 0],
    [null, 0],
  ])('a ticket at %j is inside by %d %%', (percSLA, reached) =>
    expect(slaByType([incident({ percSLA })])[0].reached).toBe(reached),
  );

  it('measures each type against the last goal that a ticket names', () => {
    const tickets = [
      incident({ slaGoal: '80' }),
      incident({ slaGoal: 50, ticketConfirmationDate: '00000000' }),
      incident({ slaGoal: 'null', percSLA: '140%' }),
      incident({ ZDesc_Stat: 'Novo' }),
      incident({ icon: 8, percSLA: '140%' }),
      incident({ icon: 7 }),
    ];
    // Three of four incidents are inside, including the one that isn't confirmed: 75 against a
    // goal of 50 gives 150. The goal 'null' is passed over, so 50 remains the last one named. Zero
    // reached gives no performance, and a type without tickets has no result either. Icon 7
    // belongs to no type.
    expect(slaByType(tickets).slice(0, 3)).toMatchObject([
      { tickets: 4, reached: 75, goal: 50, performance: 150 },
      { tickets: 1, reached: 0, performance: null },
      { tickets: 0, reached: null, performance: null },
    ]);
    expect(slaByType([incident()])[0].goal).toBe(85);
  });
});

it('ends a month on the 25th; a ticket without a date is in none', () => {
  // The 26th belongs to the next month, so these days fall into February, January, January and
  // December.
  const changed = [
    ...['20260126', '20260125', '20251226', '20251225', '', '00000000'].map((day) =>
      incident({ ticketConfirmationDate: day }),
    ),
    incident({ ticketConfirmationDate: '20260102', ZDesc_Stat: 'Novo', percSLA: '101%' }),
  ];
  // The unconfirmed ticket isn't counted as closed. November comes from a created ticket alone,
  // and months run from the first to the last that occurs in either list.
  expect(ticketsByMonth(changed, [incident({ ticketCreated: '20251101' }), incident()], t)).toEqual({
    labels: ['NOVEMBER', 'DECEMBER', 'JANUARY', 'FEBRUARY'],
    series: [
      { label: 'CLOSED', data: [0, 1, 2, 1] },
      { label: 'NEW', data: [1, 0, 1, 0] },
    ],
  });
  // January has three tickets here, because the unconfirmed one counts for the SLA. It is outside
  // at 101 %, which leaves two of three, or 66.67.
  expect(slaByMonth(changed, t).series.slice(0, 2)).toEqual([
    { label: 'INCIDENTS', data: [100, 66.67, 100] },
    { label: 'PROBLEM', data: [null, null, null] },
  ]);
});

describe('pies', () => {
  it('shares confirmed incidents out by priority', () => {
    const others = [incident({ priority: '9: Outra' }), incident({ ZDesc_Stat: 'Novo' }), incident({ icon: 2 })];
    // The confirmed incident with an unlisted priority still counts in the total, so HIGH is one
    // of two and the slices don't add up to 100.
    expect(shares(incidentsByPriority([incident(), ...others], t))).toBe('LOW 0, MEDIUM 0, HIGH 50, VERY_HIGH 0');
    expect(incidentsByPriority(others, t)).toEqual([]);
  });

  it('shares new tickets out by status', () => {
    const created = ['Novo', 'Novo', 'Ação do Autor', 'Confirmado', 'Cancelado'].map((ZDesc_Stat) => ({ ZDesc_Stat }));
    // The cancelled ticket is left out: three of four are open. The statuses are shares of those
    // three alone, so two new ones make 66.67.
    expect(shares(openAndConfirmed(created, t))).toBe('OPEN 75, CONFIRMED 25');
    expect(shares(openByStatus(created, t))).toBe('NEW 66.67, PROCESSING 0, AUTHOR_ACTION 33.33, SOLUTION_PROPOSAL 0');
    expect([openAndConfirmed([{ ZDesc_Stat: 'Cancelado' }], t), openByStatus([incident()], t)]).toEqual([[], []]);
  });
});

// The rows come in latest first. A minus sign may stand before or after the number, and a missing
// `bs` stays null instead of becoming 0.
it('draws consumption in the order of its months, without the minus sign', () => {
  const rows = [
    { periodofin: '2026-01-31T00:00:00Z', consumomes: '-120.5', bs: '100' },
    { periodofin: '2025-12-31T00:00:00Z', consumomes: '80-', bs: null },
  ];
  const { labels, series } = consumptionByMonth(rows, t);
  expect([labels, ...series.map(({ data }) => data)]).toEqual([
    ['DECEMBER', 'JANUARY'],
    [80, 120.5],
    [null, 100],
  ]);
});

it('writes days into the sheet as day, month and year, and none for zeros', () => {
  const ticket = incident({ ticketConfirmationDate: '00000000' });
  expect(
    ticketSheet(t)
      .map((column) => sheetCell(ticket, column, {} as SheetFormats))
      .slice(-2),
  ).toEqual(['05/01/2026', null]);
});
