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
  {
    path: routePath(ADDRESS.qat),
    loadComponent: () => import('./qat-report/qat-report.component').then((m) => m.QatReportComponent),
  },
  {
    path: routePath(ADDRESS.notesAudit),
    loadComponent: () =>
      import('./notes-audit-report/notes-audit-report.component').then((m) => m.NotesAuditReportComponent),
  },
  {
    path: routePath(ADDRESS.costBilled),
    loadComponent: () =>
      import('./cost-billed-report/cost-billed-report.component').then((m) => m.CostBilledDMReportComponent),
  },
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
