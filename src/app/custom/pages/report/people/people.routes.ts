import { Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';
import { listRoute } from '../list-route';

export const routes: Routes = [
  listRoute(ADDRESS.certifications, () =>
    import('./report-certifications/report-certifications').then((m) => m.certifications),
  ),
  screenRoute(ADDRESS.employees, () =>
    import('./report-employee/report-employee.component').then((m) => m.ReportEmployeeComponent),
  ),
  screenRoute(ADDRESS.employeeBankHours, () =>
    import('./over-activity/over-activity.component').then((m) => m.OverActivityComponent),
  ),
  listRoute(ADDRESS.benefits, () => import('./report-benefits/report-benefits').then((m) => m.benefits)),
  screenRoute(ADDRESS.timeClock, () =>
    import('./report-timesheet-control/report-timesheet-control.component').then(
      (m) => m.ReportTimesheetControlComponent,
    ),
  ),
  listRoute(ADDRESS.resumes, () => import('./report-resume/report-resume').then((m) => m.resumes)),
  listRoute(ADDRESS.timesheetAdjustments, () =>
    import('./timesheet-adjustment-report/timesheet-adjustment-report').then((m) => m.adjustments),
  ),
];
