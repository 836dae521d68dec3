/*
 * Sends a real router through the shell's route table and checks what the guards ask the backend
 * and where the user ends up. Empty routes stand in for the screens, and a fake AppService writes
 * each question about parameters or rights into `asked`. Its answers depend on `workflow` and
 * `granted`, which are read at the moment of the call, so a test can change them between two
 * navigations.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { AppService } from '@core/backend/app.service';
import { local } from '@core/storage/storage';
import { of } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { routes } from './shell.routes';

// The guards are asked whatever the screens are, so each module has two without content.
const { two } = vi.hoisted(() => ({
  // Vitest moves the `vi.mock` calls above the imports, so their factories can only use a helper
  // that is hoisted too. `two('help')` gives the paths "help-1" and "help-2".
  two: (name: string, first = `${name}-1`) => ({
    routes: [first, `${name}-2`].map((path) => ({ path, children: [] })),
  }),
}));
// The layout's route has children and can do without a component. The home route has nothing else,
// and the router rejects a route without any content, so it gets an empty class.
vi.mock('./layout/layout.component', () => ({ LayoutComponent: undefined }));
vi.mock('./layout/home/home.component', () => ({ HomeComponent: class {} }));
// The first path must be the real inbox address, since the last test goes there.
vi.mock('./pages/document/document.routes', async () => {
  const { ADDRESS, routePath } = await import('@core/addresses');
  return two('document', routePath(ADDRESS.inbox));
});
vi.mock('./pages/profile/profile.routes', () => two('profile'));
vi.mock('./pages/crud/crud.routes', () => two('crud'));
vi.mock('./pages/help/help.routes', () => two('help'));
vi.mock('./custom/pages/dashboard/dashboard.routes', () => two('dashboard'));
vi.mock('./custom/pages/report/report.routes', () => two('report'));
vi.mock('./custom/pages/support/support.routes', () => two('support'));
vi.mock('./custom/pages/support-brisvale/support-brisvale.routes', () => two('brisvale'));
vi.mock('./custom/pages/resume/resume.routes', () => two('resume'));
vi.mock('./custom/pages/crud/crud.routes', () => two('custom'));

let asked: string[];
let workflow: 'Y' | 'N';
let granted: boolean;
let router: Router;

beforeEach(() => {
  [asked, workflow, granted] = [[], 'Y', true];
  const app = {
    getAppParameters: () => {
      asked.push('parameters');
      return of({ value: [{ Value: 'ALLOWWORKFLOW', DefaultValue: workflow }] });
    },
    getTransactionByUrl: (url: string) => {
      asked.push(url);
      // An empty list is how the backend answers when the role lacks the right.
      return of({ value: granted ? [{ ZV_AppTrx_ID: 1 }] : [] });
    },
    getUserProfile: () => of({ errors: [{ message: 'No' }] }),
    revokeToken: () => of({}),
  };
  // The first match wins, so the wildcard stands last. It also takes "/app/unknown", which no
  // module declares.
  const all = [
    { path: 'app', children: routes },
    { path: 'login', children: [] },
    { path: '**', children: [] },
  ];
  TestBed.configureTestingModule({ providers: [provideRouter(all), { provide: AppService, useValue: app }] });
  router = TestBed.inject(Router);
  // Storage outlives a test, so it is emptied before the signed-in user is put there.
  local.clear();
  local.set('access_token', 'token');
  local.set('roleID', '7');
});

/** Goes from screen to screen; what the last step asked of the backend. */
async function go(...screens: string[]): Promise<string[]> {
  for (const screen of screens) {
    // Emptied before each step, so the questions of the earlier screens don't count.
    asked = [];
    await router.navigateByUrl(screen.startsWith('/') ? screen : `/app/${screen}`);
  }
  return asked;
}

it.each([
  ['document-2', ['parameters']],
  ['profile-1', []],
  ['help-1', []],
  ...['crud', 'dashboard', 'report', 'support', 'brisvale', 'resume', 'custom'].map((name): [string, string[]] => [
    `${name}-1`,
    [`/#/app/${name}-1`],
  ]),
  ['unknown', []],
])('%s asks for %o', async (screen, questions) => {
  expect(await go(screen)).toEqual(questions);
  expect(router.url).toBe(`/app/${screen}`);
});

it('asks again for each screen of a module and for the same one with another query', async () => {
  // Both screens belong to one module, whose guards would not run again here without
  // `runGuardsAndResolvers`.
  expect(await go('report-1', 'report-2')).toEqual(['/#/app/report-2']);
  expect(await go('report-2?Mode=B')).toEqual(['/#/app/report-2']);
  granted = false;
  await go('report-1');
  // The way to the login can still be under way when the refused navigation settles, hence the
  // waiting.
  await vi.waitFor(() => expect(router.url).toBe('/login'));
});

// Each row is spread into arguments, so the inner array is `before`; an empty one goes straight to
// the inbox.
it.each([[[]], [[ADDRESS.home]], [['document-2']], [['report-1']]])(
  'keeps the inbox from those without the right, coming from %o',
  async (before) => {
    workflow = 'N';
    await go(...before, ADDRESS.inbox);
    await vi.waitFor(() => expect(router.url).toBe('/login'));
  },
);
