import { Route, Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';
import { inMenu } from '@core/session/in-menu';

const page = (address: string, loadComponent: Route['loadComponent']): Route => ({
  path: routePath(address),
  loadComponent,
});
const request = (address: string, loadComponent: Route['loadComponent'], data = {}): Route => ({
  ...page(address, loadComponent),
  data,
  canActivate: [inMenu],
  runGuardsAndResolvers: 'always',
});

const requestList = () => import('./request/request-list.component').then((m) => m.RequestListComponent);

export const routes: Routes = [
  page(ADDRESS.programmeJoining, () => import('./crp-signin/crp-signin.component').then((m) => m.CrpSigninComponent)),
  page(ADDRESS.budgetImport, () =>
    import('./budget-importer/budget-importer.component').then((m) => m.BudgetImporterComponent),
  ),
  request(ADDRESS.requestCreate, () =>
    import('./request/request-create.component').then((m) => m.RequestCreateComponent),
  ),
  request(ADDRESS.requestChange, requestList, { transaction: 'change' }),
  request(ADDRESS.requestDisplay, requestList, { transaction: 'display' }),
  page(ADDRESS.welcomeLetter, () =>
    import('./welcome-letter/welcome-generator.component').then((m) => m.WelcomeGeneratorComponent),
  ),
  page(ADDRESS.inbox, () => import('./workflow/workflow.component').then((m) => m.WorkflowComponent)),
  page(ADDRESS.organizationalStructure, () =>
    import('./organizational-structure/organizational-structure.component').then(
      (m) => m.OrganizationalStructureComponent,
    ),
  ),
  page(ADDRESS.hoursClosure, () =>
    import('./closure/hours-closure/hours-closure.component').then((m) => m.HoursClosureComponent),
  ),
  page(ADDRESS.paymentClosure, () =>
    import('./closure/payment-hours-closure/payment-hours-closure.component').then(
      (m) => m.PaymentHoursClosureComponent,
    ),
  ),
];
