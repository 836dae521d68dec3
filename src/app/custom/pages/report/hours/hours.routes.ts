import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.appointmentDetails),
    loadComponent: () =>
      import('./report-appointment-detail/report-appointment-detail.component').then(
        (m) => m.ReportAppointmentDetailComponent,
      ),
  },
  {
    path: routePath(ADDRESS.projectBalance),
    loadComponent: () => import('./report-balance/report-balance.component').then((m) => m.ReportBalanceComponent),
  },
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
