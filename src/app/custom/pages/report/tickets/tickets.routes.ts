import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';
import { listRoute } from '../list-route';

export const routes: Routes = [
  listRoute(ADDRESS.aging, () => import('./aging-report/aging-report').then((m) => m.aging)),
  listRoute(ADDRESS.ticketsStatus, () =>
    import('./tickets-status-report/tickets-status-report').then((m) => m.ticketsStatus),
  ),
  listRoute(ADDRESS.ratings, () => import('./rating-report/rating-report').then((m) => m.rating)),
  listRoute(ADDRESS.qat, () => import('./qat-report/qat-report').then((m) => m.qat)),
  listRoute(ADDRESS.notesAudit, () => import('./notes-audit-report/notes-audit-report').then((m) => m.notesAudit)),
  listRoute(ADDRESS.costBilled, () => import('./cost-billed-report/cost-billed-report').then((m) => m.costBilled)),
  {
    path: routePath(ADDRESS.metricCalculator),
    loadComponent: () => import('./metric-report/metric-report.component').then((m) => m.MetricReportComponent),
  },
  {
    path: routePath(ADDRESS.consolidatedTickets),
    loadComponent: () =>
      import('./consolidated-tickets-report/consolidated-tickets-report.component').then(
        (m) => m.ConsolidatedTicketsReportComponent,
      ),
  },
  {
    path: routePath(ADDRESS.brisvaleRatings),
    loadComponent: () =>
      import('./rating-report-brisvale/rating-report-brisvale.component').then((m) => m.RatingReportBrisvaleComponent),
  },
  {
    path: routePath(ADDRESS.brisvaleKpis),
    loadComponent: () => import('./brisvale-kpis/brisvale-kpis.component').then((m) => m.BrisvaleKpisComponent),
  },
];
