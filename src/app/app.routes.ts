import { Routes } from '@angular/router';
import { galleryRoutes } from './gallery';

export const routes: Routes = [
  { path: 'app', loadChildren: () => import('./shell.routes').then((m) => m.routes) },
  ...galleryRoutes,
];
