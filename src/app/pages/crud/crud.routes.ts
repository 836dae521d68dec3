import { Route, Routes } from '@angular/router';
import { ADDRESS, routePath, screenRoute } from '@core/addresses';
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
  screenRoute(ADDRESS.accessRoles, () =>
    import('./access-role/access-role.component').then((m) => m.AccessRoleComponent),
  ),
  screenRoute(ADDRESS.businessPartners, () =>
    import('./business-partner/business-partner.component').then((m) => m.BusinessPartnerComponent),
  ),
  tabbed(ADDRESS.partnerUsers, () =>
    import('./business-partner-user/business-partner-user').then((m) => m.partnerUserScreen),
  ),
  tabbed(ADDRESS.internalUsers, () => import('./user/user').then((m) => m.internalUserScreen)),
  tabbed(ADDRESS.userGroups, () => import('./user-group/user-group').then((m) => m.userGroupScreen)),
  screenRoute(ADDRESS.externalSystems, () =>
    import('./external-system/external-system.component').then((m) => m.ExternalSystemComponent),
  ),
  screenRoute(ADDRESS.certificates, () =>
    import('./certificate/certificate.component').then((m) => m.CertificateComponent),
  ),
  screenRoute(ADDRESS.organizationImport, () =>
    import('./organization-import/organization-import.component').then((m) => m.OrganizationImportComponent),
  ),
];
