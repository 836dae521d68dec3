/*
 * Checks the query of the benefits report, the order in which its filter lists are loaded, and the
 * flattening of nested rows for the sheet.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { fakeBackend } from '@core/backend/testing-backend';
import { List } from '@lists/list';
import { withNested } from '../../nested-rows';
import { benefits, getBenefits } from './report-benefits';

const backend = fakeBackend();

it('asks for people, statuses, units and companies in that order', () => {
  // The unit contains a quote to prove that text values are escaped: O'U must arrive as 'O''U',
  // while status and company numbers stay unquoted.
  const form = { companies: ['1', '2'], units: ["O'U"], statuses: ['3'], logins: ['ana'] };
  expect(textOf(getBenefits(form, { hits: 1000, page: 1, sort: 'consultant', order: 'asc' }))).toBe(
    "BenefitReportService?$filter=Filter_Login eq 'ana' and Filter_Status eq 3 and Filter_BusinessUnit eq 'O''U' and Filter_Company eq 1 and Filter_Company eq 2 and Filter_OrderBy eq 'consultant asc'",
  );
});

it('asks for the people last, by the filters as they stand then, and once for Clear, which keeps the companies', async () => {
  const { form, panel } = backend.create(() => new List(benefits));
  // Answers the waiting request for people with an empty list and returns its query, the part
  // after the question mark.
  const asked = async () =>
    decodeURIComponent((await backend.answer('FilterEmployeeService', { value: [] })).url).split('?')[1];
  // Both filters change while the other lists are still loading, so neither change may cause a
  // request for people yet.
  form.enter('companies', ['1']);
  form.enter('statuses', ['3']);
  // Exactly one request waits at a time, and the panel is ready throughout.
  for (const entity of ['ZV_BusinessUnit', 'FilterStatusEmployee', 'FilterBaseService']) {
    expect([backend.waiting(), panel.ready()]).toEqual([[entity], true]);
    await backend.answer(entity, { value: [] });
  }
  expect(await asked()).toBe('$filter=Filter_Status eq 3 and Filter_Company eq 1');
  // Clear drops status 3 but keeps company 1. Entering the empty statuses afterwards must leave no
  // further request waiting.
  panel.clear();
  form.enter('statuses', []);
  expect([await asked(), backend.waiting()]).toEqual(['$filter=Filter_Company eq 1', []]);
});

it('puts nested rows into the sheet, depth first', () => {
  interface Row {
    id: number;
    accountDaugthers: Row[];
  }
  // Builds the tree 1(2(3), 4), 5, where a parent must come before its children and these before
  // its next sibling.
  const row = (id: number, ...accountDaugthers: Row[]): Row => ({ id, accountDaugthers });
  expect(withNested([row(1, row(2, row(3)), row(4)), row(5)]).map(({ id }) => id)).toEqual([1, 2, 3, 4, 5]);
});
