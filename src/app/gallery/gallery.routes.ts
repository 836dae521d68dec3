/*
 * Nests the pages of all groups, flattened, as children of the GalleryComponent route.
 */
import { Routes } from '@angular/router';
import { GalleryComponent } from './gallery.component';
import { groups } from './pages';

export default [
  { path: '', component: GalleryComponent, children: groups.flatMap(({ pages }) => pages) },
] satisfies Routes;
