import { Route, Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';
import type { TabbedRegister } from './record-tabs.component';

/** The route of a register with tabs. Its definition is loaded together with the screen. */
const tabbed = <F extends object, R extends object, E extends object>(
  address: string,
  load: () => Promise<TabbedRegister<F, R, E>>,
): Route => ({
  path: routePath(address),
  loadChildren: async () => {
    const [{ RecordTabsComponent: component }, definition] = await Promise.all([
      import('./record-tabs.component'),
      load(),
    ]);
    return [{ path: '', component, data: { definition } }];
  },
});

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
  tabbed(ADDRESS.partnerUsers, () =>
    import('./business-partner-user/business-partner-user').then((m) => m.partnerUserScreen),
  ),
  tabbed(ADDRESS.internalUsers, () => import('./user/user').then((m) => m.internalUserScreen)),
  tabbed(ADDRESS.userGroups, () => import('./user-group/user-group').then((m) => m.userGroupScreen)),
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
