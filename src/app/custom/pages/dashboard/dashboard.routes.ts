import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.salesDashboard),
    loadComponent: () => import('./sales/sale.component').then((m) => m.SaleComponent),
  },
  {
    path: routePath(ADDRESS.costDashboard),
    loadComponent: () => import('./costs/cost.component').then((m) => m.CostComponent),
  },
  {
    path: routePath(ADDRESS.incomeStatement),
    loadComponent: () =>
      import('./income-statement/income-statement.component').then((m) => m.IncomeStatementComponent),
  },
  {
    path: routePath(ADDRESS.secondIncomeStatement),
    loadComponent: () =>
      import('./income-statement/income-statement.component').then((m) => m.IncomeStatementComponent),
  },
  {
    path: routePath(ADDRESS.supportDashboard),
    loadComponent: () =>
      import('./support/outsourcing-dashboard.component').then((m) => m.OutsourcingDashboardComponent),
  },
  {
    path: routePath(ADDRESS.consultantIndicators),
    loadComponent: () =>
      import('./consultants/outsourcing-dashboard2.component').then((m) => m.OutsourcingDashboard2Component),
  },
  {
    path: routePath(ADDRESS.managerIndicators),
    loadComponent: () =>
      import('./managers/indicators-delivery-manager.component').then((m) => m.IndicatorsDeliveryManagerComponent),
  },
];
