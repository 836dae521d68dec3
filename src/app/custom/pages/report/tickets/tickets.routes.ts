import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.aging),
    loadComponent: () => import('./aging-report/aging-report.component').then((m) => m.AgingReportComponent),
  },
  {
    path: routePath(ADDRESS.ticketsStatus),
    loadComponent: () =>
      import('./tickets-status-report/tickets-status-report.component').then((m) => m.TicketsStatusReportComponent),
  },
  {
    path: routePath(ADDRESS.ratings),
    loadComponent: () => import('./rating-report/rating-report.component').then((m) => m.RatingReportComponent),
  },
];
