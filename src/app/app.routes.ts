import { Routes } from '@angular/router';
import { galleryRoutes } from './gallery';

export const routes: Routes = [...galleryRoutes];
