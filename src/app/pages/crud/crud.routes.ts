import { Routes } from '@angular/router';

export const routes: Routes = [
  {
    path: '7d29f128-285f-47a3-82f8-be6288f7a024',
    loadComponent: () => import('./external-system/external-system.component').then((m) => m.ExternalSystemComponent),
  },
];
