/*
 * Lists the visits to dashboards, finance, sales and the programme, where figures appear as charts
 * or tables. Many of these screens stay empty until a search, so small steps choose a period or an
 * option, search, and then open or page the result. Periods are counted back from today, so the
 * visits don't depend on a fixed year. What a visit shows is chosen to prove that data arrived: a
 * chart with several values or a second row.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../../src/app/core/addresses';
import { expect, phone, type Portal } from '../../helpers/portal';
import { settled } from '../../helpers/waiting';
import { choose, openRow, ROW, search, turnPage } from '../steps';
import type { Visit } from '../visit';

/** A chart that has been drawn and shows several values. Its description separates them by semicolons. */
const CHART = 'canvas[width][aria-label*=";"]';
/** The second row of a table. The first one doesn't prove that anything was found, as it may only hold totals. */
const ROWS = `${ROW}:nth-child(2)`;
const MANAGER = 'Helena Castañeda Ruiz';

/**
 * Chooses the year and the period of the day that was `monthsAgo` months ago. `months` is the length of a period, such as 3 for
 * quarters, and `side` the ending of the fields' ids.
 */
async function choosePeriod(portal: Portal, monthsAgo: number, { side = '', months = 1 } = {}): Promise<void> {
  // Without a day, the date is the first of the month, so a short month can't push it into the
  // next one. A negative month rolls back into the year before: in February, three months ago is
  // November of last year.
  const day = new Date(new Date().getFullYear(), new Date().getMonth() - monthsAgo);
  await choose(portal.page, `year${side}`, String(day.getFullYear()));
  // The period is chosen by position, so the list must have settled after the change of the year.
  await settled(portal);
  // Turns the month, counted from 0, into a position in the list. With quarters, November is
  // floor(10 / 3) = 3, the fourth entry. The list has to start with the first period of the year.
  await choose(portal.page, `period${side}`, Math.floor(day.getMonth() / months));
}

/**
 * Without `option`, `choose` falls back to its default and takes the first entry of the list.
 */
const searchFor = (id: string, option?: string) => async (page: Page, portal: Portal) => {
  await choose(page, id, option);
  await search(page, portal);
};

/**
 * Going back three months from any month lands in the quarter before: May leads to February, and
 * thus to position 0.
 */
async function searchLastQuarter(page: Page, portal: Portal): Promise<void> {
  await choosePeriod(portal, 3, { months: 3 });
  await search(page, portal);
}

async function searchAndTurn(page: Page, portal: Portal): Promise<void> {
  await search(page, portal);
  await turnPage(page, portal);
}

/**
 * The same name appears on more than one button. `panel` is the name of the locator's method to
 * call: the first button leads to the billing, the last one to the margin.
 */
const recordsOfManager = (panel: 'first' | 'last') => async (page: Page, portal: Portal) => {
  await searchLastQuarter(page, portal);
  await page.getByRole('button', { name: MANAGER })[panel]().click();
};

/**
 * Goes down two levels: it unfolds the second process of the chosen environment, then the first
 * query in it. The second click waits by itself until a query is there.
 */
async function openQuery(page: Page, portal: Portal): Promise<void> {
  await searchFor('environment', 'Aurora Foods – Production')(page, portal);
  await page.locator('process-card > section .arrow').nth(1).click();
  await page.locator('query-card .arrow').first().click();
}

/**
 * Visits without `who` get the first role of the menu's entry with the same route. `userOf`
 * compares the whole text, so the parameters of a route must be written in the menu's order, or
 * the visit is made as "customer".
 */
const dashboards: Visit[] = [
  { name: 'dashboards sales', route: ADDRESS.salesDashboard, shows: 'tes-donut circle' },
  { name: 'dashboards costs', route: ADDRESS.costDashboard, shows: `month-chart ${CHART}` },
  { name: 'dashboards income statement', route: ADDRESS.incomeStatement, fill: search, shows: ROWS },
  {
    name: 'dashboards postings of an account',
    route: ADDRESS.secondIncomeStatement,
    async fill(page, portal) {
      await search(page, portal);
      // A phone shows only the top rows, and no button for their details.
      if (page.viewportSize()!.width === phone.viewport.width) return;
      // Opens a path from the top down. Once the group at position 0 is open, its first child is
      // at position 1, and that one's first child at position 2. After three levels, a row that
      // isn't a group can offer its details.
      for (let level = 0; level < 3; level++) {
        const group = page.locator('dre-tree .name').nth(level);
        await group.click();
        // Until the group is drawn open, the next element in the list is its neighbour instead of its first child.
        await expect(group).toHaveAttribute('aria-expanded', 'true');
      }
      await page.locator('dre-tree tr:not(.group) .details button').first().click();
    },
    shows: ':is(line-details, tes-table-cards) tbody tr',
  },
  {
    name: 'dashboards support',
    route: ADDRESS.supportDashboard,
    async fill(page, portal) {
      await choosePeriod(portal, 0);
      await searchFor('select-contract')(page, portal);
    },
    shows: `month-chart ${CHART}`,
  },
  {
    name: 'dashboards consultants',
    route: ADDRESS.consultantIndicators,
    async fill(page, portal) {
      // Covers six whole months that are over: in July, January to June.
      await choosePeriod(portal, 6, { side: '-from' });
      await choosePeriod(portal, 1, { side: '-to' });
      await searchFor('manager', MANAGER)(page, portal);
    },
    shows: `month-chart ${CHART}`,
  },
  { name: 'dashboards managers', route: ADDRESS.managerIndicators, fill: searchLastQuarter, shows: CHART },
  {
    name: 'dashboards billing of a manager',
    route: ADDRESS.managerIndicators,
    fill: recordsOfManager('first'),
    shows: `[role="dialog"] ${ROW}`,
  },
  {
    name: 'dashboards margin of a manager',
    route: ADDRESS.managerIndicators,
    fill: recordsOfManager('last'),
    shows: `[role="dialog"] ${ROW}`,
  },
  {
    name: 'dashboards capacity',
    route: `${ADDRESS.capacityDemand}?ZV_Analysis=30&ZV_Projection=15`,
    async fill(page, portal) {
      // The positions count from 0, so this adds the second, third and fourth module. `choose`
      // closes a multiple list after each choice, so every round opens it again.
      for (const place of [1, 2, 3]) await choose(page, 'select-module', place);
      await search(page, portal);
    },
    shows: CHART,
  },
  { name: 'dashboards web store', route: ADDRESS.webStoreMonitor, fill: openQuery, shows: 'query-card .fa-search' },
  {
    name: 'dashboards output of a query',
    route: ADDRESS.webStoreMonitor,
    async fill(page, portal) {
      await openQuery(page, portal);
      await page.locator('query-card .fa-search').click();
      await openRow(page, portal);
    },
    shows: '[role="dialog"] code',
  },
  { name: 'dashboards tax monitor', route: ADDRESS.taxMonitor, shows: 'main .fa-exclamation-triangle' },
  { name: 'dashboards connections', route: ADDRESS.connectionHistory, shows: '.pin' },
];

const finance: Visit[] = [
  { name: 'finance receivables', route: ADDRESS.accountsReceivable, fill: searchAndTurn, shows: ROWS },
  { name: 'finance invoices', route: ADDRESS.invoices, fill: search, shows: ROWS },
  {
    name: 'finance one invoice',
    route: ADDRESS.invoices,
    async fill(page, portal) {
      await search(page, portal);
      await openRow(page, portal);
    },
    shows: 'list-detail',
  },
  {
    name: 'finance daily reimbursements',
    route: ADDRESS.dailyReimbursements,
    who: 'manager',
    async fill(page, portal) {
      await choosePeriod(portal, 0);
      await search(page, portal);
    },
    shows: ROWS,
  },
  { name: 'finance budget import', route: ADDRESS.budgetImport, shows: 'tes-file-upload' },
];

/**
 * Most of these lists fill themselves, so paging starts at once. The customers appear only after a
 * search, hence `searchAndTurn`.
 */
const sales: Visit[] = [
  { name: 'sales orders', route: ADDRESS.salesOrders, fill: turnPage, shows: ROWS },
  { name: 'sales one order', route: ADDRESS.salesOrders, fill: openRow, shows: 'list-detail' },
  { name: 'sales pending billing', route: ADDRESS.pendingBilling, fill: turnPage, shows: ROWS },
  { name: 'sales quotations', route: ADDRESS.quotations, fill: turnPage, shows: ROWS },
  { name: 'sales customers', route: ADDRESS.customers, fill: searchAndTurn, shows: ROWS },
  { name: 'sales goals', route: ADDRESS.salesGoals, shows: ROWS },
  { name: 'sales goal import', route: ADDRESS.goalImport, shows: 'tes-file-upload' },
];

const programme: Visit[] = [
  { name: 'programme joining', route: ADDRESS.programmeJoining, shows: 'a[href*="regulation"]' },
  { name: 'programme points of a customer', route: ADDRESS.customerPoints, fill: searchFor('customer'), shows: ROWS },
  {
    name: 'programme points of a representative',
    route: ADDRESS.representativePoints,
    fill: searchFor('salesRep'),
    shows: ROWS,
  },
];

export const figures: Visit[] = [...dashboards, ...finance, ...sales, ...programme];
