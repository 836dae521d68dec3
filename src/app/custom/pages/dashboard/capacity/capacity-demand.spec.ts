/*
 * Checks the text of the requests and the pairing of capacities with demands. The requests cover
 * the different use of brackets, an empty choice of supervisors and days left empty.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { getConsultants, getOverviewChart, pairs, start } from './capacity-demand';

it.each([
  [getConsultants(['5', '7']), 'AD_User?$filter=Supervisor_ID eq 5 or Supervisor_ID eq 7&$select=AD_User_ID,Name'],
  [getConsultants([]), 'AD_User?$select=AD_User_ID,Name'],
  [
    getOverviewChart({
      ...start,
      analysis: 500,
      projection: null,
      supervisors: ['11', '12'],
      consultants: ['9'],
      modules: ['3'],
    }),
    "CapacityDemand?$filter=Filter_History_Days eq 500 and Filter_Projection_Days eq 0 and Filter_Return_Type eq 'DAYS' and (Filter_Supervisor_ID eq 11 or Filter_Supervisor_ID eq 12) and (Filter_Ad_User_ID eq 9) and (Filter_Module_ID eq 3)",
  ],
])('request %#', (read, text) => expect(textOf(read)).toBe(text));

it('pairs by place, and leaves a capacity without a demand alone', () => {
  // Two capacities meet one demand of 0: the 0 must survive as a number, and the second module
  // must get null.
  const Capacities = [
    { Module: 'A', Total: 1 },
    { Module: 'B', Total: 2 },
  ];
  expect(pairs({ Capacities, Demands: [{ Total: 0 }] }).map(({ demand }) => demand)).toEqual([0, null]);
});
