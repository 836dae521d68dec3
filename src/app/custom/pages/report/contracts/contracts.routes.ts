import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.contractSupplements),
    loadComponent: () => import('./report-contract/report-contract.component').then((m) => m.ReportContractComponent),
  },
  {
    path: routePath(ADDRESS.outsourcingContracts),
    loadComponent: () =>
      import('./report-contract-outsourcing/report-contract-outsourcing.component').then(
        (m) => m.ReportContractOutsourcingComponent,
      ),
  },
  {
    path: routePath(ADDRESS.managerMeetings),
    loadComponent: () => import('./report-meeting/report-meeting.component').then((m) => m.ReportMeetingComponent),
  },
  {
    path: routePath(ADDRESS.teamMeetings),
    loadComponent: () =>
      import('./report-team-meeting/report-team-meeting.component').then((m) => m.ReportTeamMeetingComponent),
  },
  {
    path: routePath(ADDRESS.monthlyClosure),
    loadComponent: () =>
      import('./report-monthly-closed/report-monthly-closed.component').then((m) => m.ReportMonthlyClosedComponent),
  },
  {
    path: routePath(ADDRESS.hoursConsumption),
    loadComponent: () =>
      import('./report-hours-consumption/report-hours-consumption.component').then(
        (m) => m.ReportHoursConsumptionComponent,
      ),
  },
  {
    path: routePath(ADDRESS.contractBankHours),
    loadComponent: () =>
      import('./report-bank-hours/report-bank-hours.component').then((m) => m.ReportBankHoursComponent),
  },
];
