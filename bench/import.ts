/*
 * Times the import of a sheet from the click on Next until the wizard shows its counts, once with
 * 5,000 rows and once with 500. Both sheets are created before the rounds and used again in each,
 * so their creation isn't measured.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../src/app/core/addresses';
import { companyLine, companySheet } from '../stand-in/company-sheet';
import type { StandIn } from '../stand-in/server';
import { compareTimes, signIn, type Comparison, type Tools } from './tools';

export const name = 'Reading a sheet of 5,000 companies and branches, compared with one of 500';

/** Creates a sheet in which every fifth row is a company. The four rows after it are its branches. */
const sheetOf = (rows: number) =>
  companySheet(
    Array.from({ length: rows }, (_, i) =>
      companyLine(`Company ${i}`, String(1e13 + i), i % 5 ? String(1e13 + i - (i % 5)) : undefined),
    ),
  );

export async function measure({ portal, fresh }: Tools): Promise<Comparison[]> {
  // A fifth of the rows are companies, so the large sheet has 1,000 companies and 4,000 branches.
  // Row 7 is a branch of row 5, since 7 - 7 % 5 = 5.
  const [large, small] = [sheetOf(5000), sheetOf(500)];
  const [many, few]: number[][] = [[], []];
  for (let round = 0; round < 3; round++) {
    many.push(await fresh((page) => read(page, portal, large)));
    few.push(await fresh((page) => read(page, portal, small)));
  }
  // Ten times the rows may take up to twelve times as long. That leaves room for linear growth,
  // but quadratic growth would come near 100.
  return [compareTimes('from "Next" to the counts', many, few, 12)];
}

async function read(page: Page, standIn: StandIn, buffer: Buffer): Promise<number> {
  await signIn(page, standIn, 'admin');
  await page.goto(`${standIn.url}/#${ADDRESS.organizationImport}`);
  await page
    .locator('input[type=file]')
    .setInputFiles({ name: 'a.xlsx', mimeType: 'application/octet-stream', buffer });
  // Click and wait both run inside the page, so no messages between test and browser are timed.
  // The text is checked once per frame.
  return page.getByRole('button', { name: 'Next' }).evaluate(async (next: HTMLElement) => {
    const begun = performance.now();
    next.click();
    while (!document.querySelector('tes-wizard')!.textContent!.includes('Registers:'))
      await new Promise(requestAnimationFrame);
    return performance.now() - begun;
  });
}
