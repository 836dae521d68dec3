/*
 * Checks the path found through a small menu, and how a screen's own name is added to it.
 */
import { expect, it } from 'vitest';
import { AppMenu } from '@core/session/menu';
import { breadcrumbOf, withOwnEntry } from './breadcrumb';

/**
 * Has no `ZV_AppTrx`, so a folder can't match a screen's id, only lead to it.
 */
const folder = (Name: string, ...Menu_Children: AppMenu[]): AppMenu => ({
  ZV_AppMenu_ID: 0,
  ZV_AppMenu_UU: Name,
  Name,
  Menu_Children,
});
const screen = (Name: string, id: number, Description: string): AppMenu => ({
  ...folder(Name),
  Description,
  ZV_AppTrx: { ZV_AppTrx_ID: id, URL: `/#/app/${id}` },
});

/**
 * The search starts at the children of each `Menu`: "Portal" is therefore missing from the paths,
 * and "Desk", itself a top node, yields only "Home".
 */
const menu = [
  { Menu: screen('Desk', 9, 'Desk') },
  {
    Menu: folder(
      'Portal',
      folder('Empty'),
      folder(
        'Reports',
        folder('Sales', screen('Orders', 1, 'Orders by month'), screen('Orders, all', 1, 'All orders')),
      ),
      screen('Help', 2, 'How to get help'),
    ),
  },
];

// Two entries share id 1, so the title must decide between them. Id 7 isn't in the menu and falls
// back to "Home".
it.each([
  [1, 'Orders by month', ['Reports', 'Sales', 'Orders']],
  [1, 'All orders', ['Reports', 'Sales', 'Orders, all']],
  [2, 'How to get help', ['Help']],
  [9, 'Desk', ['Home']],
  [7, 'Unknown', ['Home']],
])('screen %s titled "%s" stands under %o', (id, title, names) => {
  const entries = breadcrumbOf(menu, { ZV_AppTrx_ID: id, URL: '' }, title, 'Home');
  expect(entries.map(({ name }) => name)).toEqual(names);
  // Exactly one entry is active, and it is the last.
  expect(entries.filter(({ active }) => active)).toEqual([entries.at(-1)]);
});

it("puts a screen's own entry in place of the last one, beside an only one", () => {
  const entry = (name: string) => ({ name, active: true });
  expect(withOwnEntry([entry('Home')], 'New')).toEqual([entry('Home'), entry('New')]);
  expect(withOwnEntry([entry('Sales'), entry('Orders')], 'New')).toEqual([entry('Sales'), entry('New')]);
});
