import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

/**
 * The help pages are open to everybody. So their routes exist twice: inside the layout for signed-in users, and without it for
 * everybody else.
 */
export const routes: Routes = [
  {
    path: routePath(ADDRESS.help),
    loadComponent: () => import('./help.component').then((m) => m.HelpComponent),
  },
  {
    path: routePath(ADDRESS.feedback),
    loadComponent: () => import('./feedback/feedback.component').then((m) => m.FeedbackComponent),
  },
  {
    path: routePath(ADDRESS.about),
    loadComponent: () => import('./about/about.component').then((m) => m.AboutComponent),
  },
  {
    path: routePath(ADDRESS.maintenance),
    loadComponent: () => import('./maintenance/maintenance.component').then((m) => m.MaintenanceComponent),
  },
];
