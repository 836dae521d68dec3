import { ADDRESS } from '../../src/app/core/addresses';
import { expect, test } from '../helpers/portal';
import { button } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { userOf, visits } from './visits';

/** The first field in which somebody can write, outside filter panels, search boxes and selects. */
const FIELD = [
  'main :is(textarea, input:not([type=checkbox], [type=radio], [type=file], [role=combobox], [role=spinbutton])):enabled:not([readonly])',
  ':not(filter-panel *, .table-toolbar *, .ng-select *, quick-filter *)',
].join('');

const FORMS = / (form|new|draft|change|to decide|resume|feedback|to enter)$/;
/** Forms that consist of choices alone. */
const WITHOUT_TEXTS = /^hours (closure new|apportionment new|periods form)$/;

for (const visit of visits.filter(({ name }) => FORMS.test(name) && !WITHOUT_TEXTS.test(name))) {
  const { name, route, fill } = visit;
  test(`${name} asks before typed text is lost, and not when it was deleted again`, async ({ portal, page }) => {
    await portal.signIn(userOf(visit)!);
    await portal.open(route);
    await settled(portal);
    await fill?.(page, portal);
    await settled(portal);

    const field = page.locator(FIELD).filter({ visible: true }).first();
    const home = page.locator(`[navbar] a[href$="${ADDRESS.home}"]`).first();
    const question = page.getByRole('dialog').filter({ hasText: 'has not been sent yet' });
    const before = await field.inputValue();
    await field.press('End');
    await page.keyboard.type('7');
    await home.click();
    await button(question, 'No').click();
    await expect(question).toBeHidden();
    await field.fill(before);
    await home.click();
    await expect(page).toHaveURL(new RegExp(ADDRESS.home));
  });
}
