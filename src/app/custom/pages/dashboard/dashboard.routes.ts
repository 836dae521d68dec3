import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';
import { inMenu } from '@core/session/in-menu';

const incomeStatement = () =>
  import('./income-statement/income-statement.component').then((m) => m.IncomeStatementComponent);

export const routes: Routes = [
  {
    path: routePath(ADDRESS.salesDashboard),
    loadComponent: () => import('./sales/sale.component').then((m) => m.SaleComponent),
  },
  {
    path: routePath(ADDRESS.costDashboard),
    loadComponent: () => import('./costs/cost.component').then((m) => m.CostComponent),
  },
  { path: routePath(ADDRESS.incomeStatement), loadComponent: incomeStatement },
  { path: routePath(ADDRESS.secondIncomeStatement), loadComponent: incomeStatement },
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
  {
    path: routePath(ADDRESS.webStoreMonitor),
    loadComponent: () => import('./monitor/monitoring.component').then((m) => m.MonitoringComponent),
  },
  {
    path: routePath(ADDRESS.taxMonitor),
    loadComponent: () =>
      import('./tax-monitor/brisvale-tax-monitor.component').then((m) => m.BrisvaleTaxMonitorComponent),
  },
  {
    path: routePath(ADDRESS.capacityDemand),
    canActivate: [inMenu],
    runGuardsAndResolvers: 'paramsOrQueryParamsChange',
    loadComponent: () => import('./capacity/capacity-demand.component').then((m) => m.CapacityDemandComponent),
  },
  {
    path: routePath(ADDRESS.connectionHistory),
    loadComponent: () => import('./connections/user-history.component').then((m) => m.UserHistoryComponent),
  },
];
