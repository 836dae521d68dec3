/*
 * Defines a single route, whose component is imported through a callback.
 */
import { Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';

export const routes: Routes = [
  screenRoute(ADDRESS.profile, () => import('./profile.component').then((m) => m.ProfileComponent)),
];
