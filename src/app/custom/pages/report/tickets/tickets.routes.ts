/*
 * Connects the addresses of the ticket reports with their code. Reports made with listRoute supply
 * a list definition, such as ticketsStatus, and those made with screenRoute supply a component
 * class of their own.
 */
import { Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';
import { listRoute } from '@lists/list-route';

/**
 * Each report is imported inside a function, so its code can be split off and fetched when that
 * function is called. A normal import at the top would pull it in together with the routes. The
 * names after the arrows are exports of those modules and must change with them.
 */
export const routes: Routes = [
  listRoute(ADDRESS.aging, () => import('./aging-report/aging-report').then((m) => m.aging)),
  listRoute(ADDRESS.ticketsStatus, () =>
    import('./tickets-status-report/tickets-status-report').then((m) => m.ticketsStatus),
  ),
  listRoute(ADDRESS.ratings, () => import('./rating-report/rating-report').then((m) => m.rating)),
  listRoute(ADDRESS.qat, () => import('./qat-report/qat-report').then((m) => m.qat)),
  listRoute(ADDRESS.notesAudit, () => import('./notes-audit-report/notes-audit-report').then((m) => m.notesAudit)),
  listRoute(ADDRESS.costBilled, () => import('./cost-billed-report/cost-billed-report').then((m) => m.costBilled)),
  screenRoute(ADDRESS.metricCalculator, () =>
    import('./metric-report/metric-report.component').then((m) => m.MetricReportComponent),
  ),
  screenRoute(ADDRESS.consolidatedTickets, () =>
    import('./consolidated-tickets-report/consolidated-tickets-report.component').then(
      (m) => m.ConsolidatedTicketsReportComponent,
    ),
  ),
  screenRoute(ADDRESS.brisvaleRatings, () =>
    import('./rating-report-brisvale/rating-report-brisvale.component').then((m) => m.RatingReportBrisvaleComponent),
  ),
  screenRoute(ADDRESS.brisvaleKpis, () =>
    import('./brisvale-kpis/brisvale-kpis.component').then((m) => m.BrisvaleKpisComponent),
  ),
];
