import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.externalSystems),
    loadComponent: () => import('./external-system/external-system.component').then((m) => m.ExternalSystemComponent),
  },
  {
    path: routePath(ADDRESS.certificates),
    loadComponent: () => import('./certificate/certificate.component').then((m) => m.CertificateComponent),
  },
  {
    path: routePath(ADDRESS.organizationImport),
    loadComponent: () =>
      import('./organization-import/organization-import.component').then((m) => m.OrganizationImportComponent),
  },
];
