/*
 * Checks buildFavourites against a small menu tree and five rows: which rows survive, in what
 * order and with which icon. Row 99 has no menu entry, so it is dropped.
 */
import { expect, it } from 'vitest';
import { AppMenu } from '@core/session/menu';
import { buildFavourites } from './favourites';

/**
 * Without transactionIcon the entry has no ZV_AppTrx; null gives it one without an icon.
 */
const node = (
  id: number,
  ZV_Icon: string | null,
  children: AppMenu[] = [],
  transactionIcon?: string | null,
): AppMenu => ({
  ZV_AppMenu_ID: id,
  ZV_AppMenu_UU: `uu-${id}`,
  Name: `Entry ${id}`,
  ZV_Icon,
  Menu_Children: children,
  ZV_AppTrx: transactionIcon === undefined ? null : { ZV_AppTrx_ID: id, URL: '/#/app/a', ZV_Icon: transactionIcon },
});

const menu = [
  { Menu: node(1, 'fas fa-top', [node(2, null, [node(3, 'own', [], null)]), node(4, null, [], 'fas fa-user')]) },
  { Menu: node(5, null, [node(6, null, [], null)]) },
];

it('shows what the menu still holds, sorted by number, with the nearest icon', () => {
  const row = (id: number, SeqNo: number) => ({ ZV_AppUserFavourite_ID: id * 10, ZV_AppMenu_ID: id, SeqNo });
  const favourites = buildFavourites([row(3, 10), row(4, 9), row(99, 0), row(6, 9999), row(2, 11)], menu);
  // Entry 3 inherits from folder 1 through 2; its own ZV_Icon counts only for children.
  expect(favourites.map(({ ZV_AppMenu_ID, icon }) => [ZV_AppMenu_ID, icon])).toEqual([
    [4, 'fas fa-user'],
    [3, 'fas fa-top'],
    [2, 'far fa-file'],
    [6, ''],
  ]);
});
