/*
 * Maps the approvers' screen and the two period screens to components loaded on demand. Both
 * period routes share one component and differ in data.system.
 */
import { Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';

const periods = () => import('./periods/periods.component').then((m) => m.PeriodsComponent);

export const routes: Routes = [
  screenRoute(ADDRESS.approvers, () => import('./approvers/approvers.component').then((m) => m.ApproversComponent)),
  { ...screenRoute(ADDRESS.periodsSystem1, periods), data: { system: 1 } },
  { ...screenRoute(ADDRESS.periodsSystem2, periods), data: { system: 2 } },
];
