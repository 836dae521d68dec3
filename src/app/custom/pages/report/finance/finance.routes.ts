/*
 * Routes of the finance reports, each loading its code only when it is opened. Two name just a
 * list definition, while the daily reimbursements bring a component of their own.
 */
import { Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';
import { listRoute } from '@lists/list-route';

export const routes: Routes = [
  listRoute(ADDRESS.accountsReceivable, () => import('./report-accounts/report-accounts').then((m) => m.receivables)),
  listRoute(ADDRESS.invoices, () => import('./report-invoice/report-invoice').then((m) => m.invoices)),
  screenRoute(ADDRESS.dailyReimbursements, () =>
    import('./report-daily-reimbursement/report-daily-reimbursement.component').then(
      (m) => m.ReportDailyReimbursementComponent,
    ),
  ),
];
