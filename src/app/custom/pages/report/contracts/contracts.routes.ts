import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';
import { listRoute } from '../list-route';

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
  listRoute(ADDRESS.managerMeetings, () => import('./report-meeting/report-meeting').then((m) => m.meetings)),
  listRoute(ADDRESS.teamMeetings, () =>
    import('./report-team-meeting/report-team-meeting').then((m) => m.teamMeetings),
  ),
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
