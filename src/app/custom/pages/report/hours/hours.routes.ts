import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';
import { listRoute } from '../list-route';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.appointmentDetails),
    loadComponent: () =>
      import('./report-appointment-detail/report-appointment-detail.component').then(
        (m) => m.ReportAppointmentDetailComponent,
      ),
  },
  listRoute(ADDRESS.projectBalance, () => import('./report-balance/report-balance').then((m) => m.balanceReport)),
  {
    path: routePath(ADDRESS.timeTracking),
    loadComponent: () =>
      import('./report-time-tracking/report-time-tracking.component').then((m) => m.ReportTimeTrackingComponent),
  },
  {
    path: routePath(ADDRESS.thirdPartnerPayment),
    loadComponent: () =>
      import('./report-third-partner-payment/report-third-partner-payment.component').then(
        (m) => m.ReportThirdPartnerPaymentComponent,
      ),
  },
  {
    path: routePath(ADDRESS.apportionment),
    loadComponent: () =>
      import('./report-apportionment/report-apportionment.component').then((m) => m.ReportApportionmentComponent),
  },
];
