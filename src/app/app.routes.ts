import { Routes } from '@angular/router';
import { galleryRoutes } from './gallery';
import { ErrorComponent } from './pages/error/error.component';
import { LoginComponent } from './pages/login/login.component';

export const routes: Routes = [
  ...galleryRoutes,
  { path: '', pathMatch: 'full', redirectTo: 'login' },
  { path: 'login', component: LoginComponent },
  { path: 'app', loadChildren: () => import('./shell.routes').then((m) => m.routes) },
  { path: 'error', component: ErrorComponent },
  // The help pages also open without sign-in and without the layout. They stand behind the others, which would wait for
  // this file otherwise.
  { path: '', loadChildren: () => import('./pages/help/lone-help.routes').then((m) => m.routes) },
  { path: '**', component: ErrorComponent },
];
