/*
 * Connects the addresses of the sales area with their screens. Each entry loads its module through
 * a dynamic import inside a function, so a report is fetched only when that function is called.
 */
import { Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';
import { listRoute } from '@lists/list-route';

/**
 * The goal import is a component and not a list, hence `screenRoute`. Both points reports share
 * one module, where `pointsOf` gives the definition for the kind named.
 */
export const routes: Routes = [
  listRoute(ADDRESS.salesOrders, () => import('./report-order/report-order').then((m) => m.orders)),
  listRoute(ADDRESS.quotations, () => import('./report-quotation/report-quotation').then((m) => m.quotations)),
  listRoute(ADDRESS.pendingBilling, () => import('./report-billing/report-billing').then((m) => m.pendingBilling)),
  listRoute(ADDRESS.salesGoals, () => import('./report-goal/report-goal').then((m) => m.goals)),
  screenRoute(ADDRESS.goalImport, () =>
    import('./import-goal/import-goal.component').then((m) => m.ImportGoalComponent),
  ),
  listRoute(ADDRESS.customers, () => import('./report-customer/report-customer').then((m) => m.customers)),
  listRoute(ADDRESS.customerPoints, () => import('./report-crp/report-crp').then((m) => m.pointsOf('customer'))),
  listRoute(ADDRESS.representativePoints, () =>
    import('./report-crp/report-crp').then((m) => m.pointsOf('representative')),
  ),
];
