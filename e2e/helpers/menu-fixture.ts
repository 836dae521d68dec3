import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';

export const HOME = ADDRESS.home;
export const HELP = ADDRESS.help;

let id = 0;

const entry = (Name: string, more: object) => ({
  ZV_AppMenu_ID: ++id,
  ZV_AppMenu_UU: Name,
  Name,
  Description: `${Name} screen`,
  Help: `What ${Name} is for`,
  Menu_Children: [],
  Parameters: [],
  ...more,
});
const folder = (Name: string, ...Menu_Children: object[]) => entry(Name, { Menu_Children });
const slider = (Name: string, ...children: object[]) => ({ ...folder(Name, ...children), ZV_IsSliderMenu: true });
/**
 * A menu entry that opens a screen. It is always the help page with different parameters, as the menu treats all screens alike.
 */
const screen = (Name: string) =>
  entry(Name, {
    ZV_AppTrx: { ZV_AppTrx_ID: ++id, URL: `/#${HELP}` },
    Parameters: [
      { Value: 'Show', DefaultValue: Name },
      { Value: 'Id', DefaultValue: '7' },
    ],
  });

/** Gives every user a menu with each kind of entry: screens, and folders and sliders inside each other. */
export async function useFullMenu(page: Page): Promise<void> {
  const menu = folder(
    'Section',
    screen('Plain'),
    folder('List', screen('Listed'), folder('Inner', screen('Deep')), slider('Desk', slider('Room', screen('Far')))),
    folder('Other', screen('Else')),
  );
  await page.route('**/AppMenus?*', (route) => route.fulfill({ json: { value: [{ Menu: menu }] } }));
}
