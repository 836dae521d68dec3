/*
 * Connects the dashboard addresses with their screens. Each component comes through a dynamic
 * import, which keeps its code out of the bundle that holds this list.
 */
import { Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';
import { inMenu } from '@core/session/in-menu';

/**
 * Two addresses share this loader, so a change to the component shows under both.
 */
const incomeStatement = () =>
  import('./income-statement/income-statement.component').then((m) => m.IncomeStatementComponent);

/**
 * Capacity demand spreads its route first, so the guard given after it wins over one already set
 * there. Its guard also runs again when only the query parameters change, which Angular doesn't do
 * by default.
 */
export const routes: Routes = [
  screenRoute(ADDRESS.salesDashboard, () => import('./sales/sale.component').then((m) => m.SaleComponent)),
  screenRoute(ADDRESS.costDashboard, () => import('./costs/cost.component').then((m) => m.CostComponent)),
  screenRoute(ADDRESS.incomeStatement, incomeStatement),
  screenRoute(ADDRESS.secondIncomeStatement, incomeStatement),
  screenRoute(ADDRESS.supportDashboard, () =>
    import('./support/outsourcing-dashboard.component').then((m) => m.OutsourcingDashboardComponent),
  ),
  screenRoute(ADDRESS.consultantIndicators, () =>
    import('./consultants/outsourcing-dashboard2.component').then((m) => m.OutsourcingDashboard2Component),
  ),
  screenRoute(ADDRESS.managerIndicators, () =>
    import('./managers/indicators-delivery-manager.component').then((m) => m.IndicatorsDeliveryManagerComponent),
  ),
  screenRoute(ADDRESS.webStoreMonitor, () =>
    import('./monitor/monitoring.component').then((m) => m.MonitoringComponent),
  ),
  screenRoute(ADDRESS.taxMonitor, () =>
    import('./tax-monitor/brisvale-tax-monitor.component').then((m) => m.BrisvaleTaxMonitorComponent),
  ),
  {
    ...screenRoute(ADDRESS.capacityDemand, () =>
      import('./capacity/capacity-demand.component').then((m) => m.CapacityDemandComponent),
    ),
    canActivate: [inMenu],
    runGuardsAndResolvers: 'paramsOrQueryParamsChange',
  },
  screenRoute(ADDRESS.connectionHistory, () =>
    import('./connections/user-history.component').then((m) => m.UserHistoryComponent),
  ),
];
