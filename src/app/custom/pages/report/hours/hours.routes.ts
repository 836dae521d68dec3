/*
 * Routes of the hours reports, each loading its code only when it is visited. Some load a page
 * component of their own, others only a list definition. Two of the latter also name the
 * accounting page, which takes the definition from the route's data and adds a form to it.
 */
import { Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';
import { listRoute } from '@lists/list-route';

/**
 * Shared by two routes: the page is the same and only the definition beside it differs.
 */
const loadAccountingPage = () =>
  import('./period-report/accounting-page.component').then((m) => m.AccountingPageComponent);

export const routes: Routes = [
  screenRoute(ADDRESS.appointmentDetails, () =>
    import('./report-appointment-detail/report-appointment-detail.component').then(
      (m) => m.ReportAppointmentDetailComponent,
    ),
  ),
  listRoute(ADDRESS.projectBalance, () => import('./report-balance/report-balance').then((m) => m.balanceReport)),
  screenRoute(ADDRESS.timeTracking, () =>
    import('./report-time-tracking/report-time-tracking.component').then((m) => m.ReportTimeTrackingComponent),
  ),
  listRoute(
    ADDRESS.thirdPartnerPayment,
    () => import('./report-third-partner-payment/report-third-partner-payment').then((m) => m.thirdPartnerPayment),
    loadAccountingPage,
  ),
  listRoute(
    ADDRESS.apportionment,
    () => import('./report-apportionment/report-apportionment').then((m) => m.apportionment),
    loadAccountingPage,
  ),
];
