/*
 * Tests the ticket list together with the tickets opened from it: the count it states, its
 * position after a post, and the way back through the menu. The menu test runs twice, in the
 * default window and with the phone options.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, phone, test } from '../helpers/portal';
import { button, rows } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { desks, findTicket, openTicket, row, save, told } from './steps';

test('a list that holds as many tickets as it asked for says that there may be more', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.brisvaleTicketChange);
  await expect(page.getByText('1 to 25 of 25 or more')).toBeVisible();
  await page.getByRole('group', { name: 'Priority' }).getByRole('checkbox').first().check();
  // The filter changes only the first number. The total stays open-ended, as the list still holds
  // no more than it asked for.
  await expect(page.getByText(/^Filtered \d+ of 25 or more$/)).toBeVisible();
});

test('after a post the list stands at its top', async ({ portal, page }) => {
  // The window is kept low so that the page can be scrolled far enough to move the heading out of
  // view.
  await page.setViewportSize({ width: 1280, height: 400 });
  await portal.signIn('carla');
  const number = await openTicket(portal, desks[0]);
  await portal.open(ADDRESS.ticketChange);
  await findTicket(page, number);
  await page.getByPlaceholder('Post your comments').fill('Any news?');
  await page.evaluate(() => scrollTo(0, 500));
  await save(page).click();
  await told(page, `Ticket ${number} was saved`);
  // Counting starts at 0, so this waits for at least 21 rows. With a shorter list the heading
  // might be in view without any scrolling.
  await expect(rows(page).nth(20)).toBeAttached();
  await settled(portal);
  await expect(page.getByRole('heading', { level: 1 })).toBeInViewport();
});

for (const [name, options] of [
  ['', {}],
  [' on a phone', phone],
] as const)
  test.describe(`the menu${name}`, () => {
    test.use(options);

    test('leads from a ticket back to the list, and asks first if a text would be lost', async ({ portal, page }) => {
      await portal.signIn('carla');
      const number = await openTicket(portal, desks[0]);
      await portal.open(ADDRESS.ticketChange);
      const post = page.getByPlaceholder('Post your comments');
      const question = page.getByRole('dialog').filter({ hasText: 'has not been sent yet' });
      const pressEntry = async () => {
        if (name) await button(page, 'Menu').click();
        else await page.locator('#sidebar').hover();
        await page.locator(`#sidebar a[href$="${ADDRESS.ticketChange}"]`).click();
        // Takes the mouse off the sidebar, which opens on hover and could otherwise cover what is
        // clicked next.
        await page.mouse.move(900, 700);
      };
      await row(page, number).click();
      await post.fill('Any news?');
      await pressEntry();
      await button(question, 'No').click();
      await expect(post).toHaveValue('Any news?');
      await pressEntry();
      await button(question, 'Yes').click();
      await expect(post).toBeHidden();
      await row(page, number).click();
      // The text was given up with Yes, so it must not come back with the ticket. With the field
      // empty, the menu then leads to the list without a question.
      await expect(post).toHaveValue('');
      await pressEntry();
      await expect(row(page, number)).toBeVisible();
    });
  });
