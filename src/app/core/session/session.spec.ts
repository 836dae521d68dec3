import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { expect, it } from 'vitest';
import { Toasts } from '../screen/toasts.service';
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
  profile.setParameters([{ Value: 'ALLOWWORKFLOW', DefaultValue: 'Y' }]);
  toasts.show('error', 'The trip was not saved.');

  end(session, profile);
  await Promise.resolve();
  expect(toasts.shown()).toEqual([]);

  toasts.show('success', 'Your password was changed.');
  session.logout();
  expect(toasts.shown()).toHaveLength(1);
});
