/*
 * Leads the resume address to the editor, whose code loads on demand.
 */
import { Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';

export const routes: Routes = [
  screenRoute(ADDRESS.resume, () =>
    import('./professional-profile.component').then((m) => m.ProfessionalProfileComponent),
  ),
];
