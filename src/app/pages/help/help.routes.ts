import { Routes } from '@angular/router';

/** Open to everybody: they stand in the shell and, for those who aren't signed in, at the root. */
export const routes: Routes = [
  {
    path: 'b44eb915-1e03-49c5-bbb4-02d0d54e8433',
    loadComponent: () => import('./help.component').then((m) => m.HelpComponent),
  },
  {
    path: 'b92c83f3-8e0c-4f9b-97b7-2ac9935fac5b',
    loadComponent: () => import('./feedback/feedback.component').then((m) => m.FeedbackComponent),
  },
  {
    path: 'b2867e76-75d4-409a-bd2e-37b0ef0b33fe',
    loadComponent: () => import('./about/about.component').then((m) => m.AboutComponent),
  },
  {
    path: '2c7cb8c6-2cc0-4460-97c2-f43467e96c76',
    loadComponent: () => import('./maintenance/maintenance.component').then((m) => m.MaintenanceComponent),
  },
];
