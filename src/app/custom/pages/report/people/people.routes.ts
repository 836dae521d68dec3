import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.certifications),
    loadComponent: () =>
      import('./report-certifications/report-certifications.component').then((m) => m.ReportCertificationsComponent),
  },
  {
    path: routePath(ADDRESS.employees),
    loadComponent: () => import('./report-employee/report-employee.component').then((m) => m.ReportEmployeeComponent),
  },
  {
    path: routePath(ADDRESS.employeeBankHours),
    loadComponent: () => import('./over-activity/over-activity.component').then((m) => m.OverActivityComponent),
  },
  {
    path: routePath(ADDRESS.benefits),
    loadComponent: () => import('./report-benefits/report-benefits.component').then((m) => m.ReportBenefitsComponent),
  },
  {
    path: routePath(ADDRESS.timeClock),
    loadComponent: () =>
      import('./report-timesheet-control/report-timesheet-control.component').then(
        (m) => m.ReportTimesheetControlComponent,
      ),
  },
  {
    path: routePath(ADDRESS.resumes),
    loadComponent: () => import('./report-resume/report-resume.component').then((m) => m.ReportResumeComponent),
  },
  {
    path: routePath(ADDRESS.timesheetAdjustments),
    loadComponent: () =>
      import('./timesheet-adjustment-report/timesheet-adjustment-report.component').then(
        (m) => m.TimesheetAdjustmentReportComponent,
      ),
  },
];
