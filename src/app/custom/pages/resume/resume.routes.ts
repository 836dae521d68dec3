import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.resume),
    loadComponent: () => import('./professional-profile.component').then((m) => m.ProfessionalProfileComponent),
  },
];
