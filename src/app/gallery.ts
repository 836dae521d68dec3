import { Routes } from '@angular/router';

/** The widget gallery is part of development and test builds only, where gallery.dev.ts takes this file's place. */
export const galleryRoutes: Routes = [];
