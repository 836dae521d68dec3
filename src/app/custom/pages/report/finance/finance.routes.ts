import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.accountsReceivable),
    loadComponent: () => import('./report-accounts/report-accounts.component').then((m) => m.ReportAccountsComponent),
  },
  {
    path: routePath(ADDRESS.invoices),
    loadComponent: () => import('./report-invoice/report-invoice.component').then((m) => m.ReportInvoiceComponent),
  },
  {
    path: routePath(ADDRESS.dailyReimbursements),
    loadComponent: () =>
      import('./report-daily-reimbursement/report-daily-reimbursement.component').then(
        (m) => m.ReportDailyReimbursementComponent,
      ),
  },
];
