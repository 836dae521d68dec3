import { Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';

/**
 * The help pages are open to everybody. So their routes exist twice: inside the layout for signed-in users, and without it for
 * everybody else.
 */
export const routes: Routes = [
  screenRoute(ADDRESS.help, () => import('./help.component').then((m) => m.HelpComponent)),
  screenRoute(ADDRESS.feedback, () => import('./feedback/feedback.component').then((m) => m.FeedbackComponent)),
  screenRoute(ADDRESS.about, () => import('./about/about.component').then((m) => m.AboutComponent)),
  screenRoute(ADDRESS.maintenance, () =>
    import('./maintenance/maintenance.component').then((m) => m.MaintenanceComponent),
  ),
];
