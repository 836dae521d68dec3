import { inject } from '@angular/core';
import { CanActivateFn, Route, Routes } from '@angular/router';
import { catchError, defaultIfEmpty, map, of } from 'rxjs';
import { MenuService } from '@core/session/menu.service';
import { Session } from '@core/session/session.service';
import { UserLoader } from '@core/session/user-loader.service';
import { decoded } from '@core/values/page';
import { CHANGE_ROUTE } from './request/request-pages';

/** Request pages belong to who has them in his menu, which also tells what their addresses fix. */
const inMenu: CanActivateFn = (_, { url }) => {
  const menu = inject(MenuService);
  const session = inject(Session);
  const allowed = () => menu.validatePermission(decoded(url));
  if (session.accessTransaction() || menu.rows()) return allowed();
  return inject(UserLoader).menu.pipe(
    map(allowed),
    catchError((failure) => of(session.errorGuard(failure))),
    // The session has ended meanwhile.
    defaultIfEmpty(false),
  );
};

const request = (path: string, loadComponent: Route['loadComponent'], data = {}): Route => ({
  path,
  loadComponent,
  data,
  canActivate: [inMenu],
  runGuardsAndResolvers: 'always',
});

const requestList = () => import('./request/request-list.component').then((m) => m.RequestListComponent);

export const routes: Routes = [
  request('07a72000-3ccb-4a5a-b1ea-92459bcc986d', () =>
    import('./request/request-create.component').then((m) => m.RequestCreateComponent),
  ),
  request(CHANGE_ROUTE, requestList, { transaction: 'change' }),
  request('3dc758b4-f9c9-4876-82ed-779c15c1460f', requestList, { transaction: 'display' }),
  {
    path: 'c2087645-b9f6-4c41-84da-c1a87ca3f7c8',
    loadComponent: () => import('./workflow/workflow.component').then((m) => m.WorkflowComponent),
  },
];
