/*
 * Runs the real client, token refresh and session against a simulated server. A test starts calls,
 * takes the open requests with `sent`, and answers or refuses them by hand, so it decides the
 * order in which refusals, renewals and sign-outs meet. The tokens live in `localStorage`, which
 * the tests also change directly to play another tab or user. Much of the checking is about what
 * must not happen: a second renewal, a repeat under another user's token, or a late answer
 * reaching a caller.
 */
import { HttpEventType, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { concat, EmptyError, firstValueFrom } from 'rxjs';
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { AppEnvService } from '../environment/app-env.service';
import { OwnSession } from '../session/own-session';
import { AppService } from './app.service';
import { HttpClientService } from './http-client.service';

const expired = { errors: [{ type: 'com.zv.tessera.oauth2', message: 'Expired' }] };
/**
 * `user_id` is the same user as the one stored in `beforeEach`, so the renewal belongs to the
 * signed-in user.
 */
const renewed = { access_token: 'A2', refresh_token: 'R2', token_type: 'Bearer', expires_in: 60, user_id: 7 };

describe('HttpClientService', () => {
  let client: HttpClientService;
  let server: HttpTestingController;

  beforeEach(() => {
    localStorage.clear();
    sessionStorage.clear();
    Object.assign(localStorage, { access_token: 'A1', refresh_token: 'R1', user_id: '7', roleID: '5' });
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    // Without a configuration the client fails every backend call before sending it.
    TestBed.inject(AppEnvService).setConfiguration({
      timeout: '1000',
      client: 'id',
      password: 'secret',
      source_system: 'portal',
    });
    client = TestBed.inject(HttpClientService);
    server = TestBed.inject(HttpTestingController);
  });

  /** Sends a read and returns an array that collects its answer, error and completion. */
  function read(entity: string, timeout?: number): unknown[] {
    // The array is returned at once and filled later, so tests can look at it again after each
    // step.
    const end: unknown[] = [];
    client.odata(entity, { timeout }).subscribe({
      next: ({ value }) => end.push(value),
      error: (failure) => end.push(failure),
    });
    return end;
  }
  // `match` also removes the requests it returns, so each call gives only those sent since the
  // last one, and `verify` ignores those already taken.
  const sent = (part: string): TestRequest[] => server.match(({ url }) => url.includes(part));
  const refuse = (request: TestRequest) => request.flush(expired, { status: 401, statusText: 'Unauthorized' });
  const tokenOf = ({ request }: TestRequest) => request.headers.get('Authorization');

  it('names the portal in every call, and the user and his role in those that need them', () => {
    client.odata('Menus').subscribe();
    client.put('Profiles(7)', {}, { withRole: false }).subscribe();
    client.odataNoAuth('Configurations').subscribe();
    const names = ['SourceSystem', 'Authorization', 'RoleID'];
    const requests = sent('/odata/');
    requests.forEach((request) => request.flush({}));
    expect(requests.map(({ request }) => names.map((name) => request.headers.get(name)))).toEqual([
      ['portal', 'Bearer A1', '5'],
      ['portal', 'Bearer A1', null],
      ['portal', null, null],
    ]);
  });

  it('waits while another tab renews the tokens, and then uses those', async () => {
    let release!: () => void;
    const otherTab = new Promise<void>((resolve) => (release = resolve));
    // Stands in for the browser's lock: the work starts only once the other tab lets go.
    const locks = { request: (_name: string, work: () => unknown) => otherTab.then(work) };
    Object.defineProperty(navigator, 'locks', { value: locks, configurable: true });
    onTestFinished(() => void Reflect.deleteProperty(navigator, 'locks'));

    const end = read('Menus', 60_000);
    sent('/odata/').forEach(refuse);
    // The new tokens must be stored before the lock is released, because the waiting refresh then
    // finds them and needs no request of its own.
    Object.assign(localStorage, { access_token: 'A2', refresh_token: 'R2' });
    release();
    // The repeat follows some promise steps later. It has to be kept from here, since `sent` hands
    // out a request only once.
    const repeat = await vi.waitUntil(() => sent('/odata/')[0]);
    expect(sent('/token').length).toBe(0);
    expect(tokenOf(repeat)).toBe('Bearer A2');
    repeat.flush({ value: 'here' });
    expect(end).toEqual(['here']);
  });

  // The client notes the bearer before each attempt. A refusal that arrives late therefore still
  // carries A1, which no longer matches the stored A2, and leads straight to a repeat.
  it('renews the tokens once for all calls that expire together', () => {
    const ends = ['One', 'Two', 'Three'].map((entity) => read(entity));
    const [one, two, three] = sent('/odata/');
    refuse(one);
    refuse(two);
    const grants = sent('/token');
    expect(grants.length).toBe(1);
    grants[0].flush(renewed);
    // The third request was refused only after the tokens were renewed, so it doesn't renew them again.
    refuse(three);
    expect(sent('/token').length).toBe(0);

    const repeats = sent('/odata/');
    expect(repeats.map(tokenOf)).toEqual(['Bearer A2', 'Bearer A2', 'Bearer A2']);
    repeats.forEach((request, i) => request.flush({ value: i }));
    expect(ends).toEqual([[0], [1], [2]]);
    // No marker may be left, because it would hide a later time-out.
    expect(sessionStorage.length).toBe(0);
    expect(localStorage.getItem('refresh_token')).toBe('R2');
  });

  // The limit is 1000 ms and each step takes 900. "Slow" reports progress at 900, 1800 and 2700
  // and is answered at 3600, so no gap exceeds the limit. "Stuck" reports only at 900 and runs out
  // during the third step. "Unanswered" has sent everything by 2700 but hears nothing up to 4500.
  it('waits for a large body as long as parts of it leave, and then for the answer', () => {
    vi.useFakeTimers();
    const ends = ['Slow', 'Stuck', 'Unanswered'].map((entity) => {
      const end: unknown[] = [];
      client.odataPost(entity, {}).subscribe({ next: ({ value }) => end.push(value), error: (why) => end.push(why) });
      return end;
    });
    const [slow, stuck, unanswered] = sent('/odata/');
    for (const loaded of [200, 600, 1000]) {
      vi.advanceTimersByTime(900);
      for (const request of loaded > 200 ? [slow, unanswered] : [slow, stuck, unanswered])
        request.event({ type: HttpEventType.UploadProgress, loaded, total: 1000 });
    }
    vi.advanceTimersByTime(900);
    slow.flush({ value: 'stored' });
    vi.advanceTimersByTime(900);
    vi.useRealTimers();
    expect(ends).toEqual([['stored'], ['TimeoutError#Stuck'], ['TimeoutError#Unanswered']]);
  });

  // Both calls wait for one shared refresh. When "Hasty(1)" gives up after 50 ms, only its own
  // subscription may end; cancelling the request for tokens would fail "Patient" too.
  it('lets a call time out during a refresh without ending the refresh of the others', () => {
    vi.useFakeTimers();
    const [hasty, patient] = [read('Hasty(1)', 50), read('Patient', 5000)];
    sent('/odata/').forEach(refuse);
    const [grant] = sent('/token');
    vi.advanceTimersByTime(60);
    vi.useRealTimers();
    expect(hasty).toEqual(['TimeoutError#Hasty(1)']);
    // The marker tells the alert panel that this read timed out after its token had expired.
    expect(sessionStorage.getItem('Hasty(1)')).toBe('401');
    expect(grant.cancelled).toBe(false);
    grant.flush(renewed);
    const repeats = sent('/odata/');
    // Only "Patient" is repeated, as nobody waits for the other call any more.
    expect(repeats.length).toBe(1);
    repeats[0].flush({ value: 'here' });
    expect(patient).toEqual(['here']);
  });

  it.each([
    ['has signed out', {}],
    ['is another one', { access_token: 'B1', refresh_token: 'S1', user_id: '8' }],
  ])('does not send a call again when the user %s meanwhile', (_, stored) => {
    const end = read('Menus');
    sent('/odata/').forEach(refuse);
    const [grant] = sent('/token');
    localStorage.clear();
    Object.assign(localStorage, stored);
    grant.flush(renewed);
    expect(sent('/odata/').length).toBe(0);
    // The caller gets the call's original refusal, although the request for tokens itself
    // succeeded.
    expect(end).toEqual([expect.objectContaining({ status: 401, error: expired })]);
    // The tokens granted to user 7 must not be written over a cleared storage or over user 8's.
    expect({ ...localStorage }).toEqual(stored);
  });

  describe('in a session', () => {
    const session = () => TestBed.inject(OwnSession);
    const next = { access_token: 'B1', refresh_token: 'S1', user_id: '8' };
    const signOut = () => {
      localStorage.clear();
      session().end();
    };
    // Runs after the outer `beforeEach`, so user 7's tokens are already stored when the session is
    // taken.
    beforeEach(() => session().take());

    it.each([
      ['an answer', (request: TestRequest) => request.flush({ value: 'late' })],
      ['a refusal', refuse],
    ])('that another tab has replaced, nobody hears of %s', (_, answer) => {
      const end = read('Menus');
      const [request] = sent('/odata/');
      Object.assign(localStorage, next);
      answer(request);
      // A read started after the replacement must not be sent either; `verify` would throw on any
      // open request.
      end.push(...read('Menus'));
      server.verify();
      expect(end).toEqual([]);
      expect({ ...localStorage }).toMatchObject(next);
    });

    it('that has ended, calls end without an answer and nothing follows them', async () => {
      const end = read('Menus');
      const [first, second] = [1, 2].map((id) => client.put(`Rows(${id})`, {}));
      concat(first, second).subscribe((answer) => end.push(answer));
      const steps = async () => {
        // `firstValueFrom` rejects with `EmptyError` when a call completes without an answer. Here
        // that is swallowed, so the second step is tried even after the session has ended.
        await firstValueFrom(client.put('Step(1)', {})).catch(() => undefined);
        await firstValueFrom(client.put('Step(2)', {}));
      };
      const stepping = steps().catch((error) => error);
      // The read, `Rows(1)` and `Step(1)`; the second call of each pair waits for the first to
      // complete.
      expect(sent('/odata/')).toHaveLength(3);
      signOut();
      await session().closed();
      // With the next user's tokens in place, a leftover call that was still sent would go out in
      // that user's name.
      Object.assign(localStorage, next);
      expect(await stepping).toBeInstanceOf(EmptyError);
      server.verify();
      expect(end).toEqual([]);
      // Once the old session has closed, new calls work again, under the new user's token.
      read('Menus');
      expect(sent('/odata/').map(tokenOf)).toEqual(['Bearer B1']);
    });

    it('that has ended during a refresh, calls are not repeated', () => {
      const end = read('Menus');
      sent('/odata/').forEach(refuse);
      const [grant] = sent('/token');
      signOut();
      Object.assign(localStorage, next);
      // The request for tokens must still be open here, because flushing a cancelled one throws.
      grant.flush(renewed);
      server.verify();
      expect(end).toEqual([]);
      expect({ ...localStorage }).toEqual(next);
    });
  });

  it('needs no refresh for a call of a session that has ended, and leaves no mark of a lost one', () => {
    const end = read('Menus');
    localStorage.clear();
    sent('/odata/').forEach(refuse);
    expect(sent('/token').length).toBe(0);
    expect(end.length).toBe(1);
    expect(localStorage.length).toBe(0);
  });

  it.each([
    ['#/app/6e1962e3', 'true'],
    ['#/login?ChangePassword=1', null],
  ])('asked without a refresh token by %s, leaves the mark of a lost session: %s', (address, mark) => {
    location.hash = address;
    localStorage.removeItem('refresh_token');
    const end = read('Menus');
    sent('/odata/').forEach(refuse);
    const [grant] = sent('/token');
    // The missing token goes into the address as the text "null", and the backend's refusal of it
    // ends the session.
    expect(grant.request.url).toContain('refresh_token=null&');
    grant.flush(null, { status: 400, statusText: 'Bad Request' });
    expect(end).toEqual([expect.objectContaining({ status: 401 })]);
    expect(localStorage.getItem('unauthorized_logout')).toBe(mark);
  });

  it('fails with the refusal of the call itself when the session cannot be renewed', () => {
    const end = read('Menus');
    sent('/odata/').forEach(refuse);
    sent('/token')[0].flush({ error: 'invalid_grant' }, { status: 400, statusText: 'Bad Request' });
    // The 400 for the tokens stays hidden; the caller sees the 401 of its own request.
    expect(end).toEqual([expect.objectContaining({ status: 401, error: expired })]);
  });

  it('gives up on a backend that refuses fresh tokens', () => {
    const end = read('Menus');
    let refreshes = 0;
    // Each round refuses the call and grants new tokens: A2, A3, then A4. The fourth refusal leads
    // to no further grant, and the call fails.
    for (let grants: TestRequest[] = []; !end.length; refreshes += grants.length) {
      sent('/odata/').forEach(refuse);
      grants = sent('/token');
      grants.forEach((grant) => grant.flush({ ...renewed, access_token: `A${refreshes + 2}` }));
      // Ends the loop if the client were to renew without limit.
      if (refreshes > 10) break;
    }
    expect(refreshes).toBe(3);
    expect(end).toEqual([expect.objectContaining({ status: 401 })]);
  });

  it('names no password, token or secret in a failure', () => {
    const ends: unknown[] = [];
    const app = TestBed.inject(AppService);
    const note = { error: (failure: unknown) => ends.push(failure) };
    app.login('ana', 'p&ss', 'en_US').subscribe(note);
    app.revokeToken('A1', 'R1', 'en_US').subscribe(note);
    const requests = sent('/oauth2/');
    // The "&" in the password must be encoded, or it would start a new parameter.
    expect(requests[0].request.urlWithParams).toBe(
      '/oauth2/v1/token?username=ana&password=p%26ss&client_id=id&client_secret=secret&grant_type=password',
    );
    requests[0].flush('gateway', { status: 502, statusText: 'Bad Gateway' });
    requests[1].error(new ProgressEvent('error'));
    expect(ends.length).toBe(2);
    // `String(end)` is checked as well, because JSON leaves out the message of an `Error`.
    for (const end of ends) expect(JSON.stringify([end, String(end)])).not.toMatch(/p%26ss|p&ss|A1|R1|secret/);
  });
});
