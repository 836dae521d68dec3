/*
 * Lists the visits around the actual work: signing in, the home page with its notifications, the
 * profile, help and the resume. The visits are kept in two lists by whether somebody is signed in,
 * and `around` adds the matching `who` to each. Those before the sign-in fill in the real form
 * through `signIn`, while the others mostly press a chain of elements, each of which brings up the
 * next.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../../src/app/core/addresses';
import { pressing } from '../steps';
import type { Visit } from '../visit';

/**
 * Works on the sign-in form that is already open, and returns right after Enter without waiting
 * for the answer. The caller has to wait for what comes next.
 */
async function signIn(page: Page, login: string) {
  await page.locator('#username').fill(login);
  await page.locator('#password').fill(`${login}-2024`);
  await page.keyboard.press('Enter');
}

const BELL = '#notifications-dropdown-toggle';
const ACTIVITIES = '#notifications-toggle button:nth-child(2)';
/**
 * Counts from 1, as `:nth-match` does, unlike the positions in `choose` and `nth`.
 */
const tab = (place: number) => pressing(`:nth-match([role=tab], ${place})`);

const signedOut: Visit[] = [
  { name: 'entry sign-in', route: '/login', shows: '#password' },
  { name: 'entry help', route: '/login', fill: pressing('.options .btn-link'), shows: 'help-contact a' },
  {
    name: 'entry role',
    route: '/login',
    // The box has to be ticked before `signIn`, which ends by sending the form.
    async fill(page) {
      await page.locator('[name=selectRole]').check();
      await signIn(page, 'helena');
    },
    shows: 'role-choice select',
  },
  {
    name: 'entry expired password',
    route: '/login',
    // The expected error is announced before the sign-in causes it. The list of requests may only
    // be emptied once the form for a new password is there, or the refusal could be recorded
    // afterwards.
    async fill(page, portal) {
      portal.expectError(/401/);
      await signIn(page, 'paulo');
      await page.locator('change-password').waitFor();
      // The backend asks for a new password by refusing the sign-in. Any refusal in this list would make the test fail.
      portal.backend.requests.length = 0;
    },
    shows: 'change-password input[type=password]',
  },
  {
    name: 'entry forgotten password',
    route: '/login?ChangePassword=1',
    async fill(page) {
      await page.locator('#resetUsername').fill('nuno');
      await page.keyboard.press('Enter');
    },
    shows: '[name=resetChannel]',
  },
  { name: 'entry error', route: '/error', shows: 'lone-page .btn' },
  { name: 'entry about', route: ADDRESS.about.replace('/app', ''), shows: 'section li' },
];

/**
 * These visits are made by "helena" unless they name somebody themselves: `around` spreads the
 * visit after its default, so "renata" for the chat and the `null` for the maintenance win.
 */
const signedIn: Visit[] = [
  { name: 'shell home', route: ADDRESS.home, shows: 'favourite-widget .tile' },
  { name: 'shell notifications', route: ADDRESS.home, fill: pressing(BELL), shows: 'note-list .item' },
  { name: 'shell notification', route: ADDRESS.home, fill: pressing(BELL, 'note-list .title'), shows: '.modal.show' },
  { name: 'shell activities', route: ADDRESS.home, fill: pressing(BELL, ACTIVITIES), shows: 'activity-list .item' },
  {
    name: 'shell decision',
    route: ADDRESS.home,
    fill: pressing(BELL, ACTIVITIES, 'activity-list .btn'),
    shows: '.modal.show textarea',
  },
  {
    name: 'shell chat',
    route: ADDRESS.home,
    who: 'renata',
    fill: pressing('#mck-sidebox-launcher', '#mck-user-1000202'),
    shows: '#mck-text-box',
  },
  { name: 'shell profile password', route: ADDRESS.profile, fill: tab(1), shows: 'password-form input' },
  {
    name: 'shell profile notifications',
    route: ADDRESS.profile,
    fill: tab(2),
    shows: 'notification-settings tes-switch',
  },
  { name: 'shell profile widgets', route: ADDRESS.profile, fill: tab(3), shows: 'widget-settings tes-switch' },
  { name: 'shell help', route: ADDRESS.help, shows: 'help-contact a' },
  { name: 'shell feedback', route: ADDRESS.feedback, shows: 'main textarea' },
  { name: 'shell about', route: ADDRESS.about, shows: '[ngbAccordionItem]' },
  {
    name: 'shell maintenance',
    // The portal reads the menu only once, after the sign-in. So the sign-in has to wait until the menu is replaced.
    route: '/login',
    who: null,
    // Replaces the answer with a menu of one entry, whose address is the help screen and which
    // carries the text about maintenance. Opening that address must then show the text.
    async fill(page, portal) {
      const closed = { ZV_AppTrx_ID: 1, URL: `/#${ADDRESS.help}`, ZV_TextMaintenance: 'We are back at noon.' };
      const Menu = { ZV_AppMenu_ID: 1, Description: 'Help', Menu_Children: [], ZV_AppTrx: closed };
      await page.route('**/AppMenus?*', (route) => route.fulfill({ json: { value: [{ Menu }] } }));
      await portal.signIn('helena');
      await portal.open(ADDRESS.help);
    },
    shows: '[maintenance] p:has-text("noon")',
  },
];

/**
 * The screens that belong to no area, such as the sign-in and the profile; and the resume, alone in the menu's folder "People".
 */
export const around: Visit[] = [
  ...signedOut.map((visit) => ({ ...visit, who: null })),
  ...signedIn.map((visit): Visit => ({ who: 'helena', ...visit })),
  {
    name: 'people resume',
    route: ADDRESS.resume,
    async fill(page) {
      // `all()` takes the headers that exist at this moment and doesn't wait for more. The
      // sections must be drawn before this step, which then presses the first button of each.
      for (const header of await page.locator('section[widget] > tes-header').all()) {
        await header.getByRole('button').first().click();
      }
    },
    shows: 'resume-projects article',
  },
];
