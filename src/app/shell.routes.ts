import { Routes } from '@angular/router';
import { LayoutComponent } from './layout/layout.component';

/** The firm's own modules. */
const custom: Routes = [
  { path: '', loadChildren: () => import('./custom/pages/dashboard/dashboard.routes').then((m) => m.routes) },
  { path: '', loadChildren: () => import('./custom/pages/report/report.routes').then((m) => m.routes) },
  { path: '', loadChildren: () => import('./custom/pages/support/support.routes').then((m) => m.routes) },
  {
    path: '',
    loadChildren: () => import('./custom/pages/support-brisvale/support-brisvale.routes').then((m) => m.routes),
  },
  { path: '', loadChildren: () => import('./custom/pages/resume/resume.routes').then((m) => m.routes) },
  { path: '', loadChildren: () => import('./custom/pages/crud/crud.routes').then((m) => m.routes) },
];

/**
 * Everything under "/app". The modules all stand on the empty path: the first one that declares an address opens it, and
 * an address that none declares falls through to the error page.
 */
export const routes: Routes = [
  {
    path: '',
    component: LayoutComponent,
    children: [
      { path: '', loadChildren: () => import('./pages/document/document.routes').then((m) => m.routes) },
      { path: '', loadChildren: () => import('./pages/profile/profile.routes').then((m) => m.routes) },
      { path: '', loadChildren: () => import('./pages/crud/crud.routes').then((m) => m.routes) },
      { path: '', loadChildren: () => import('./pages/help/help.routes').then((m) => m.routes) },
      ...custom,
    ],
  },
];
