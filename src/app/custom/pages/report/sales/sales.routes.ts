import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.salesOrders),
    loadComponent: () => import('./report-order/report-order.component').then((m) => m.ReportOrderComponent),
  },
];
