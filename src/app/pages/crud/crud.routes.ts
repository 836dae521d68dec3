/*
 * Maps the addresses of these screens to code that is loaded on demand. Screens with a component
 * of their own use screenRoute, while the users and user groups use listRoute, which gets a screen
 * definition and the component to show it in. Each import() is wrapped in a function, so nothing
 * is requested until that function is called.
 */
import { Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';
import { listRoute } from '@lists/list-route';

/**
 * Shared by the listRoute entries; repeated calls get the module that is already loaded.
 */
const tabs = () => import('./record-tabs.component').then((m) => m.RecordTabsComponent);

export const routes: Routes = [
  screenRoute(ADDRESS.accessRoles, () =>
    import('./access-role/access-role.component').then((m) => m.AccessRoleComponent),
  ),
  screenRoute(ADDRESS.businessPartners, () =>
    import('./business-partner/business-partner.component').then((m) => m.BusinessPartnerComponent),
  ),
  listRoute(
    ADDRESS.partnerUsers,
    () => import('./business-partner-user/business-partner-user').then((m) => m.partnerUserScreen),
    tabs,
  ),
  listRoute(ADDRESS.internalUsers, () => import('./user/user').then((m) => m.internalUserScreen), tabs),
  listRoute(ADDRESS.userGroups, () => import('./user-group/user-group').then((m) => m.userGroupScreen), tabs),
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
