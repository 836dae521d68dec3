import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.profile),
    loadComponent: () => import('./profile.component').then((m) => m.ProfileComponent),
  },
];
