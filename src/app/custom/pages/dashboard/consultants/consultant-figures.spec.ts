/*
 * Runs the month filter and the figures built from it on three sample months: two with incidents
 * and, between them, a December without tickets. The stub translator returns the last part of a
 * text key, so no dictionary is needed. The samples mix strings with numbers and use both
 * spellings of the month field, which covers those variants along the way.
 */
import { expect, it } from 'vitest';
import { Indicators } from '../parts/indicator-reads';
import { consultantFigures, monthsOf } from './consultant-figures';

const t = (key: string) => key.split('.').at(-1)!;

const november: Indicators = {
  Data_Value: '11',
  Incidents: { Qtd: '3', Sla: '87.9', Productivity: '4.456' },
  Sla_Bill_Ability: '80.5',
  Notes: '70.9',
  ZN01_Doc_OK: '60.9',
  Comsumption_HRS: '120',
  Baseline: '100',
};
/**
 * Its 100 percent must not raise the SLA mean, as there were no tickets, and its documentation
 * value is ignored for the same reason.
 */
const idle: Indicators = {
  Date_Value: 12,
  Incidents: { Qtd: '0', Sla: '100', Productivity: '0' },
  Sla_Bill_Ability: '0',
  Notes: 'x',
  ZN01_Doc_OK: '10',
};
const january: Indicators = {
  ...november,
  Data_Value: 1,
  Incidents: { Qtd: 1, Sla: 83, Productivity: 5.544 },
  Sla_Bill_Ability: 99.5,
  Notes: 80,
  ZN01_Doc_OK: 80,
};

it('leaves out only the record that has all three totals', () => {
  const summary = { Total_Not_Suppoted: 0, Total_Ticket_Less: 0, Total_Ticket_Plus: 0 };
  expect(monthsOf([summary, { ...summary, Total_Ticket_Plus: null }, november])).toHaveLength(2);
});

it('averages over the months that count for each figure', () => {
  const { sla, productivity, indicators } = consultantFigures([november, idle, january], t);
  // The decimals of 87.9 are dropped first, so (87 + 83) / 2 = 85.
  expect(sla.slice(0, 2)).toMatchObject([
    { tickets: 4, reached: 85, goal: 85, performance: 100 },
    { tickets: 0, reached: 0, performance: 0 },
  ]);
  // (4.456 + 5.544) / 2 = 5 hours, and the goal of 4 divided by 5 gives 80 percent. With 0 hours
  // there is no quotient, hence null.
  expect(productivity?.slice(0, 2)).toMatchObject([
    { tickets: 4, reached: 5, goal: 4, performance: 80 },
    { reached: 0, performance: null },
  ]);
  // Billability skips the zero: (80.5 + 99.5) / 2 = 90. Note taking still divides by three
  // although 'x' is unreadable: (70 + 80) / 3 = 50.
  expect(indicators.map(({ title, reached }) => `${t(title)} ${reached}`)).toEqual([
    'BILLABILITY 90',
    'DOCUMENTATION 70',
    'NOTE_TAKING 50',
  ]);
});

it('charts the months as they came, with their goals', () => {
  const { trends, indicators } = consultantFigures([november, idle, january], t);
  expect(trends?.sla.labels).toEqual(['NOVEMBER', 'DECEMBER', 'JANUARY']);
  expect([trends?.sla.series[0], trends?.sla.series[5], trends?.productivity.series[0].data]).toEqual([
    { label: 'INCIDENTS', data: [87.9, null, 83] },
    { label: 'GOAL', type: 'line', data: [85, 85, 85] },
    [4.46, null, 5.54],
  ]);
  // Series 0 is the goal line, so the values are in series 1.
  expect(indicators.map(({ chart }) => chart?.series[1].data)).toEqual([
    [80.5, 0, 99.5],
    [60.9, 80],
    [70, null, 80],
  ]);
  expect(indicators[1].chart?.labels).toEqual(['NOVEMBER', 'JANUARY']);
});

it.each<[string, Indicators[], string]>([
  ['one month', [november], 'hours, no trends; tile, tile, tile'],
  ['one month with incidents', [november, idle], 'hours, HOURS_CONSUMED; chart, tile, chart'],
  ['none with incidents', [idle, idle], 'hours, HOURS_CONSUMED; chart, not applicable, chart'],
  [
    'a contract in tickets',
    [{ ...november, Consumption_Tkt: '2' }, january],
    'no hours, CONSUMED_TICKETS; chart, chart, chart',
  ],
])('shows what fits %s', (_, months, shown) => {
  const { productivity, trends, indicators } = consultantFigures(months, t);
  const each = indicators.map(({ applies, chart }) => (!applies ? 'not applicable' : chart ? 'chart' : 'tile'));
  expect(
    `${productivity ? 'hours' : 'no hours'}, ${trends?.consumption.series[0].label ?? 'no trends'}; ${each.join(', ')}`,
  ).toBe(shown);
});
