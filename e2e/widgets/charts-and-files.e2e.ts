/*
 * Drives gallery pages for tables, charts, exports and imports in the browser and checks what a
 * user would see or receive. Charts are judged by their pixels and accessible names, and exports
 * by parsing the bytes that were downloaded. For the import, workbooks are built in memory, so
 * that each fault is known beforehand.
 */
import { read, utils, write } from '@e965/xlsx';
import { readFileSync } from 'node:fs';
import { expect, test } from '../helpers/portal';

test.use({ gallery: true });

test('a table that a screen writes itself sorts, pages and ticks', async ({ portal, page }) => {
  await portal.open('/gallery/own-table');
  const customers = () => page.locator('tbody td:nth-child(3)').allInnerTexts();
  await page.getByRole('button', { name: 'Customer' }).click();
  await expect(page.getByRole('columnheader', { name: 'Customer' })).toHaveAttribute('aria-sort', 'ascending');
  // The names are read once, without retrying, so the wait for aria-sort has to come first. The
  // set folds the rows of the page into one name, which shows that the whole page belongs to the
  // first customer in order.
  expect(new Set(await customers())).toEqual(new Set(['Aurora Foods']));
  await page.getByRole('button', { name: 'Customer' }).click();
  await expect(page.getByRole('columnheader', { name: 'Customer' })).toHaveAttribute('aria-sort', 'descending');
  expect(new Set(await customers())).toEqual(new Set(['Delta Logistics']));

  await page.getByRole('button', { name: '6', exact: true }).click();
  await expect(page.getByText('51 to 60 of 60')).toBeVisible();
  // The table stood on page 6 with ten rows a page. Another page size has to lead back to the
  // first row.
  await page.getByLabel('Show').selectOption('25');
  await expect(page.getByText('1 to 25 of 60')).toBeVisible();

  // One row is ticked beforehand, so that All is shown to tick the rest without turning this one
  // off: 25 ticks for 25 rows.
  await page.locator('tbody input').nth(1).check();
  await page.getByLabel('All').check();
  await expect(page.locator('tbody input:checked')).toHaveCount(25);
  expect(await portal.barriers('main')).toEqual([]);
});

test('charts draw, and the range of a pie leaves slices out', async ({ portal, page }) => {
  await portal.open('/gallery/chart');
  const bars = page.getByRole('img', { name: /^Open, January: 12:00:00/ });
  await expect(bars).toBeVisible();
  // The picture of an empty chart would be much smaller.
  await expect
    .poll(() => bars.evaluate((canvas: HTMLCanvasElement) => canvas.toDataURL().length))
    .toBeGreaterThan(10_000);

  // The legend can be used with the keyboard. Charts of single values have no legend.
  const picture = () => bars.evaluate((canvas: HTMLCanvasElement) => canvas.toDataURL());
  const whole = await picture();
  const closed = page.getByRole('button', { name: 'Closed', exact: true });
  await closed.press('Enter');
  await expect(closed).toHaveAttribute('aria-pressed', 'false');
  // The canvas may be redrawn over several frames, so its picture is polled until it differs from
  // the one taken before.
  await expect.poll(async () => (await picture()) === whole).toBe(false);
  await expect(page.getByRole('region', { name: 'Single values' }).getByRole('button')).toHaveCount(0);

  const pie = page.getByRole('region', { name: 'Pie with a range' });
  await expect(pie.getByRole('img')).toHaveAccessibleName('Travel: 10%; Salaries: 60%; Rent: 30%');
  // Between 25 and 50 only Rent with 30% remains; Travel with 10% lies below and Salaries with 60%
  // above.
  await pie.getByLabel('Min').fill('25');
  await pie.getByLabel('Max').fill('50');
  await expect(pie.getByRole('img')).toHaveAccessibleName('Rent: 30%');

  const donut = page.getByRole('region', { name: 'Donut' });
  await expect(donut.locator('text').last()).toHaveText('R$120,000.00');
  // Focus on a slice replaces the figure in the last text of the donut with that slice's own.
  await donut.getByRole('img', { name: /^Training/ }).focus();
  await expect(donut.locator('text').last()).toHaveText('R$9,000.00');
  expect(await portal.barriers('main')).toEqual([]);
});

test('files are made while the page can be used, and a failure is told', async ({ portal, page }) => {
  await portal.open('/gallery/export');
  const save = async (button: string) => {
    // The wait starts before the click, so that a quick download is not missed. It is awaited only
    // after the message has been seen.
    const saving = page.waitForEvent('download');
    await page.getByRole('button', { name: button, exact: true }).click();
    await expect(page.getByText('Preparing the file')).toBeVisible();
    const file = await saving;
    return { name: file.suggestedFilename(), bytes: readFileSync(await file.path()) };
  };
  const sheet = await save('20 rows');
  // Row 21 is one heading row plus 20 rows of data, and AD is the 30th column.
  expect([sheet.name, read(sheet.bytes).Sheets['data']['!ref']]).toEqual(['tickets.xlsx', 'A1:AD21']);

  const pdf = await save('PDF');
  // Latin-1 turns each byte into one character, so the PDF can be searched as text. The \b keeps
  // /Type /Pages, the page tree, out of the count.
  expect([pdf.name, pdf.bytes.toString('latin1').match(/\/Type \/Page\b/g)?.length]).toEqual(['movement.pdf', 2]);

  portal.expectError(/Element missing not found/);
  await page.getByRole('button', { name: 'PDF that fails' }).click();
  await expect(page.getByText('The file could not be created. Try again.')).toBeVisible();
  await expect(page.getByText('Preparing the file')).toBeHidden();
});

test('an import names every fault of a file, and refuses what is no spreadsheet', async ({ portal, page }) => {
  await portal.open('/gallery/import');
  const choose = (name: string, buffer: Buffer) =>
    page.getByLabel('File', { exact: true }).setInputFiles({ name, mimeType: 'application/octet-stream', buffer });
  // The headings take row 1, so the first row passed in is row 2, the number that the fault
  // messages give.
  const sheet = (...rows: unknown[][]) => {
    const book = utils.book_new();
    utils.book_append_sheet(book, utils.aoa_to_sheet([['Hours', 'Name', 'City'], ...rows]), 'People');
    return write(book, { type: 'buffer', bookType: 'xls' }) as Buffer;
  };
  await choose('people.xls', sheet(['1,5', '', 'Lima']));
  await expect(page.getByRole('row', { name: 'Required field is empty. 2 Name' })).toBeVisible();
  await expect(page.getByRole('row', { name: 'Invalid value. 2 City Accepted values: Porto, Recife' })).toBeVisible();
  // The hours are a text with a decimal comma and have to arrive as the number 1.5.
  await choose('people.xls', sheet(['1,5', 'Ana', 'Porto']));
  await expect(page.getByText('"hours": 1.5')).toBeVisible();
  // The MIME type is the same for every file chosen here, so only the name and the content can
  // tell that this is no workbook.
  await choose('picture.png', Buffer.from('89504e470d0a1a0a00', 'hex'));
  await expect(page.getByText('The file holds no sheet "People" with data.')).toBeVisible();
});
