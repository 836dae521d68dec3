/*
 * Connects the addresses of the contract reports with the code that shows them. Each entry passes
 * a function with a dynamic import, so a report's code is loaded when that function is called and
 * not with this table. Reports with a component of their own use screenRoute. The two meeting
 * reports go through listRoute, which receives a list definition instead of a component.
 */
import { Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';
import { listRoute } from '@lists/list-route';

export const routes: Routes = [
  screenRoute(ADDRESS.contractSupplements, () =>
    import('./report-contract/report-contract.component').then((m) => m.ReportContractComponent),
  ),
  screenRoute(ADDRESS.outsourcingContracts, () =>
    import('./report-contract-outsourcing/report-contract-outsourcing.component').then(
      (m) => m.ReportContractOutsourcingComponent,
    ),
  ),
  listRoute(ADDRESS.managerMeetings, () => import('./report-meeting/report-meeting').then((m) => m.meetings)),
  listRoute(ADDRESS.teamMeetings, () =>
    import('./report-team-meeting/report-team-meeting').then((m) => m.teamMeetings),
  ),
  screenRoute(ADDRESS.monthlyClosure, () =>
    import('./report-monthly-closed/report-monthly-closed.component').then((m) => m.ReportMonthlyClosedComponent),
  ),
  screenRoute(ADDRESS.hoursConsumption, () =>
    import('./report-hours-consumption/report-hours-consumption.component').then(
      (m) => m.ReportHoursConsumptionComponent,
    ),
  ),
  screenRoute(ADDRESS.contractBankHours, () =>
    import('./report-bank-hours/report-bank-hours.component').then((m) => m.ReportBankHoursComponent),
  ),
];
