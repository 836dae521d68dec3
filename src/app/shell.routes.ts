import { CanActivateFn, Route, Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';
import { routes as customAdministration } from './custom/pages/crud/crud.routes';
import { routes as dashboards } from './custom/pages/dashboard/dashboard.routes';
import { routes as reports } from './custom/pages/report/report.routes';
import { routes as resume } from './custom/pages/resume/resume.routes';
import { routes as brisvaleSupport } from './custom/pages/support-brisvale/support-brisvale.routes';
import { routes as support } from './custom/pages/support/support.routes';
import { authGuard, transactionGuard, unsentGuard, workflowGuard } from './layout/guards';
import { HomeComponent } from './layout/home/home.component';
import { LayoutComponent } from './layout/layout.component';
import { ReloadComponent } from './layout/reload.component';
import { routes as administration } from './pages/crud/crud.routes';
import { routes as documents } from './pages/document/document.routes';
import { routes as help } from './pages/help/help.routes';
import { routes as profile } from './pages/profile/profile.routes';

/**
 * The screens of a module. All ask before typed text is lost. Without the last setting moving between two of them would ask no
 * guard.
 */
const module = (screens: Routes, ...canActivate: CanActivateFn[]): Route => ({
  path: '',
  children: screens.map((screen) => ({ canDeactivate: [unsentGuard], ...screen })),
  canActivate,
  runGuardsAndResolvers: 'always',
});

/**
 * Everything under "/app". The modules all stand on the empty path: the first one that declares an address opens it, and
 * an address that none declares falls through to the error page. Their tables are imported, since the router would fetch
 * them one after another; so a route file imports no screen, but names each in `loadComponent`.
 */
export const routes: Routes = [
  {
    path: '',
    component: LayoutComponent,
    children: [
      module([{ path: routePath(ADDRESS.home), component: HomeComponent }], authGuard),
      { path: routePath(ADDRESS.reload), component: ReloadComponent, canActivate: [authGuard] },
      module(documents, authGuard, workflowGuard),
      module(profile, authGuard),
      module(administration, authGuard, transactionGuard),
      module(help),
      // The firm's own modules.
      ...[dashboards, reports, support, brisvaleSupport, resume, customAdministration].map((screens) =>
        module(screens, authGuard, transactionGuard),
      ),
    ],
  },
];
