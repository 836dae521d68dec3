import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

const points = () => import('./report-crp/report-crp.component').then((m) => m.ReportCrpComponent);

export const routes: Routes = [
  {
    path: routePath(ADDRESS.salesOrders),
    loadComponent: () => import('./report-order/report-order.component').then((m) => m.ReportOrderComponent),
  },
  {
    path: routePath(ADDRESS.quotations),
    loadComponent: () =>
      import('./report-quotation/report-quotation.component').then((m) => m.ReportQuotationComponent),
  },
  {
    path: routePath(ADDRESS.pendingBilling),
    loadComponent: () => import('./report-billing/report-billing.component').then((m) => m.ReportBillingComponent),
  },
  {
    path: routePath(ADDRESS.salesGoals),
    loadComponent: () => import('./report-goal/report-goal.component').then((m) => m.ReportGoalComponent),
  },
  {
    path: routePath(ADDRESS.goalImport),
    loadComponent: () => import('./import-goal/import-goal.component').then((m) => m.ImportGoalComponent),
  },
  {
    path: routePath(ADDRESS.customers),
    loadComponent: () => import('./report-customer/report-customer.component').then((m) => m.ReportCustomerComponent),
  },
  { path: routePath(ADDRESS.customerPoints), loadComponent: points, data: { owner: 'customer' } },
  { path: routePath(ADDRESS.representativePoints), loadComponent: points, data: { owner: 'representative' } },
];
