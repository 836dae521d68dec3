import { Routes } from '@angular/router';

/** Each report is a chunk of its own. */
export const routes: Routes = [
  {
    path: '53e72d8e-6730-4190-a5df-ad99a1d3ece7',
    loadComponent: () =>
      import('./people/report-certifications/report-certifications.component').then(
        (m) => m.ReportCertificationsComponent,
      ),
  },
  {
    path: '4a15aab4-4418-4efa-a97e-8810d495d0da',
    loadComponent: () => import('./sales/report-order/report-order.component').then((m) => m.ReportOrderComponent),
  },
  {
    path: '0ad37e4a-acca-4fb2-9d4b-c0e62f197393',
    loadComponent: () => import('./tickets/rating-report/rating-report.component').then((m) => m.RatingReportComponent),
  },
  {
    path: 'e50fa064-46a2-4aaf-a786-6648838297fb',
    loadComponent: () => import('./tickets/aging-report/aging-report.component').then((m) => m.AgingReportComponent),
  },
  {
    path: 'd1b5bc83-1562-4dee-84f3-73d6fb9beaee',
    loadComponent: () =>
      import('./tickets/tickets-status-report/tickets-status-report.component').then(
        (m) => m.TicketsStatusReportComponent,
      ),
  },
];
