/*
 * Loads the gallery's routes on demand, when the path is first opened.
 */
import { Routes } from '@angular/router';

export const galleryRoutes: Routes = [{ path: 'gallery', loadChildren: () => import('./gallery/gallery.routes') }];
