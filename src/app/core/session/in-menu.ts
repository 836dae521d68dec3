import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { decoded } from '../values/page';
import { MenuService } from './menu.service';
import { Session } from './session.service';
import { UserLoader } from './user-loader.service';

/**
 * Route guard for screens with parameters in their address. Only addresses that are in the user's menu, with the same
 * parameters, can be opened.
 */
export const inMenu: CanActivateFn = (_, { url }) => {
  const menu = inject(MenuService);
  const session = inject(Session);
  const allowed = () => menu.validatePermission(decoded(url));
  if (session.accessTransaction() || menu.rows()) return allowed();
  return session.admits(inject(UserLoader).menu, allowed);
};
