/*
 * Checks the requests for a quarter's records and the calculations that turn these records into
 * the panels' figures. Most cases share the small `quarter` below and the managers listed from it,
 * so a changed amount there alters several expected texts. The later cases bring their own answers
 * for costs, billability, ratings and calendars.
 */
import { textOf } from '@core/backend/testing';
import { describe, expect, it } from 'vitest';
import {
  ALL_MANAGERS,
  billabilityOf,
  billingByType,
  listManagers,
  Manager,
  marginLines,
  monthsOfQuarter,
  Quarter,
  ratingOf,
  resultsOf,
} from './manager-figures';
import * as reads from './manager-reads';

/**
 * Stands in for the translation and returns the last part of a key, such as "TOTAL".
 */
const t = (key: string) => key.split('.').at(-1)!;
const of = (id: number) => ({ ZVX_DeliveryManager_ID: id });
const employees = [1, 2, 3, ALL_MANAGERS].map((id) => ({
  Ad_User_ID: id,
  S_User_ID: `S${id}`,
  Name: `M${id}`,
  Tipo_Lider: 'DM',
}));

/**
 * Manager 3 has a bill but no budget, so he isn't listed as long as somebody else is the head. The
 * amounts of 999 belong to the head himself or to work in progress and would stand out in any sum
 * that wrongly included them.
 */
const quarter: Quarter = {
  budgets: [
    { ...of(2), Zvx_BudgetedAmount: 300, ZVX_IsWithheld: false },
    { ...of(1), Zvx_BudgetedAmount: 60, ZVX_IsWithheld: true },
    { ...of(1), Zvx_BudgetedAmount: 40, ZVX_IsWithheld: false },
    { ...of(ALL_MANAGERS), Zvx_BudgetedAmount: 999, ZVX_IsWithheld: true },
  ],
  billing: [
    { ...of(1), ZVX_ProjectType: 'SD', ZVX_BilledAmount: 50 },
    { ...of(1), ZVX_ProjectType: 'TK', ZVX_BilledAmount: 999, IsWip: true },
    { ...of(2), ZVX_ProjectType: 'XX', ZVX_BilledAmount: 250 },
    { ...of(3), ZVX_ProjectType: 'SD', ZVX_BilledAmount: 100 },
  ],
  goals: [{ ...of(1), ZVX_Goal: 4, ZVX_Conversion: 2 }],
  generated: [of(1), of(2), of(2)],
  converted: [of(2)],
  meetings: [
    { idDM: 1, realizado: 'Y' },
    { idDM: '1', realizado: 'N' },
    { idDM: 2, realizado: 'Y' },
    { idDM: 2, realizado: 'Y' },
  ],
};
const managers = listManagers(employees, quarter.budgets, `S${ALL_MANAGERS}`);
/**
 * The head comes first although he is the last of the employees; manager 3 is missing for want of
 * a budget.
 */
const [head, first, second] = managers;

it.each([
  [reads.getContractBudget(7), 'ZVX_ContractBudgeted?$filter=C_Period_ID eq 7 [system]'],
  [reads.getContractBilling(7), 'ZVX_ContractBilling?$filter=C_Period_ID eq 7 [system]'],
  [reads.getContractGoalOpportunity(7), 'ZVX_ContractGoalOpportunity?$filter=C_Period_ID eq 7 [system]'],
  [reads.getContractOportunityGenerated(7), 'ZVX_ContractOpportunity?$filter=ZVX_GeneratedPeriod_ID eq 7 [system]'],
  [reads.getContractOportunityConverted(7), 'ZVX_ContractOpportunity?$filter=ZVX_ConvertedPeriod_ID eq 7 [system]'],
  [reads.getCostBilled(7), 'CostBilled?$filter=sum eq true and cPeriodID eq 7'],
  [reads.getCostBilledDetail(7), 'CostBilled?$filter=sum eq false and cPeriodID eq 7'],
  [reads.getMeetingDM(7), "MeetingDM?$filter=indicador eq 'Y' and periodo eq 7"],
  [
    reads.getDeliveryManagerImages([7, 9]),
    'AD_User?$filter=AD_User_ID eq 7 or AD_User_ID eq 9&$select=AD_Image_ID,AD_User_ID',
  ],
])('request %#', (read, text) => expect(textOf(read)).toBe(text));

// S3 appears only as the head, since he has no budget. Employee 1 is passed twice but listed once,
// and without a head's login nobody is marked.
it.each([
  ['S3', 'M3*, M1, M2, M1000005'],
  ['S2', 'M2*, M1, M1000005'],
  [undefined, 'M1, M2, M1000005'],
])('lists those with a budget once, after the head %s', (login, names) =>
  expect(
    listManagers([...employees, employees[0]], quarter.budgets, login)
      .map(({ name, head }) => name + (head ? '*' : ''))
      .join(', '),
  ).toBe(names),
);

// The total is 50 + 100 + 250 = 400, so "SD" has 150 / 400 = 37.5 %. The only bill of type "TK" is
// work in progress: its row stays, with null as the amount. "XX" has no name in the list and gets
// an empty one.
it('bills by project type, without work in progress', () => {
  expect(
    billingByType(quarter.billing, [
      { Value: 'SD', Name: 'Desk' },
      { Value: 'TK', Name: 'Key' },
    ]),
  ).toEqual([
    { name: 'Desk', billed: 150, share: 37.5 },
    { name: 'Key', billed: null, share: 0 },
    { name: '', billed: 250, share: 62.5 },
    { name: 'Total', billed: 400, share: 100, total: true },
  ]);
  expect(billingByType([], [])).toEqual([{ name: 'Total', billed: 0, share: 100, total: true }]);
});

// The first manager has budgets of 60 + 40 = 100 and bills of 50, hence 100/50/50. The second has
// held 2 of 2 meetings but gets no bar, as he has no goals. The head's 400/300/75 sums up both;
// his own budget of 999 doesn't count. Alone, he shows 0 where the others would have empty cells.
it.each<[string, Manager, Manager[], string]>([
  ['one with goals', first, managers, '100/50/50, 100/50/50, 4/1/25, 2//0, 2/1/50'],
  ['one without goals', second, managers, '300/250/83, 100/0/0, /2/, /1/, 2/2/'],
  ['the head', head, managers, '400/300/75, 100/33/33, 4/3/75, 2/1/50, 4/3/75'],
  ['the head alone', head, [head], '0/0/, 100//, 0/0/, 0/0/, 0/0/'],
])('goal, reached and bar of %s', (_, manager, listed, figures) => {
  const lines = Object.values(resultsOf(manager, listed, quarter));
  // The texts follow the order of the properties that `resultsOf` returns: billing, retention,
  // generated, converted, meetings. A null leaves its place between the slashes empty.
  const texts = lines.map(({ goal, reached, bar }) => [goal, reached, bar].map((n) => n?.toFixed(0)).join('/'));
  expect(texts.join(', ')).toBe(figures);
});

describe('operating margin', () => {
  const cost = (id: number, expense: number, billedAmount: number) => ({
    zvxDeliveryManagerID: id,
    expense,
    billedAmount,
  });
  // Manager 3 isn't listed, so his costs get no row and don't count. The total is (30 + 20 + 50) /
  // (100 + 50 + 50) = 50 %. The costs without a manager, 7 of 0, have no percentage and stay out
  // of it; alone, they give no total row.
  const [own, others] = [cost(ALL_MANAGERS, 7, 0), [cost(2, 30, 100), cost(3, 9, 9), cost(1, 20, 50), cost(1, 50, 50)]];
  const lines = ['M1 40 opens 1', 'M1 100 opens 1', 'M2 30 opens 2'];
  const withoutManager = 'WITHOUT_DM null opens 1000005';

  it.each([
    [
      [...others, own],
      ['M1000005 50 opens all', withoutManager, ...lines],
    ],
    [others, ['TOTAL 50 opens all', ...lines]],
    [[own], [withoutManager]],
  ])('%#', (sums, expected) => {
    const found = marginLines(managers, sums, t);
    expect(found.map(({ name, bar, opens }) => `${name} ${bar} opens ${opens}`)).toEqual(expected);
    // The total carries the head's name, but neither it nor the row without a manager may be
    // marked as his.
    expect(found.some(({ head }) => head)).toBe(false);
  });
});

it("pools everybody's billability for the head, his own too", () => {
  const months = (...values: (number | string)[]) => values.map((Sla_Bill_Ability) => ({ Sla_Bill_Ability }));
  // Zeros don't count as months: the first manager has (80 + 90) / 2 = 85, the second nothing. The
  // head has (80 + 90 + 100) / 3 = 90, a mean over months and not over managers.
  const answers = { 1: months(0, '80', 90), 2: months(0), [ALL_MANAGERS]: months(100) };
  expect(managers.map((manager) => billabilityOf(manager, answers))).toEqual([90, 85, null]);
});

it("knows the head's rating only when all others are known", () => {
  // With both answers the head has (9 + 3) / 20 = 60 %. With only the second manager's answer he
  // must stay null, not show 30.
  const [nine, three] = [9, 3].map((good) => ({ counts: [], rated: 10, good }));
  expect(managers.map((manager) => ratingOf(manager, managers, { 2: three }))).toEqual([null, null, 30]);
  expect(managers.map((manager) => ratingOf(manager, managers, { 1: nine, 2: three }))).toEqual([60, 90, 30]);
});

// Quarter 54 is the fourth, so its months start at index 9 and run from 110 to 112. With 11 months
// the third one is missing, and both ends become 0 instead of a shortened range.
it.each([
  ['51', 12, 101, 103],
  ['54', 12, 110, 112],
  ['54', 11, 0, 0],
])('the quarter %s of a year with %d months runs from %d to %d', (chosen, count, from, to) => {
  const periods = (firstId: number, length: number) =>
    Array.from({ length }, (_, i) => ({ C_Period_ID: firstId + i, Name: '' }));
  expect(monthsOfQuarter(chosen, periods(51, 4), periods(101, count))).toEqual({ from, to });
});
