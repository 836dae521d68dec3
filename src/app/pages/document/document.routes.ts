/*
 * Maps the addresses of the document screens to their components, whose code is only loaded when a
 * route needs it. Most routes come straight from `screenRoute`; those for requests go through
 * `request`, which adds data and the `inMenu` guard.
 */
import { Route, Routes } from '@angular/router';
import { ADDRESS, screenRoute } from '@core/addresses';
import { inMenu } from '@core/session/in-menu';

/**
 * The spread comes first, so the properties below replace those of the same name from
 * `screenRoute`. With "always", the guard runs again on every navigation to the route, even if
 * just its parameters change.
 */
const request = (address: string, loadComponent: Route['loadComponent'], data = {}): Route => ({
  ...screenRoute(address, loadComponent),
  data,
  canActivate: [inMenu],
  runGuardsAndResolvers: 'always',
});

/**
 * Shared by two routes, which differ in their address and in the `transaction` of their data:
 * "change" or "display".
 */
const requestList = () => import('./request/request-list.component').then((m) => m.RequestListComponent);

export const routes: Routes = [
  screenRoute(ADDRESS.programmeJoining, () =>
    import('./crp-signin/crp-signin.component').then((m) => m.CrpSigninComponent),
  ),
  screenRoute(ADDRESS.budgetImport, () =>
    import('./budget-importer/budget-importer.component').then((m) => m.BudgetImporterComponent),
  ),
  request(ADDRESS.requestCreate, () =>
    import('./request/request-create.component').then((m) => m.RequestCreateComponent),
  ),
  request(ADDRESS.requestChange, requestList, { transaction: 'change' }),
  request(ADDRESS.requestDisplay, requestList, { transaction: 'display' }),
  screenRoute(ADDRESS.welcomeLetter, () =>
    import('./welcome-letter/welcome-generator.component').then((m) => m.WelcomeGeneratorComponent),
  ),
  screenRoute(ADDRESS.inbox, () => import('./workflow/workflow.component').then((m) => m.WorkflowComponent)),
  screenRoute(ADDRESS.organizationalStructure, () =>
    import('./organizational-structure/organizational-structure.component').then(
      (m) => m.OrganizationalStructureComponent,
    ),
  ),
  screenRoute(ADDRESS.hoursClosure, () =>
    import('./closure/hours-closure/hours-closure.component').then((m) => m.HoursClosureComponent),
  ),
  screenRoute(ADDRESS.paymentClosure, () =>
    import('./closure/payment-hours-closure/payment-hours-closure.component').then(
      (m) => m.PaymentHoursClosureComponent,
    ),
  ),
];
