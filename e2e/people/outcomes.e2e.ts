import { ADDRESS } from '../../src/app/core/addresses';
import { expect, test } from '../helpers/portal';
import { button, choose, rows, search } from '../helpers/steps';
import { ask, walkOutcomes } from '../helpers/stored';
import { settled } from '../helpers/waiting';

test('whatever becomes of a corrected balance, the periods then show what the backend holds', async ({
  portal,
  page,
}) => {
  const corrected = rows(page).nth(1);
  const form = page.locator('record-form');
  await walkOutcomes(portal, {
    entity: 'BankOfHoursEditValuesServices',
    open: async () => {
      await portal.signIn('renata');
      await portal.open(ADDRESS.employeeBankHours);
      await page.locator('#period').selectOption({ index: 1 });
      await choose(page, 'select-collaborator', 'Nuno Figueiredo');
      await search(page);
      await rows(page).filter({ hasText: 'Nuno' }).click();
      await expect(corrected).toBeVisible();
    },
    act: async () => {
      await corrected.click();
      await page.locator('#previousBalance').fill('-99:45');
      await button(page, 'Save').click();
    },
    isStored: async () => {
      const [{ detailList }] = await ask(page, 'BankOfHoursDetailsReportService', {
        filter: 'Filter_Employee eq 1000202',
      });
      return detailList[1].previousBalance === '-99:45';
    },
    saysDone: async () => {
      // While it is saved, Back is disabled, and would then be the one of the periods.
      await settled(portal);
      // If the form is still open, the save was refused or its outcome is unknown. The user then gives up.
      if (await form.isVisible()) {
        await button(page, 'Back').click();
        await button(page, 'Yes').click();
      }
      return (await corrected.innerText()).includes('-99:45');
    },
  });
});
