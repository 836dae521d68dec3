/*
 * Checks that links to related screens come only from the stored menu, which has to be in local
 * storage before the service looks anything up.
 */
import { inject } from '@angular/core';
import { expect, it } from 'vitest';
import { fakeBackend } from '../backend/testing-backend';
import { local } from '../storage/storage';
import { MenuService } from './menu.service';

const backend = fakeBackend();

it('only screens of the own menu are linked to one another', () => {
  const ZV_AppTrx = { ZV_AppTrx_ID: 5, URL: '/#/app/aaa', Description: 'Orders' };
  local.setJson('user_menu', [{ Menu: { ZV_AppMenu_UU: 'orders', Menu_Children: [], ZV_AppTrx } }]);
  const menu = backend.create(() => inject(MenuService));
  expect(['orders', 'salaries'].map((entry) => menu.hasPermissionMenuUtil(entry))).toEqual([true, false]);
  // No entry matches 'salaries', so its page drops out of the result instead of becoming a link
  // without an address.
  const links = menu.otherPages({ menuUU: 'orders', icon: 'a' }, { menuUU: 'salaries', icon: 'b' });
  expect(links.map(({ title }) => title)).toEqual(['Orders']);
});
