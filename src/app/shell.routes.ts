import { CanActivateFn, LoadChildren, Route, Routes } from '@angular/router';
import { authGuard, transactionGuard, workflowGuard } from './layout/guards';
import { HomeComponent } from './layout/home/home.component';
import { LayoutComponent } from './layout/layout.component';
import { ReloadComponent } from './layout/reload.component';

/** The screens of a module. Without the last setting moving between two of them would ask no guard. */
const module = (loadChildren: LoadChildren, ...canActivate: CanActivateFn[]): Route => ({
  path: '',
  loadChildren,
  canActivate,
  runGuardsAndResolvers: 'always',
});

/**
 * Everything under "/app". The modules all stand on the empty path: the first one that declares an address opens it, and
 * an address that none declares falls through to the error page.
 */
export const routes: Routes = [
  {
    path: '',
    component: LayoutComponent,
    children: [
      { path: '6e1962e3-cf80-4e52-99b4-58f6314b2138', component: HomeComponent, canActivate: [authGuard] },
      { path: '5a716308-9d3b-4711-9608-87fa1d343925', component: ReloadComponent, canActivate: [authGuard] },
      module(() => import('./pages/document/document.routes').then((m) => m.routes), authGuard, workflowGuard),
      module(() => import('./pages/profile/profile.routes').then((m) => m.routes), authGuard),
      module(() => import('./pages/crud/crud.routes').then((m) => m.routes), authGuard, transactionGuard),
      module(() => import('./pages/help/help.routes').then((m) => m.routes)),
      ...custom(),
    ],
  },
];

/** The firm's own modules. */
function custom(): Routes {
  return [
    () => import('./custom/pages/dashboard/dashboard.routes').then((m) => m.routes),
    () => import('./custom/pages/report/report.routes').then((m) => m.routes),
    () => import('./custom/pages/support/support.routes').then((m) => m.routes),
    () => import('./custom/pages/support-brisvale/support-brisvale.routes').then((m) => m.routes),
    () => import('./custom/pages/resume/resume.routes').then((m) => m.routes),
    () => import('./custom/pages/crud/crud.routes').then((m) => m.routes),
  ].map((load) => module(load, authGuard, transactionGuard));
}
