/*
 * Checks the query text that a search turns into, for the first search and for one that is filled
 * in. `textOf` also renders the system and the time limit, so 300_000 ms reads as 300 s.
 */
import { expect, it } from 'vitest';
import { daysAgo, formatDateFilterDayBegin } from '@core/values/dates';
import { textOf } from '@core/backend/testing';
import { firstBrisvaleSearch, getSupportsBrisvale } from './brisvale-search';

const category = (id: string) => ({ id, level: 1, description: '', aspId: '', guid: '', parent: null });

// The 90 is written out, so this fails if `USUAL_DAYS` changes.
it('lists what is open and was changed in the last 90 days at first', () =>
  expect(textOf(getSupportsBrisvale(firstBrisvaleSearch()))).toBe(
    `SupportsBrisvale?$filter=Changed_At_From eq ${formatDateFilterDayBegin(daysAgo(90))}` +
      " and User_Status eq 'E0001' and User_Status eq 'E0002'&$top=25 [system, 300 s]",
  ));

it('asks for statuses in their own order, and for the categories of each level', () => {
  // The statuses are given out of order on purpose, to show that the order of selection doesn't
  // matter.
  const asked = {
    ...firstBrisvaleSearch(),
    changedFrom: null,
    statuses: ['TODOS', 'E0008', 'E0001'],
    type: 'ZI01',
    number: '4711',
    priority: '2',
    category1: category('A'),
    category2: category('A1'),
    hits: '50',
  };
  expect(textOf(getSupportsBrisvale(asked))).toBe(
    "SupportsBrisvale?$filter=User_Status eq 'E0001' and User_Status eq 'E0008' and User_Status eq 'TODOS'" +
      " and Filter_Process_Type eq 'ZI01' and Ticket_Number eq '4711' and Priority eq '2'" +
      " and Cat01 eq 'A' and Cat02 eq 'A1'&$top=50 [system, 300 s]",
  );
});
