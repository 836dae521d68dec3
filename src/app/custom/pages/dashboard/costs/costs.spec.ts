/*
 * Checks both ways of asking for costs and both charts made from the answer. The query is compared
 * as text and the posted body as JSON, and a mock takes the place of the HTTP service, so nothing
 * is sent.
 */
import { HttpClientService } from '@core/backend/http-client.service';
import { textOf } from '@core/backend/testing';
import { expect, it, vi } from 'vitest';
import { internalCosts, sellerCosts } from './cost-charts';
import { getCostDashboard, getSalesCostDashboard } from './cost-reads';

const t = (key: string) => key.split('.').at(-1)!;

it('asks for each period, unit and representative by a clause of its own', () =>
  expect(
    textOf(
      getCostDashboard({ calendar: '7', year: '12', periods: ['130', '131'], units: ['3'], representatives: ['45'] }),
    ),
  ).toBe(
    'CostDashboardService?$filter=calendarid eq 7 and yearid eq 12 and periods eq 130 and periods eq 131 and businessunits eq 3 and salesrepresentatives eq 45 [240 s]',
  ));

it('posts the same question without its empty lists', () => {
  const postData = vi.fn();
  getSalesCostDashboard({ postData } as unknown as HttpClientService, {
    calendar: '7',
    year: '12',
    periods: [],
    representatives: ['45'],
  });
  // The empty periods became undefined, which JSON.stringify leaves out. The units were missing
  // from the form and became null, which it keeps.
  expect(JSON.stringify(postData.mock.calls[0][1])).toBe(
    '{"calendarid":"7","yearid":"12","businessunits":null,"salesrepresentatives":["45"]}',
  );
});

it('puts each cost at its own month, also when the list is ordered by kind and has gaps', () => {
  const items = [
    { name: 'Folha', month: 0, total: 1 },
    { name: 'Folha', month: 1, total: 2 },
    { name: 'Viagem', month: 1, total: 3 },
    { name: 'Bônus', month: 0, total: 4 },
    { name: 'Outros', month: 0, total: 5 },
  ];
  // Viagem has nothing in month 0 and Bônus nothing in month 1, so null holds their places. Outros
  // is the fourth kind and gets no seller series.
  expect(sellerCosts(items, t)).toEqual({
    labels: ['JANUARY', 'FEBRUARY'],
    series: [
      { label: 'PAYROLL', data: [1, 2] },
      { label: 'TRAVEL', data: [null, 3] },
      { label: 'BONUS', data: [4, null] },
    ],
  });
  expect(internalCosts(items, t).series.map(({ label }) => label)).toEqual(['Folha', 'Viagem', 'Bônus', 'Outros']);
});
