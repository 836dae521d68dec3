import { Route, Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';
import { inMenu } from '@core/session/in-menu';

const request = (address: string, loadComponent: Route['loadComponent'], data = {}): Route => ({
  path: routePath(address),
  loadComponent,
  data,
  canActivate: [inMenu],
  runGuardsAndResolvers: 'always',
});

const requestList = () => import('./request/request-list.component').then((m) => m.RequestListComponent);

export const routes: Routes = [
  {
    path: routePath(ADDRESS.programmeJoining),
    loadComponent: () => import('./crp-signin/crp-signin.component').then((m) => m.CrpSigninComponent),
  },
  {
    path: routePath(ADDRESS.budgetImport),
    loadComponent: () => import('./budget-importer/budget-importer.component').then((m) => m.BudgetImporterComponent),
  },
  request(ADDRESS.requestCreate, () =>
    import('./request/request-create.component').then((m) => m.RequestCreateComponent),
  ),
  request(ADDRESS.requestChange, requestList, { transaction: 'change' }),
  request(ADDRESS.requestDisplay, requestList, { transaction: 'display' }),
  {
    path: routePath(ADDRESS.welcomeLetter),
    loadComponent: () =>
      import('./welcome-letter/welcome-generator.component').then((m) => m.WelcomeGeneratorComponent),
  },
  {
    path: routePath(ADDRESS.inbox),
    loadComponent: () => import('./workflow/workflow.component').then((m) => m.WorkflowComponent),
  },
  {
    path: routePath(ADDRESS.organizationalStructure),
    loadComponent: () =>
      import('./organizational-structure/organizational-structure.component').then(
        (m) => m.OrganizationalStructureComponent,
      ),
  },
  {
    path: routePath(ADDRESS.hoursClosure),
    loadComponent: () => import('./closure/hours-closure/hours-closure.component').then((m) => m.HoursClosureComponent),
  },
  {
    path: routePath(ADDRESS.paymentClosure),
    loadComponent: () =>
      import('./closure/payment-hours-closure/payment-hours-closure.component').then(
        (m) => m.PaymentHoursClosureComponent,
      ),
  },
];
