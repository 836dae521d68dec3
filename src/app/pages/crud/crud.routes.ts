import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.externalSystems),
    loadComponent: () => import('./external-system/external-system.component').then((m) => m.ExternalSystemComponent),
  },
];
