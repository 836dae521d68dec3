/*
 * Lists the visits to the request screens. A fixed part covers the inbox, the lists and single
 * screens. A second part is derived from the catalogue, where a type with a `table` gets a blank
 * form, a document to decide and, if it has `drafts`, a draft. A visit's `fill` brings the opened
 * route into the state in which its `shows` selector can match. Blank forms and documents opened
 * by their cell text end in `unfold`, so the fields inside closed panels become visible too.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../../src/app/core/addresses';
import { requestTypes, type RequestType } from '../../../stand-in/areas/requests/catalogue';
import { requestStates } from '../../../stand-in/areas/requests/life';
import { spoken, type Texts } from '../../../stand-in/engine/texts';
import type { Portal } from '../../helpers/portal';
import { settled } from '../../helpers/waiting';
import { openRow, ROW } from '../steps';
import type { Visit } from '../visit';

const FIELD = 'customdocumentform :is(input, select)';
const FACT = 'customdocumentform :is(dd, output, td)';

/** Opens the newest request that has this text in a cell and, if given, this state. Then unfolds the panels in its document. */
const opening = (cell: Texts | string, state?: Texts) => async (page: Page, portal: Portal) => {
  // The cell must match exactly, so a name that is part of a longer one doesn't open the wrong
  // row. Without a state `hasText` is undefined, and that filter lets every row pass.
  await page
    .locator(ROW)
    .filter({ has: page.getByText(String(spoken(cell, portal.language)), { exact: true }) })
    .filter({ hasText: state?.[portal.language] })
    .first()
    .press('Enter');
  await unfold(page, portal);
};

async function unfold(page: Page, portal: Portal) {
  // `all()` below doesn't wait for anything. Without these two waits the loop could run over an
  // empty list, and the panels would stay closed.
  await page.locator('customdocumentform > :not(tes-loading)').waitFor();
  await settled(portal);
  for (const panel of await page.locator('row-panel').all()) {
    const toggle = panel.locator('button[aria-expanded]').first();
    // A click on an open panel would close it, so the state is read first.
    if ((await toggle.getAttribute('aria-expanded')) === 'false') await toggle.click();
  }
}

/** The request types that have an entry of their own in the menu. */
const shortcuts = [7, 10, 11, 15, 16];

function visitsOf({ id, group, name, drafts }: RequestType): Visit[] {
  const title = `requests ${name.en_US.toLowerCase()}`;
  const blank: Visit = shortcuts.includes(id)
    ? {
        name: `${title} new`,
        route: `${ADDRESS.requestCreate}?R_Group_ID=${group.id}&R_RequestType_ID=${id}`,
        fill: unfold,
        shows: FIELD,
      }
    : {
        name: `${title} new`,
        route: ADDRESS.requestCreate,
        who: 'helena',
        async fill(page, portal) {
          // `selectOption` waits until the option exists, so the list of types may fill after the
          // group is chosen.
          await page.locator('#group-select').selectOption(String(group.id));
          await page.locator('#type-select').selectOption(String(id));
          await unfold(page, portal);
        },
        shows: FIELD,
      };
  return [
    blank,
    { name: `${title} to decide`, route: ADDRESS.inbox, who: 'helena', fill: opening(name), shows: FACT },
    ...(drafts
      ? [{ name: `${title} draft`, route: ADDRESS.requestChange, fill: opening(name, requestStates.DR), shows: FIELD }]
      : []),
  ];
}

export const requests: Visit[] = [
  { name: 'requests inbox', route: ADDRESS.inbox, who: 'helena', shows: ROW },
  { name: 'requests external', route: ADDRESS.inbox, who: 'helena', fill: opening('H-1000001'), shows: FACT },
  { name: 'requests consumption', route: ADDRESS.inbox, who: 'helena', fill: opening('CC-202403'), shows: FACT },
  { name: 'requests list', route: ADDRESS.requestDisplay, shows: ROW },
  { name: 'requests display', route: ADDRESS.requestDisplay, fill: openRow, shows: 'rqform tes-timeline' },
  { name: 'requests change', route: ADDRESS.requestChange, fill: openRow, shows: '#post-textarea' },
  { name: 'requests welcome letter', route: ADDRESS.welcomeLetter, shows: '#collaborator' },
  ...requestTypes.filter(({ table }) => table).flatMap(visitsOf),
];
