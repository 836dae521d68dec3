/*
 * Maps the addresses of the people reports to their screens. Each import sits in a function, so a
 * report's code is loaded only when its route calls for it. Most entries hand listRoute a list
 * definition, while the bank of hours brings its own component through screenRoute.
 */
import { Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';
import { listRoute } from '@lists/list-route';

/**
 * Shared by the employee and time clock reports, which pass it as a third argument next to their
 * definitions.
 */
const loadDetailedList = () => import('./detailed-list.component').then((m) => m.DetailedListComponent);

export const routes: Routes = [
  listRoute(ADDRESS.certifications, () =>
    import('./report-certifications/report-certifications').then((m) => m.certifications),
  ),
  listRoute(
    ADDRESS.employees,
    () => import('./report-employee/report-employee').then((m) => m.employees),
    loadDetailedList,
  ),
  screenRoute(ADDRESS.employeeBankHours, () =>
    import('./over-activity/over-activity.component').then((m) => m.OverActivityComponent),
  ),
  listRoute(ADDRESS.benefits, () => import('./report-benefits/report-benefits').then((m) => m.benefits)),
  listRoute(
    ADDRESS.timeClock,
    () => import('./report-timesheet-control/report-timesheet-control').then((m) => m.timeClock),
    loadDetailedList,
  ),
  listRoute(ADDRESS.resumes, () => import('./report-resume/report-resume').then((m) => m.resumes)),
  listRoute(ADDRESS.timesheetAdjustments, () =>
    import('./timesheet-adjustment-report/timesheet-adjustment-report').then((m) => m.adjustments),
  ),
];
