// @vitest-environment node
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import type { Row } from '../../area';
import { managers, roles, timesheetPeriods } from '../../firm';
import { type StandIn, startStandIn } from '../../server';
import { clientOf } from '../../testing';

let standIn: StandIn;
beforeAll(async () => {
  standIn = await startStandIn();
});
// The tests approve, open and delete, so each starts from fresh sample rows and none depends on
// another.
beforeEach(() => standIn.reset());
afterAll(() => standIn.close());

/**
 * The client takes a function because the server is assigned in beforeAll, after this line has
 * run.
 */
const { actAs } = clientOf(() => standIn);
/**
 * The index is the distance from the current period, and the hole skips the one without approvers.
 * The names match the sample states: 1 is not open to managers, 2 waits for approval, 4 is
 * blocked.
 */
const [current, notOpen, waiting, , blocked] = timesheetPeriods(new Date()).map(({ id }) => id);

/**
 * Signs in with one role and returns readers and writers bound to it, so a test can switch between
 * several users.
 */
async function as(login: string, role: keyof typeof roles) {
  const call = await actAs(login, roles[role].id);
  return {
    read: async (entity: string, filter = '') => (await call(`zv/v1/${entity}?${filter && `$filter=${filter}`}`)).value,
    /** Returns the reason of a refusal, or "done". */
    write: async (method: string, entity: string, body?: object): Promise<string> =>
      (await call(`zv/v1/${entity}`, method, body)).errors[0]?.message ?? 'done',
  };
}

it('a period is approved and paid once, in this order, by its approver', async () => {
  const [helena, renata] = [await as('helena', 'manager'), await as('renata', 'director')];
  const approve = (who: typeof helena, PeriodId: number) =>
    who.write('POST', 'ApproveClosurePeriodService', { PeriodId });
  // Takes the first line that Helena sees. As she approves the period, that is one of her own.
  const line = async (period = waiting) =>
    (await helena.read('ClosurePeriodDetailService', `PeriodId eq ${period}`))[0];
  // A from of 1 leaves the first person out of the payment, which makes the list incomplete.
  const pay = ({ ZVX_ClosurePeriodLine_ID: id, Details }: Row, ApprovedAmount = '8:30', from = 0) =>
    helena.write('PUT', `PayAndClosePeriodLineService(${id})`, {
      ListToPay: Details.slice(from).map((detail: Row) => ({ ...detail, ApprovedAmount })),
    });
  const page = async (more = '') =>
    (await helena.read('AppointmentDetailsService', `IdPeriodo eq ${waiting}${more}`))[0];

  // Without a manager in the filter, Helena gets her own 250 appointments. Naming another manager
  // gives his 40, which she can see but not approve.
  expect(await page()).toMatchObject({ Count: 250, CanApprove: true });
  expect(await page(` and Manager eq '${managers[1].id}'`)).toMatchObject({ Count: 40, CanApprove: false });
  // The refusals are tried in the order of the process, and none of them may change the rows that
  // the later steps rely on.
  expect(await pay(await line())).toMatch('Approve the period before');
  expect(await approve(renata, waiting)).toMatch('no approver');
  expect(await approve(helena, notOpen)).toMatch('not open');
  expect(await approve(helena, blocked)).toMatch('blocked');
  expect(await approve(helena, waiting)).toBe('done');
  expect(await approve(helena, waiting)).toMatch('already');
  // The current period has no closure yet, so index 0 is the period before it and index 1 the
  // waiting one. Four of its six approvers had approved in the sample data, and Helena is the
  // fifth.
  expect((await helena.read('ClosurePeriodService'))[1]).toMatchObject({ Pending: 1, Approved: 5 });
  expect(await helena.read('ClosurePeriodLineProcessedService', `PeriodId eq ${waiting}`)).toEqual([
    { AlreadyProcessed: true },
  ]);

  // 75 is no valid number of minutes, and the next attempt lacks one person. Both must fail
  // without paying anybody, or the valid payment below would be refused as a second one.
  expect(await pay(await line(), '8:75')).toMatch('needs hours');
  expect(await pay(await line(), '8:30', 1)).toMatch('needs hours');
  // This line is approved and paid already, so the answer also shows that blocking is checked
  // before payment.
  expect(await pay(await line(blocked))).toMatch('blocked');
  expect(await pay(await line())).toBe('done');
  expect(await pay(await line())).toMatch('already');
  // Helena's team fills the limit of 12 people for a line, and each of them must have got the
  // hours.
  expect((await line()).Details.map(({ Paid }: Row) => Paid)).toEqual(Array(12).fill('8:30'));
});

it('a period is opened and blocked once, with the active approvers', async () => {
  const [admin, renata] = [await as('admin', 'admin'), await as('renata', 'director')];
  const open = (who: typeof admin) => who.write('POST', 'ClosurePeriodService', { PeriodId: current });
  // The array is evaluated from left to right, so the director is refused first, the first opening
  // succeeds and the second finds the closure.
  expect([await open(renata), await open(admin), await open(admin)]).toEqual([
    expect.stringMatching('Only administrators'),
    'done',
    expect.stringMatching('already'),
  ]);
  const [opened] = await admin.read('ClosurePeriodService');
  // Seven approvers are registered but one is inactive, which leaves six new lines, none of them
  // approved.
  expect(opened).toMatchObject({ ZVX_BusinessOnePeriod_ID: current, Pending: 6, Processed: false });
  const block = (who: typeof admin) =>
    who.write('PUT', `BlockClosurePeriodService(${opened.ZVX_ClosurePeriod_ID})`, {});
  expect([await block(renata), await block(admin), await block(admin)]).toEqual([
    expect.stringMatching('Only administrators'),
    'done',
    expect.stringMatching('is blocked'),
  ]);
});

it('the registers keep their rules, and a period of system 1 opens its month to managers', async () => {
  const { read, write } = await as('admin', 'admin');
  // Id 1 is the first manager, Helena. She is registered already and has unapproved lines, so she
  // can be neither added nor deleted. Id 7 is the inactive approver, who has no lines in the
  // sample data.
  expect(await write('POST', 'ApproversService', { EmpId: managers[0].id, TermApproval: '01:00' })).toMatch('already');
  expect(await write('DELETE', 'ApproversService(1)')).toMatch('still has');
  expect(await write('DELETE', 'ApproversService(7)')).toBe('done');

  const body = { SystemId: 1, Login: 'admin', IsPeriodOpenToManagers: true };
  expect(await write('POST', 'PeriodReportService', { ...body, BasePeriod: null })).toMatch('base period');
  const [{ Periods }] = await read('PeriodReportService', 'SystemId eq 1');
  // Twenty different dates prove that the two lists of months from which the periods are made join
  // without an overlap.
  expect(new Set(Periods.map(({ InitialDate }: Row) => InitialDate)).size).toBe(20);
  // Periods come with the highest id first, so index 1 is the month before the current one, which
  // is not open to managers yet.
  const change = (more = {}) => write('PUT', `PeriodReportService(${Periods[1].IdPeriod})`, { ...body, ...more });
  expect(await change({ Login: 'helena' })).toMatch('not yours');
  expect(await change()).toBe('done');
  // The change was made on the period of system 1, and the timesheet period based on the same
  // month must show it.
  expect((await read('FilterPeriodService'))[1]).toMatchObject({ periodId: notOpen, OpenedToManagers: true });
});

it.each([
  ['ThirdPartnerPaymentService', 'ThirdPartnerPaymentService', 'PeriodId'],
  ['ApportionmentService', 'ApportionmentPeriodService', 'Period'],
])('%s has rows for the current period once it is inserted', async (report, entity, field) => {
  const { read, write } = await as('renata', 'director');
  // Count covers all matches and not just the page: with Top at 5 it still has to exceed 200 after
  // the insertion.
  const count = async () => (await read(report, `PeriodId eq ${current} and Top eq 5 and Skip eq 1`))[0].Count;
  expect(await count()).toBe(0);
  expect(await write('POST', entity, { [field]: current })).toBe('done');
  expect(await write('POST', entity, { [field]: current })).toMatch('already');
  expect(await count()).toBeGreaterThan(200);
});

/**
 * A start three periods back lies inside the sample data, so a lower and an upper limit on this
 * day each keep some rows and drop others.
 */
const day = timesheetPeriods(new Date())[3].from;
const worker = managers[0].consultants[0].id;

it.each([
  [
    'BalanceReportService',
    `DocNum eq 30001|ActivatedTallyon eq 'Nao'|CustomerCardCode eq 'C000101'|Manager eq 'helena'|ConsultantStatus eq 2|EmpId eq ${worker}|Allocable eq '0'|Balance eq 2|Balance eq 3|StartingDateTallyon eq ${day}|EndingDateTallyon eq ${day}|StartingDatePeriod eq ${day}|EndingDatePeriod eq ${day}`,
  ],
  [
    'TimeTrackingService',
    `ProjectBusinessUnit eq 'UN01.001'|ActiveTallyon eq 'Nao'|Customer eq 'C000101'|ProjectStatus eq 'F'|ProjectType eq 'FIX'|Internal eq 'Não'|ProjectManager eq 'helena'|Consultant eq ${worker}|Allocable eq 'Não'|ConsultantBusinessUnit eq 'UN01.001'|ConsultantStatus eq 2|RecordInitialDate eq ${day}|RecordFinalDate eq ${day}|TimeTrackingInitialDate eq ${day}|TimeTrackingFinalDate eq ${day}`,
  ],
])('each filter of %s leaves some of its rows', async (entity, conditions) => {
  const { read } = await as('renata', 'director');
  // One row is enough, since only the total is compared. An empty condition gives the total
  // without a filter.
  const count = async (condition: string) => (await read(entity, `${condition}Top eq 1`))[0].Count;
  const all = await count('');
  for (const condition of conditions.split('|')) {
    const left = await count(`Filter_${condition} and `);
    // Both limits matter: a filter that is ignored leaves all rows, and one that compares wrongly
    // may leave none.
    expect(left > 0 && left < all, `${condition}: ${left} of ${all}`).toBe(true);
  }
});
