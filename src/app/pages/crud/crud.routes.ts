import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.accessRoles),
    loadComponent: () => import('./access-role/access-role.component').then((m) => m.AccessRoleComponent),
  },
  {
    path: routePath(ADDRESS.businessPartners),
    loadComponent: () =>
      import('./business-partner/business-partner.component').then((m) => m.BusinessPartnerComponent),
  },
  {
    path: routePath(ADDRESS.partnerUsers),
    loadComponent: () =>
      import('./business-partner-user/business-partner-user.component').then((m) => m.BusinessPartnerUserComponent),
  },
  {
    path: routePath(ADDRESS.internalUsers),
    loadComponent: () => import('./user/user.component').then((m) => m.UserComponent),
  },
  {
    path: routePath(ADDRESS.userGroups),
    loadComponent: () => import('./user-group/user-group.component').then((m) => m.UserGroupComponent),
  },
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
