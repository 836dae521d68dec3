import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

const periods = () => import('./periods/periods.component').then((m) => m.PeriodsComponent);

export const routes: Routes = [
  {
    path: routePath(ADDRESS.approvers),
    loadComponent: () => import('./approvers/approvers.component').then((m) => m.ApproversComponent),
  },
  { path: routePath(ADDRESS.periodsSystem1), loadComponent: periods, data: { system: 1 } },
  { path: routePath(ADDRESS.periodsSystem2), loadComponent: periods, data: { system: 2 } },
];
