/*
 * Checks three route guards against a fake backend, with the real session services and real
 * storage around them. A test sets the backend's next answer, runs a guard through ask() and then
 * looks at the decision, at the recorded requests and at whether the access token is still stored.
 * That token is the sign of a session that goes on or has ended.
 */
import { TestBed } from '@angular/core/testing';
import { CanActivateFn, provideRouter, UrlTree } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { AppService } from '@core/backend/app.service';
import { local, session } from '@core/storage/storage';
import { isObservable, lastValueFrom, Observable, of, throwError } from 'rxjs';
import { beforeEach, describe, expect, it } from 'vitest';
import { authGuard, transactionGuard, workflowGuard } from './guards';

/** A fake backend with the requests that the guards send. */
const backend = {
  asked: [] as string[],
  answer: of({ value: [] }) as Observable<unknown>,
};
/**
 * Each method reads backend.answer when it is called, so a test can change the answer after the
 * providers are set up. Requests for parameters aren't recorded.
 */
const app = {
  getAppParameters: () => backend.answer,
  getTransactionByUrl: (url: string) => (backend.asked.push(url), backend.answer),
  getUserProfile: () => (backend.asked.push('profile'), backend.answer),
  revokeToken: () => of({}),
};

/**
 * Guards call inject() and so need an injection context. Some answer at once and others with an
 * observable, and both end up as a plain value here; the route stays empty because these guards
 * use only the address.
 */
async function ask(guard: CanActivateFn, url: string): Promise<unknown> {
  const decision = TestBed.runInInjectionContext(() => guard({} as never, { url } as never));
  return isObservable(decision) ? lastValueFrom(decision) : decision;
}

beforeEach(() => {
  local.clear();
  session.clear();
  local.set('access_token', 'token');
  // Without a role a token alone doesn't count as signed in, and authGuard would send the user to
  // the sign-in.
  local.set('roleID', '7');
  Object.assign(backend, { asked: [], answer: of({ value: [] }) });
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: '**', children: [] }]), { provide: AppService, useValue: app }],
  });
});

describe('authGuard', () => {
  it('sends a stranger to the sign-in and remembers where he wanted to go', async () => {
    local.remove('access_token');
    const decision = await ask(authGuard, '/app/r?Mode=A');
    expect(String(decision as UrlTree)).toBe('/login');
    expect(session.get('loginUrl')).toBe('/app/r?Mode=A');
    // The access token is still missing here; a stored access_url is enough to pass.
    local.set('access_url', '/app/r');
    expect(await ask(authGuard, '/app/r')).toBe(true);
  });

  it.each([
    [401, false],
    [0, true],
    [500, true],
  ])(
    'lets a signed-in user in at once; a profile that fails with %s leaves him signed in: %s',
    async (status, stays) => {
      backend.answer = throwError(() => ({ status }));
      // Even a 401 gives true, since the guard doesn't wait for the profile. The failure shows
      // only in the token afterwards.
      expect(await ask(authGuard, '/app/r')).toBe(true);
      expect(!!local.get('access_token')).toBe(stays);
    },
  );
});

describe('transactionGuard', () => {
  // The last two values are the decision and whether the token stays. An unknown screen ends the
  // session, while a status of 500 refuses the screen but keeps the user signed in.
  it.each([
    ['a known screen', of({ value: [{ ZV_AppTrx_ID: 1 }] }), true, true],
    ['an unknown one', of({ value: [] }), false, false],
    ['a failure', throwError(() => ({ status: 500 })), false, true],
    ['a refused token', throwError(() => ({ status: 401 })), false, false],
  ])('%s', async (_, answer, admitted, stays) => {
    backend.answer = answer;
    expect(await ask(transactionGuard, "/app/r;x=' or 1 eq 1?Mode=A")).toBe(admitted);
    // The address is cut at the first ";", so neither the added condition nor the query reaches
    // the backend, and there is exactly one request.
    expect(backend.asked).toEqual(['/#/app/r']);
    expect(!!local.get('access_token')).toBe(stays);
  });
});

describe('workflowGuard', () => {
  const allowed = (DefaultValue: string) => of({ value: [{ Value: 'ALLOWWORKFLOW', DefaultValue }] });

  // The right matters only when the path itself names the inbox, not the query. An empty list
  // still counts as an answer and fails for want of the parameter, whereas an answer with errors
  // refuses even a document.
  it.each([
    ['the inbox', `${ADDRESS.inbox}?x=1`, allowed('Y'), true],
    ['the inbox without the right', ADDRESS.inbox, allowed('N'), false],
    ['a document without the right', '/app/document', allowed('N'), true],
    ['a document whose query names the inbox', `/app/document?from=${ADDRESS.inbox}`, allowed('N'), true],
    ['no parameters at all', ADDRESS.inbox, of({ value: [] }), false],
    ['an answer with errors', '/app/document', of({ errors: [{ message: 'No' }] }), false],
  ])('%s', async (_, url, answer, admitted) => {
    backend.answer = answer;
    expect(await ask(workflowGuard, url)).toBe(admitted);
    // In these cases a refusal also ends the session, so one expected value serves for both
    // checks.
    expect(!!local.get('access_token')).toBe(admitted);
  });
});
