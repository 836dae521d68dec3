/*
 * Checks the request for a page of appointments, and when a period may be approved, against a
 * faked backend. The approval tests open the screen through `opened`, list a period with `search`
 * and then answer the question about an earlier approval with `processed`. Answers are given by
 * service name, in the order in which the screen asks, so a test can stop between two of them and
 * look at what is offered meanwhile.
 */
import { fakeBackend } from '@core/backend/testing-backend';
import { textOf } from '@core/backend/testing';
import { expect, it } from 'vitest';
import { AppointmentDetails, getReport } from './report-appointment-detail';

const backend = fakeBackend();

/**
 * Of the two periods only 5 is open to managers. `search` answers with one row that may be
 * approved, and `page` replaces parts of that: `{ CanApprove: false }` keeps the row but forbids
 * the approval.
 */
async function opened() {
  const details = backend.create(() => new AppointmentDetails());
  await backend.answer('FilterPeriodService', {
    value: [
      { periodId: 5, descr: 'May', OpenedToManagers: true },
      { periodId: 6, descr: 'June', OpenedToManagers: false },
    ],
  });
  const search = (period: string, page = {}) => {
    details.list.form.enter('period', period);
    details.list.panel.search();
    return backend.answer('AppointmentDetailsService', {
      value: [{ Appointments: [{}], Count: 1, CanApprove: true, ...page }],
    });
  };
  return { details, search };
}

const processed = (value: object[]) => backend.answer('ClosurePeriodLineProcessedService', { value });

// A quote inside a text is doubled, as OData demands, and the approver null leaves out his
// condition. Page 2 gives `Skip eq 2`: the number of the page is sent, not a number of rows.
it.each([
  ['77', "IdPeriodo eq 123 and Manager eq '77' and Top eq 200 and Skip eq 2"],
  ["D'Ávila", "IdPeriodo eq 123 and Manager eq 'D''Ávila' and Top eq 200 and Skip eq 2"],
  [null, 'IdPeriodo eq 123 and Top eq 200 and Skip eq 2'],
])('the appointments of the approver %s', (approver, filter) =>
  expect(textOf(getReport({ period: '123' }, approver, { hits: 200, page: 2, sort: '', order: 'asc' }))).toBe(
    `AppointmentDetailsService?$filter=${filter}`,
  ),
);

// An empty state counts as not approved. The last case may be approved by its flag, but has no
// rows.
it.each([
  [{}, [], true],
  [{}, [{ AlreadyProcessed: false }], true],
  [{}, [{ AlreadyProcessed: true }], false],
  [{ CanApprove: false }, [], false],
  [{ Appointments: null, Count: 0 }, [], false],
])('with the page %o and the state %o, Approve is offered: %s', async (page, state, offered) => {
  const { details, search } = await opened();
  await search('5', page);
  // The rows are there, but the state is still unknown, which must not count as "not approved".
  expect(details.offered()).toBe(false);
  await processed(state);
  expect(details.offered()).toBe(offered);
});

it('the state of one period says nothing about the next', async () => {
  const { details, search } = await opened();
  await search('5');
  await processed([]);
  await search('6');
  // The failed answer leaves the state of period 6 unknown; the "not approved" of period 5 must be
  // gone by then.
  await backend.fail('ClosurePeriodLineProcessedService', 500);
  expect([details.offered(), details.openedToManagers()]).toEqual([false, false]);
});

it('a refusal that comes when another period is listed says nothing about that one', async () => {
  const { details, search } = await opened();
  await search('5');
  await processed([]);
  details.approve();
  await search('6');
  await processed([{ AlreadyProcessed: true }]);
  await backend.answer('ApproveClosurePeriodService', { errors: [{ message: 'No.' }] });
  // If the refusal for period 5 did ask again, this answer would bring the button back for period
  // 6, which is approved already.
  if (backend.waiting().length) await processed([]);
  expect(details.offered()).toBe(false);
});

it('a period is approved only while panel and rows name the same one, once, and again after a refusal', async () => {
  const { details, search } = await opened();
  await search('5');
  await processed([]);
  details.list.form.enter('period', '6');
  details.approve();
  // The panel names June while the rows are those of May, so the call above sent nothing.
  expect([details.offered(), details.period.differing(), backend.waiting()]).toEqual([false, 'May', []]);
  details.list.form.enter('period', '5');
  expect([details.offered(), details.period.differing()]).toEqual([true, null]);
  details.approve();
  // Sends nothing, as the first approval is still under way.
  details.approve();
  expect(backend.waiting()).toEqual(['ApproveClosurePeriodService']);
  const { body } = await backend.answer('ApproveClosurePeriodService', { errors: [{ message: 'No.' }] });
  expect(JSON.parse(body)).toEqual({ PeriodId: 5 });
  await processed([]);
  details.approve();
  expect(details.list.screen.errors()).toBeNull();
  await backend.answer('ApproveClosurePeriodService', {});
  expect(details.offered()).toBe(false);
});

// After a 504 nobody knows whether the approval was stored, so the state is read again before the
// button may return.
it.each([true, false])('an approval whose answer got lost is looked for; stored: %s', async (stored) => {
  const { details, search } = await opened();
  await search('5');
  await processed([]);
  details.approve();
  await backend.fail('ApproveClosurePeriodService', 504);
  expect(details.offered()).toBe(false);
  await processed([{ AlreadyProcessed: stored }]);
  // A stored approval counts as a success and leaves no error; otherwise the error is shown and
  // the button is back.
  expect([details.offered(), details.list.screen.httpErrors().length]).toEqual(stored ? [false, 0] : [true, 1]);
});
