/*
 * Drives the gallery's tables and lists through sorting, paging, searching, filtering, ticking,
 * opening rows and downloading, at desk, tablet and phone sizes. `state` picks one example by the
 * exact name of its region, and `column` reads the cells of one column from the page on show.
 * `column` doesn't wait for anything, so a test should first await some sign that the table has
 * changed. The expected numbers follow from the gallery's fixed rows, and a downloaded sheet is
 * compared with them as records.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, phone, test } from '../helpers/portal';
import { button, download } from '../helpers/steps';

test.use({ gallery: true });

const state = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
/** The texts of a column from top to bottom. `place` is the column's position, counted from 1. */
const column = (list: Locator, place: number) =>
  list.locator(`tbody [role="row"] > :nth-child(${place})`).allInnerTexts();

test('sorts, pages, searches and opens rows', async ({ portal, page }) => {
  await portal.open('/gallery/table');
  const list = state(page, 'Rows that open');
  await expect(list.getByText('1 to 10 of 250')).toBeVisible();

  await list.getByRole('button', { name: '25', exact: true }).click();
  // 250 rows at 10 a page make 25 pages, the last of which begins at row 241.
  await expect(list.getByText('241 to 250 of 250')).toBeVisible();
  await list.getByRole('button', { name: 'Ticket' }).click();
  await expect(list.getByRole('columnheader', { name: 'Ticket' })).toHaveAttribute('aria-sort', 'descending');
  // The new order is waited for above, because `column` reads whatever is there. The highest
  // number comes first although page 25 was open, so the whole list is sorted and not just the
  // page.
  expect((await column(list, 1)).slice(0, 2)).toEqual(['70249', '70248']);
  // The whole heading sorts, not only its words.
  await list.getByRole('columnheader', { name: 'Ticket' }).click({ position: { x: 2, y: 10 } });
  // The lowest number on top shows that this click turned the order round.
  expect((await column(list, 1))[0]).toBe('70000');

  await list.getByRole('button', { name: 'Opened on' }).click();
  await list.getByRole('button', { name: 'Opened on' }).click();
  const days = (await column(list, 5)).map((day) => day.trim());
  expect(days).toEqual([...days].sort());
  // Empty texts would come first in a plain sort too, so the comparison above would accept them.
  // This line demands that rows without a date don't lead the list.
  expect(days[0]).not.toBe('');

  await list.getByLabel('Show').selectOption('50');
  await expect(list.getByText('1 to 50 of 250')).toBeVisible();
  // A search text may hold alternatives, as "campo|delta" does further down. A lone bracket is no
  // valid pattern, and has to end in an empty result and not in an error.
  await list.getByRole('searchbox').fill('(');
  await expect(list.getByText('No data found on this page.')).toBeVisible();
  await list.getByRole('searchbox').fill('delta');
  const found = await column(list, 4);
  // The set reduces up to 50 cells to their different names, so a single wrong row would show.
  expect(new Set(found.map((text) => text.trim()))).toEqual(new Set(['Delta Logistics']));

  // Row 0 is the heading, so this is the second row of data. The focus starts on the first, and
  // one ArrowDown leads here.
  const second = list.getByRole('row').nth(2);
  const number = (await second.getByRole('cell').first().innerText()).trim();
  await list.getByRole('row').nth(1).focus();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(list.getByText(`Opened: ${number}`)).toBeVisible();

  await list.getByRole('button', { name: 'Columns' }).click();
  await list.getByLabel('Consultant').check();
  await expect(list.getByRole('columnheader', { name: 'Consultant' })).toBeVisible();
});

test('another page or order begins at its first row, and the arrow follows the caption', async ({ portal, page }) => {
  await page.setViewportSize({ width: 1280, height: 500 });
  await portal.open('/gallery/table');
  const list = state(page, 'Rows that open');
  await list.getByLabel('Show').selectOption('50');
  const first = list.locator('tbody tr').first();
  // Next changes the page and Hours the order. Each round first scrolls down until the first row
  // is out of view, as otherwise there would be nothing to prove.
  for (const pressed of ['Next', 'Hours']) {
    await list.getByRole('button', { name: 'Next' }).scrollIntoViewIfNeeded();
    await expect(first).not.toBeInViewport();
    await list.getByRole('button', { name: pressed }).click();
    await expect(first).toBeInViewport();
  }

  const long = state(page, 'Long texts, help and markup').getByRole('button', { name: 'Number of the order' });
  const [last, arrow] = await long.evaluate((heading) => {
    // The narrow heading forces its caption to break into lines.
    heading.style.maxWidth = '8rem';
    const words = document.createRange();
    words.selectNodeContents([...heading.childNodes].find(({ textContent }) => textContent!.trim())!);
    // A range has a rectangle for each line of text, so the last one ends where the caption ends.
    // `toJSON` turns the boxes into plain objects that can be handed from the page to the test.
    return [[...words.getClientRects()].at(-1)!, heading.querySelector('i')!.getBoundingClientRect()].map((box) =>
      box.toJSON(),
    );
  });
  expect(Math.abs(arrow.left - last.right)).toBeLessThan(8);
  expect(Math.abs(arrow.bottom - last.bottom)).toBeLessThan(8);
});

test('the rows of a long page get their cells without being scrolled to', async ({ portal, page }) => {
  await portal.open('/gallery/speed');
  await button(page, '1,000 rows').click();
  // Rows marked as busy don't count, so all thousand must be finished while the page stays where
  // it is.
  await expect(page.locator('tbody tr:not([aria-busy])')).toHaveCount(1000);
  await expect(page.locator('tbody tr:last-child td:nth-child(4)')).toHaveText('2997');
});

test('ticks stay with their rows', async ({ portal, page }) => {
  await portal.open('/gallery/table');
  const list = state(page, 'Tick boxes and totals');
  const all = list.getByRole('columnheader').getByRole('checkbox');
  const last = list.getByRole('row', { name: '70004' }).getByRole('checkbox');
  await last.check();
  await list.getByRole('button', { name: 'Ticket' }).click();
  // 70004 was the last row and is the first after sorting. A tick remembered by position would now
  // sit on another ticket.
  await expect(list.getByRole('row').nth(1).getByRole('checkbox')).toBeChecked();
  await all.check();
  await expect(list.getByText('Ticked: 5')).toBeVisible();
  await last.uncheck();
  // Four of five ticks are not all, so the box in the heading has to clear itself.
  await expect(all).not.toBeChecked();
  await expect(list.getByText('Ticked: 4')).toBeVisible();
  // The total stays at the bottom, whatever the order.
  await expect(list.getByRole('row').last()).toHaveText(/Total\s*65/);
});

test('facets, order and pages go together, also in the file', async ({ portal, page }) => {
  await portal.open('/gallery/quick-filter');
  const list = state(page, 'In a table');
  await list.getByLabel('Campo Verde (62)').check();
  await list.getByLabel('Ana Prado').check();
  await expect(list.getByText('Filtered 21 of 250')).toBeVisible();
  await list.getByRole('button', { name: 'Cost' }).click();
  await list.getByRole('button', { name: '2', exact: true }).click();
  // One of the two is the heading. Page 1 takes 20 of the 21 hits, which leaves one for page 2.
  await expect(list.getByRole('row')).toHaveCount(2);
  expect((await column(list, 4))[0].trim()).toBe('Campo Verde');

  const file = await download(page, button(list, 'Download'));
  expect(file.name).toBe('export_data.xlsx');
  const rows = file.records();
  // The sheet holds all 21 hits and not just the row on page 2.
  expect([rows.length, rows[0].Consultant, rows[0].Cost]).toEqual([21, 'Ana Prado', 'R$9,779.40']);

  await list.getByRole('button', { name: 'Close Campo Verde' }).click();
  // Without the customer, the 84 rows of Ana Prado are left: the other facet keeps its tick.
  await expect(list.getByText('Filtered 84 of 250')).toBeVisible();
  await list.getByRole('button', { name: 'Quick Filter' }).click();
  await page.reload();
  // `toBeHidden` would also pass while the page is still empty, so the rows are waited for first.
  await expect(list.getByRole('row').first()).toBeVisible();
  await expect(list.getByRole('group', { name: 'Customer' })).toBeHidden();
});

for (const width of [820, 390]) {
  test(`a quick filter that was closed comes back, at ${width} px`, async ({ portal, page }) => {
    await page.setViewportSize({ width, height: 800 });
    await portal.open('/gallery/list');
    const list = state(page, 'Search text and page size outlast a search; a sheet of other rows');
    // More than one button can bear this name. The class narrows it down to the one that belongs
    // to the panel, while the click in the wide layout further down goes to the one that brings
    // the panel back.
    const panel = list.getByRole('button', { name: 'Quick Filter', exact: true }).and(list.locator('.toggle'));
    const total = list.getByText('of 45');
    await panel.click();
    await list.getByLabel('Campo Verde').check();
    await expect(total).toHaveText(/^Filtered/);
    await list.getByRole('button', { name: 'Close', exact: true }).click();
    await expect(panel).toBeHidden();
    // Closing the panel also undoes its ticks, so all 45 rows are back and the word "Filtered" is
    // gone.
    await expect(total).toHaveText('1 to 10 of 45');
    if (width > 576) {
      await list.getByRole('button', { name: 'Quick Filter' }).click();
      await expect(panel).toBeVisible();
      await list.getByRole('button', { name: 'Close', exact: true }).click();
      await expect(panel).toBeHidden();
    }
    // A new search brings the panel back at either width, even after it was closed twice.
    await list.getByRole('button', { name: 'Search', exact: true }).click();
    await expect(panel).toBeVisible();
  });
}

test('a range filters only once it is applied, and rows need to fit only one of the choices', async ({
  portal,
  page,
}) => {
  await portal.open('/gallery/quick-filter');
  const panel = state(page, 'By itself, any of the choices');
  await panel.getByLabel('Cost Min').fill('9.000');
  await panel.getByLabel('Cost Max').fill('1,5');
  // Both limits are typed in, but the number of rows must not move before Search is pressed.
  await expect(panel.getByText('Rows left: 250')).toBeVisible();
  await panel.getByRole('button', { name: 'Search' }).click();
  await expect(panel.getByText('Cost from 9.000')).toBeVisible();
  // The upper limit is dropped on applying, so the count below belongs to the lower one alone.
  await expect(panel.getByLabel('Cost Max')).toHaveValue('');
  const expensive = Number((await panel.getByText('Rows left').innerText()).replace(/\D/g, ''));
  await panel.getByLabel('Closed (63)').check();
  await expect
    .poll(async () => Number((await panel.getByText('Rows left').innerText()).replace(/\D/g, '')))
    .toBeGreaterThan(63);
  // If a row had to meet both choices, at most the 63 closed ones would be left. More than 63
  // therefore means that either is enough. That holds only if the range alone gives fewer than 63,
  // as the poll could otherwise be content with the old number.
  expect(expensive).toBeLessThan(63);
});

test('the values of a facet add up and stay on offer, while facets narrow each other', async ({ portal, page }) => {
  await portal.open('/gallery/quick-filter');
  const list = state(page, 'All values stay on offer');
  await list.getByLabel('Campo Verde (62)').check();
  await list.getByLabel('Aurora Foods (63)').check();
  // Two customers add up, 62 and 63 making 125. The consultant comes from another facet and cuts
  // these down to 42, although the label still offers all 84 rows.
  await expect(list.getByText('Filtered 125 of 250')).toBeVisible();
  await list.getByLabel('Ana Prado (84)').check();
  await expect(list.getByText('Filtered 42 of 250')).toBeVisible();
});

test('names that come after the rows show in cells, facets, search and file', async ({ portal, page }) => {
  await portal.open('/gallery/table');
  const list = state(page, 'Types, names that come late, buttons and fields');
  // Typed before the names arrive, to show below that loading them doesn't replace the field and
  // lose its text.
  await list.getByLabel('Note').first().fill('typed');
  await list.getByRole('button', { name: 'Load names' }).click();
  await expect(list.getByRole('row').nth(2)).toHaveText(/Licences\s*11\/30\/2025 18:40\s*-\$123,456,789.78\s*USD\s*No/);
  await expect(list.getByLabel('Services (2)')).toBeVisible();
  await expect(list.getByLabel('Note').first()).toHaveValue('typed');

  const remind = list.getByRole('button', { name: 'Remind', exact: true });
  // `force` clicks without waiting for the button to be usable. Nothing may follow "Reminded:"
  // afterwards.
  await remind.first().click({ force: true });
  await expect(list.getByText('Reminded:')).toHaveText('Reminded:');
  await list.getByRole('searchbox').fill('licen');
  // The search finds a name that was loaded after the rows, and leaves one of them.
  await expect(remind).toHaveCount(1);
  await remind.click();
  await expect(list.getByText('Reminded: USD')).toBeVisible();

  const rows = (await download(page, button(list, 'Download'))).records();
  // The loaded name goes into the sheet as well, and the amount arrives as a number and not as
  // text.
  expect(rows[0]).toMatchObject({ Unit: 'Services', Issued: '03/09/2026 07:05', Amount: 12.5, Paid: 'Yes' });
});

test('amounts and dates fit their columns, and the search sees what a reader sees', async ({ portal, page }) => {
  await portal.open('/gallery/table');
  // The cells are measured below without waiting, so a late amount has to be there first.
  await expect(page.getByText('-$123,456,789.78')).toBeVisible();
  const cut = await page
    .locator('td.figure-cell')
    .evaluateAll((cells) =>
      cells.filter((cell) => cell.scrollWidth > cell.clientWidth).map((cell) => cell.textContent),
    );
  expect(cut).toEqual([]);

  const list = state(page, 'Long texts, help and markup');
  // The number is that of the rows found. "<core" is text that a reader can see, in spite of its
  // bracket, while "green-icon" is not.
  for (const [text, found] of [
    ['<core', 1],
    ['green-icon', 0],
    ['is mended', 1],
  ] as const) {
    await list.getByRole('searchbox').fill(text);
    await expect(list.locator('tbody tr')).toHaveCount(found);
  }
  // A link in the markup that would sign in whoever opens it is no link.
  await expect(list.getByText('See it')).toBeVisible();
  await expect(list.getByRole('link')).toHaveCount(0);
});

test('back from a row, the table is as it was left', async ({ portal, page }) => {
  await portal.open('/gallery/table');
  const list = state(page, 'A detail, and the way back');
  // The bar stands for "or": rows of either customer are found, 125 in all.
  await list.getByRole('searchbox').fill('campo|delta');
  await list.getByRole('button', { name: '2', exact: true }).click();
  await expect(list.getByText('21 to 40 of 125')).toBeVisible();
  // In this table, rows without hours can't be opened.
  await list.getByRole('row', { name: '70045' }).click();
  const row = list.getByRole('row', { name: '70074' });
  await row.hover();
  // This is the distance from the top of the window to the row, not how tall the row is.
  const height = async () => (await row.boundingBox())!.y;
  const left = await height();
  await row.click();
  await expect(list.getByRole('heading', { name: '70074 of Campo Verde' })).toBeVisible();
  await expect(list.getByText('Carla Nunes')).toBeVisible();
  await list.getByRole('button', { name: 'Back' }).click();
  await expect(row).toBeFocused();
  // Scrolling back may take a moment, so the place is polled. Up to 3 pixels of difference are
  // allowed.
  await expect.poll(async () => Math.abs((await height()) - left)).toBeLessThan(3);
  await expect(list.getByRole('searchbox')).toHaveValue('campo|delta');
});

test('frozen columns stay while the others scroll', async ({ portal, page }) => {
  await portal.open('/gallery/table');
  const list = state(page, 'Frozen columns, cards of their own');
  const cells = list.getByRole('row', { name: '70001' }).getByRole('cell');
  await cells.first().scrollIntoViewIfNeeded();
  const left = (await cells.nth(1).boundingBox())!.x;
  // The mark stands for columns still hidden on the right. It has to go once the box is scrolled
  // to its end.
  await expect(list.locator('.more-after')).toBeVisible();
  await list.locator('.table-container').evaluate((box) => (box.scrollLeft = box.scrollWidth));
  await expect(list.locator('.more-after')).toHaveCount(0);
  // With 0 digits, the two places may differ by less than half a pixel.
  expect((await cells.nth(1).boundingBox())!.x).toBeCloseTo(left, 0);
  await expect(list.getByRole('button')).toHaveText(['Ticket', 'Customer']);
});

test('a list can be paged and sorted by the backend, and open its rows in a view of its own', async ({
  portal,
  page,
}) => {
  await portal.open('/gallery/list');
  const list = state(page, 'Pages and order from the backend, a view of its own');
  await list.getByRole('button', { name: 'Cost' }).click();
  await expect(list.getByRole('columnheader', { name: 'Cost' })).toHaveAttribute('aria-sort', 'descending');
  expect((await column(list, 1))[0]).toBe('70025');
  await list.getByRole('button', { name: '5', exact: true }).click();
  const row = list.getByRole('row', { name: '70000' });
  await row.click();
  await expect(list.getByRole('heading', { name: 'Ticket 70000' })).toBeFocused();
  await list.getByRole('button', { name: 'Back' }).click();
  await expect(row).toBeFocused();
  // 45 rows at 10 a page put the last five on page 5. Coming back must lead to that page and to
  // the row that was opened.
  await expect(list.getByText('41 to 45 of 45')).toBeVisible();
});

test('a list can keep its search text and page size for the next search, and export other rows', async ({
  portal,
  page,
}) => {
  await portal.open('/gallery/list');
  const list = state(page, 'Search text and page size outlast a search; a sheet of other rows');
  await list.getByLabel('Show').selectOption('20');
  await list.getByRole('searchbox').fill('delta');
  await list.getByRole('button', { name: 'Columns' }).click();
  await list.getByLabel('Effort').check();
  // The single choice "Effort" brings two headings, Hours and Cost.
  await expect(list.getByRole('columnheader')).toHaveText(['Ticket', 'Customer', 'Hours', 'Cost']);
  await list.getByRole('button', { name: 'Search', exact: true }).click();
  // A new search resets the chosen columns but keeps the search text, as the next line shows.
  await expect(list.getByRole('columnheader')).toHaveText(['Ticket', 'Customer']);
  await expect(list.getByRole('searchbox')).toHaveValue('delta');
  await expect(list.locator('tbody tr')).toHaveCount(5);

  const rows = (await download(page, button(list, 'Download'))).records();
  // The sheet has four rows against five in the table, and other columns: it is built from rows of
  // its own.
  expect([rows.length, rows[0]]).toEqual([4, { Customer: 'Aurora Foods' }]);
});

test("a screen's own table reports its new page when the list gets shorter, and stays on it", async ({
  portal,
  page,
}) => {
  await portal.open('/gallery/own-table');
  await page.getByRole('button', { name: '4', exact: true }).click();
  await page.getByRole('button', { name: 'Fewer rows' }).click();
  // Page 4 no longer exists in the shorter list, so the table moves to page 2 and tells its
  // screen.
  await expect(page.getByText('Announced: page 2')).toBeVisible();
  await page.getByRole('button', { name: 'All rows' }).click();
  // With all rows back, the table stays on page 2, rows 11 to 20, and doesn't jump to page 4
  // again.
  await expect(page.getByText('11 to 20 of 60')).toBeVisible();
});

test.describe('on a tablet', () => {
  // The viewport has to come after the spread, or the phone's own size would win.
  test.use({ ...phone, viewport: { width: 1024, height: 768 } });

  test("a cell's help opens by tap and from its row, and is no tab stop", async ({ portal, page }) => {
    await portal.open('/gallery/table');
    const list = state(page, 'Long texts, help and markup');
    await list.getByText('4500017290').tap();
    await expect(page.getByRole('tooltip')).toContainText('One order.');
    // Tapping the cell with help must not open the row as well. The empty output proves that, and
    // the next tap fills it.
    await expect(page.locator('output')).toHaveText('');
    await list.getByText('Short').tap();
    await expect(page.locator('output')).toHaveText('SD');

    // The tap left the focus in the table, so the arrow keys go one row up and then open the help
    // in it.
    await page.keyboard.press('ArrowUp');
    await page.keyboard.press('ArrowRight');
    await expect(page.getByRole('tooltip', { name: 'Six orders in one.' })).toBeVisible();
    // A single row can be reached by Tab. The help inside the cells must not add further stops,
    // since the arrow keys lead to it.
    await expect(list.locator('tbody [tabindex="0"]')).toHaveCount(1);
  });
});

for (const name of ['table', 'quick-filter', 'figures']) {
  test(`the page "${name}" is open to all`, async ({ portal, page }) => {
    await portal.open(`/gallery/${name}`);
    // Waiting for a row makes sure that the filled page is tested and not an empty one.
    await expect(page.getByRole('row').first()).toBeVisible();
    expect(await portal.barriers('main')).toEqual([]);
  });
}

test.describe('on a phone', () => {
  test.use(phone);

  test('rows are cards, and a table again when the phone is turned', async ({ portal, page }) => {
    await portal.open('/gallery/table');
    const list = state(page, 'Rows that open');
    await list.getByRole('row', { name: /70001/ }).tap();
    await expect(list.getByText('Opened: 70001')).toBeVisible();
    const own = state(page, 'Frozen columns, cards of their own').getByRole('row', { name: /70001/ });
    // On a card, each value follows its caption, and this table puts the customer before the
    // ticket.
    await expect(own).toHaveText(/Customer\s*Delta Logistics\s*Ticket\s*70001\s*Effort\s*6.5 h/);
    expect(await portal.barriers('main')).toEqual([]);
    // Width and height are swapped as by turning the phone, without a reload, so the cards must
    // change into a table on the spot.
    await page.setViewportSize({ width: 844, height: 390 });
    await expect(list.getByRole('columnheader', { name: 'Ticket' })).toBeVisible();
    await expect(list.getByRole('row', { name: /70001/ })).toBeVisible();
    expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBeLessThanOrEqual(844);
    expect(await portal.barriers('main')).toEqual([]);
  });

  test('"Next" stays under the finger that taps it again', async ({ portal, page }) => {
    await portal.open('/gallery/own-table');
    // The place is measured once, before the first tap. Four taps on it lead from page 1 to page 5
    // only if the button doesn't move while the page numbers beside it change.
    const { x, y } = (await page.getByRole('button', { name: 'Next' }).boundingBox())!;
    for (let taps = 0; taps < 4; taps++) await page.touchscreen.tap(x + 10, y + 10);
    await expect(page.getByText('Announced: page 5')).toBeVisible();
  });
});
