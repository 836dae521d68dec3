/*
 * Lists the visits to reports about tickets, contracts, hours and people. Each visit is composed
 * of small steps: `option`, `days`, `press` and `period` return functions that `inTurn` runs one
 * after the other, waiting for the portal after each. `report` adds the usual user and selector,
 * and `withViews` derives further visits that go deeper from the same start. The order of the
 * steps matters, because filters have to be set before `search`, and rows can only be opened or
 * paged after it.
 */
import { ADDRESS } from '../../../src/app/core/addresses';
import { MONTHS, periodsSoFar, QUARTERS } from '../../../stand-in/firm';
import { choose, enterDays, openRow, ROW, search, turnPage } from '../steps';
import type { Visit } from '../visit';
import { settled } from '../../helpers/waiting';

type Step = NonNullable<Visit['fill']>;

/**
 * Waits after every step, so steps such as `press` needn't wait themselves. With no steps, it does
 * nothing, which suits reports that load without a search.
 */
const inTurn =
  (...steps: Step[]): Step =>
  async (page, portal) => {
    for (const step of steps) {
      await step(page, portal);
      await settled(portal);
    }
  };

/**
 * Leaves the choice until the test runs. Without `which`, the first entry is taken.
 */
const option =
  (id: string, which?: number | string): Step =>
  (page) =>
    choose(page, id, which);

const days =
  (back: number, pair?: number): Step =>
  (page, portal) =>
    enterDays(page, portal, back, pair);

const press =
  (selector: string): Step =>
  (page) =>
    page.locator(selector).first().click();

/**
 * Chooses a month or quarter that is `back` periods before the current one. `ending` is for screens with two pairs of fields:
 * with "-from" they are `year-from` and `period-from`.
 */
const period = (calendar: number, back: number, ending = ''): Step => {
  // The last period of the list is the current one, so `back` 0 reads position -1 and `back` 2
  // reads position -3. This is worked out when the visits are loaded, not when the test runs, and
  // a list that is too short would fail right there.
  const { year, id } = periodsSoFar(calendar, new Date()).at(-1 - back)!;
  return inTurn(option(`year${ending}`, String(year)), async (page) => {
    await page.locator(`select#period${ending}`).selectOption(String(id));
  });
};

/**
 * A part of the name is enough, because `choose` looks for options that contain the text.
 */
const HELENA = 'Helena';
const PLUS = 'tes-title-icon button:has(.fa-plus)';
const DETAIL = 'list-detail dd';
const FORM = 'record-form form-fields';
const DIALOG = '.modal.show';

/**
 * Covers two months, both before the current one: in May, March and April.
 */
const rangeOfManager = [period(MONTHS, 2, '-from'), period(MONTHS, 1, '-to'), option('manager', HELENA), search];
/** Turns a page of the time clock's details. Without them there are only sums, and a phone doesn't offer them. */
const turnUnfolded: Step = async (page, portal) => {
  const details = page.locator('#showDetailsCheck');
  // `count` doesn't wait, so this relies on `inTurn` having waited after the search. If the box is
  // absent, the visit ends with the sums.
  if (!(await details.count())) return;
  await details.click();
  await turnPage(page, portal);
};

/** Searches for the third period in the list. It is the latest one whose hours can be approved and are accounted for. */
const settledHours = [option('select-period', 2), search];

/**
 * `more` is spread last, so it can replace any default, such as the user or the selector.
 */
const report = (name: string, route: string, steps: Step[] = [], more: Partial<Visit> = {}): Visit => ({
  name,
  route,
  who: 'helena',
  fill: inTurn(...steps),
  shows: ROW,
  ...more,
});

/** Returns a visit and further ones that continue it. Each view is reached by one more step from the view before. */
function withViews(first: Visit, ...views: [name: string, step: Step, shows: string][]): Visit[] {
  // Every view is a test of its own and starts from the beginning, so it repeats the steps of the
  // views before it. For "contracts outsourcing", the view "detail" opens a row, and "rates" opens
  // the row and then presses the link in it.
  const further = views.map(([name, , shows], place) => ({
    ...first,
    name: `${first.name} ${name}`,
    fill: inTurn(first.fill!, ...views.slice(0, place + 1).map(([, step]) => step)),
    shows,
  }));
  return [first, ...further];
}

const askForMetric: Step = async (page) => {
  await page.locator('#ticket-filter').fill('8000000');
  await page.locator('#entry-filter').fill('12,5');
  // Enter sends the values, so this screen needs no `search`. The visit then looks for a digit in
  // the status, since a text without a number wouldn't prove a result.
  await page.locator('#entry-filter').press('Enter');
};

/** Opens a month in which hours were used. Other months have nothing to show. */
const openConsumed: Step = (page) =>
  page
    .locator(ROW)
    .filter({ has: page.getByText(/^\s*\d\d\/\d{4}\s*$/), hasNot: page.getByText(/^\s*0[.,]000\s*$/) })
    .first()
    .press('Enter');

/**
 * Where a screen has several ranges of dates, the second argument of `days` picks one, counted
 * from 0: `days(14, 1)` fills the second range with the last 14 days.
 */
const tickets = [
  report('tickets aging', ADDRESS.aging, [option('select-contract'), days(60), search], { who: 'carla' }),
  report('tickets ratings', ADDRESS.ratings, [], { who: 'carla' }),
  report('tickets status', ADDRESS.ticketsStatus, [days(14, 1), search]),
  report('tickets QAT', ADDRESS.qat, [days(30), option('manager', HELENA), search]),
  report('tickets metric', ADDRESS.metricCalculator, [askForMetric], {
    shows: '[role="status"] p:text-matches("[0-9]")',
  }),
  report('tickets Brisvale ratings', ADDRESS.brisvaleRatings),
  report('tickets Brisvale KPIs', ADDRESS.brisvaleKpis),
  report('tickets consolidated', ADDRESS.consolidatedTickets, [days(90), search], {
    who: 'carla',
    shows: 'article canvas',
  }),
];

/**
 * Several reports are followed by their details through `withViews`. The closure appears twice:
 * last month's is opened to read its statement, while the adjustment starts from the current month
 * and opens a dialog.
 */
const contracts = [
  report('contracts consumption', ADDRESS.hoursConsumption, [period(MONTHS, 1), option('select-contract'), search], {
    who: 'carla',
    shows: 'tes-table tbody tr',
  }),
  ...withViews(
    report('contracts bank', ADDRESS.contractBankHours, [option('select-contract'), search], { who: 'carla' }),
    ['entry', openConsumed, `list-detail ${ROW}`],
  ),
  ...withViews(report('contracts closure', ADDRESS.monthlyClosure, [period(MONTHS, 1), search]), [
    'statement',
    openRow,
    DETAIL,
  ]),
  ...withViews(report('contracts supplements', ADDRESS.contractSupplements, [turnPage]), ['detail', openRow, DETAIL]),
  ...withViews(
    report('contracts outsourcing', ADDRESS.outsourcingContracts),
    ['detail', openRow, DETAIL],
    ['rates', press('list-detail .btn-link'), `${DIALOG} ${ROW}`],
  ),
  ...withViews(report('contracts meetings', ADDRESS.managerMeetings, [period(QUARTERS, 1), search]), [
    'detail',
    openRow,
    DETAIL,
  ]),
  ...withViews(report('contracts team meetings', ADDRESS.teamMeetings, [option('select-dm', HELENA), search]), [
    'detail',
    openRow,
    DETAIL,
  ]),
  report(
    'contracts closure adjustment',
    ADDRESS.monthlyClosure,
    [
      period(MONTHS, 0),
      search,
      (page) => page.locator(ROW).filter({ hasText: 'Aurora' }).first().press('Enter'),
      press('.insert'),
    ],
    { shows: `${DIALOG} form-fields` },
  ),
];

/**
 * These replace the default user when passed to `report` as `more`. Where a visit needs its own
 * selector too, they are spread into a larger object.
 */
const admin: Partial<Visit> = { who: 'admin' };
const director: Partial<Visit> = { who: 'renata' };

/**
 * The ends of these names matter beyond this list: unsent.e2e.ts picks its forms by endings such
 * as "form", "new" and "to enter".
 */
const hours = [
  ...withViews(report('hours closure', ADDRESS.hoursClosure, [], admin), [
    'approvers',
    openRow,
    `back-header ~ tes-table tbody tr`,
  ]),
  report('hours closure new', ADDRESS.hoursClosure, [press('.table-toolbar .btn-primary')], { ...admin, shows: FORM }),
  report('hours appointments', ADDRESS.appointmentDetails, [...settledHours, turnPage]),
  report('hours payment', ADDRESS.paymentClosure, [option('selected-period', 4), search]),
  // This period still waits for Helena's approval. Once she has approved it, the portal goes on to the payment.
  report(
    'hours payment to enter',
    ADDRESS.appointmentDetails,
    [...settledHours, press('list-result .btn-success'), press(`${DIALOG} .btn-success`)],
    { shows: '#hours_0' },
  ),
  report('hours balance', ADDRESS.projectBalance, [search, turnPage]),
  report('hours tracking', ADDRESS.timeTracking, [search, turnPage]),
  report('hours third partners', ADDRESS.thirdPartnerPayment, [...settledHours, turnPage], director),
  ...withViews(report('hours apportionment', ADDRESS.apportionment, [...settledHours, turnPage], director), [
    'new',
    press(PLUS),
    FORM,
  ]),
  ...withViews(report('hours approvers', ADDRESS.approvers, [], admin), ['form', openRow, FORM]),
  ...withViews(report('hours periods', ADDRESS.periodsSystem1, [], admin), ['form', openRow, FORM]),
  report('hours periods of system 2', ADDRESS.periodsSystem2, [], admin),
];

/**
 * The bank is visited in three depths. Its "form" opens a row twice: first an employee's account,
 * then an entry of that account.
 */
const people = [
  ...withViews(
    report('people bank', ADDRESS.employeeBankHours, [option('period', 1), search], director),
    ['account', openRow, 'back-header ~ tes-table tbody tr'],
    ['form', openRow, 'record-form input'],
  ),
  report('people benefits', ADDRESS.benefits, [search, turnPage]),
  report('people certifications', ADDRESS.certifications),
  report('people employees', ADDRESS.employees, [search, turnPage], director),
  report('people resumes', ADDRESS.resumes, [search]),
  report('people time clock', ADDRESS.timeClock, [days(14), search, turnUnfolded]),
  report('people adjustments', ADDRESS.timesheetAdjustments, [search, turnPage], director),
  report('people notes audit', ADDRESS.notesAudit, rangeOfManager),
  report('people cost and billing', ADDRESS.costBilled, rangeOfManager),
];

export const reports: Visit[] = [...tickets, ...contracts, ...hours, ...people];
