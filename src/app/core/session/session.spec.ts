/*
 * Checks what outlives the end of a session: toasts, a save still under way, and the activity a
 * notification was to open. The first two tests put the real services into a state with something
 * to lose, end the session in different ways, then compare the toasts that are left. The third
 * holds a navigation open at a route guard and looks at the stored activity once the guard has
 * answered.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { NEVER } from 'rxjs';
import { expect, it } from 'vitest';
import { injectScreen } from '../screen/screen';
import { Toasts } from '../screen/toasts.service';
import { local } from '../storage/storage';
import { OwnSession } from './own-session';
import { Session } from './session.service';
import { UserProfileService } from './user-profile.service';

it.each<[string, (session: Session, profile: UserProfileService) => unknown]>([
  ['he logs out', (session) => session.logout()],
  ['the backend refuses his session', (session) => session.endRefused()],
  ['a guard turns him away', (session) => session.turnAway()],
  ['somebody else signs in over him', (session) => session.giveWay()],
  ['a parameter is missing', (_, profile) => profile.hasParameter('SHOWHELP')],
])("a user's toasts go when %s, and what is told afterwards stays", async (_, end) => {
  TestBed.configureTestingModule({ providers: [provideRouter([{ path: 'login', children: [] }])] });
  const [session, profile, toasts] = [
    TestBed.inject(Session),
    TestBed.inject(UserProfileService),
    TestBed.inject(Toasts),
  ];
  // Any change to the empty profile makes reset() close the toasts. This list also lacks SHOWHELP,
  // so hasParameter('SHOWHELP') signs the user out instead of returning false early.
  profile.setParameters([{ Value: 'ALLOWWORKFLOW', DefaultValue: 'Y' }]);
  toasts.show('error', 'The trip was not saved.');

  end(session, profile);
  // After endRefused(), closeUnlessHeld() waits one microtask before it closes the session. It was
  // queued first, so it has run by the next line.
  await Promise.resolve();
  expect(toasts.shown()).toEqual([]);

  toasts.show('success', 'Your password was changed.');
  // The profile is already empty, so this second end skips closeAll() and the new toast stays.
  session.logout();
  expect(toasts.shown()).toHaveLength(1);
});

it.each<[string, string[], (session: Session) => unknown]>([
  ['by itself', ['APP.MESSAGES.UNCONFIRMED'], (session) => session.close()],
  ['on its user’s wish', [], (session) => session.logout()],
])('of a save that is cut off when the session ends %s is told: %j', async (_, told, end) => {
  TestBed.configureTestingModule({ providers: [provideRouter([{ path: 'login', children: [] }])] });
  const [session, own, toasts] = [TestBed.inject(Session), TestBed.inject(OwnSession), TestBed.inject(Toasts)];
  local.set('access_token', 'ab');
  local.set('user_id', '9');
  own.take();
  // NEVER gives no answer, so the save is still under way when the session ends.
  TestBed.runInInjectionContext(injectScreen).send('save', NEVER, () => undefined);
  if (told.length) session.endLost();
  // endLost() sets the flag only after a microtask, hence the poll. Without it, logout() would end
  // the session directly.
  await expect.poll(() => session.lost()).toBe(!!told.length);
  end(session);
  expect(toasts.shown().map(({ text }) => text)).toEqual(told);

  // Its user still sees it when he is back, and the next one doesn't.
  for (const [user, count] of [
    ['9', told.length],
    ['10', 0],
  ] as const) {
    local.set('user_id', user);
    own.take();
    expect(toasts.shown()).toHaveLength(count);
  }
});

it.each<[string, boolean, number, string | null]>([
  ['forgotten when its user would rather stay where he is', false, 1, null],
  ['kept for the inbox', true, 1, '4'],
  ['kept for the inbox after a double click', true, 2, '4'],
])('the activity of a notification is %s', async (_, leaves, clicks, kept) => {
  let answer!: (leaves: boolean) => void;
  const form = { path: 'form', children: [], canDeactivate: [() => new Promise<boolean>((ask) => (answer = ask))] };
  TestBed.configureTestingModule({ providers: [provideRouter([form, { path: '**', children: [] }])] });
  const [session, router] = [TestBed.inject(Session), TestBed.inject(Router)];
  await router.navigateByUrl('/form');
  // A second click replaces the first navigation, which then resolves with false. The activity
  // must survive that, because the second navigation still needs it.
  for (let click = 0; click < clicks; click++) {
    session.openWorkflow(4);
    // Gives the router time to reach the guard, which sets the answer function called below.
    await new Promise((resolve) => setTimeout(resolve));
  }
  answer(leaves);
  await new Promise((resolve) => setTimeout(resolve));
  expect([router.url === '/form', local.get('viewAct')]).toEqual([!leaves, kept]);
});
