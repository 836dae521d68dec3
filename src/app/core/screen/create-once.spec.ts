import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { HttpFailure } from '../backend/answer';
import { toFailure } from '../backend/failure';
import { CreateOnce } from './create-once';
import { injectScreen } from './screen';

const lost = toFailure({ status: 0 }, 'Trips');
const refused = toFailure({ status: 400 }, 'Trips');

/** Sends a trip to Lima whose request fails. `stored` are the trips that the backend then has. */
function sendTrip(failure: HttpFailure, stored: string[]) {
  return TestBed.runInInjectionContext(() => {
    const trips = new CreateOnce<string, string>(injectScreen(), {
      create: () => throwError(() => failure),
      latest: () => of({ value: stored }),
      isSame: (trip, sent) => trip === sent,
      warning: 'REQUEST.UNCONFIRMED.CREATE',
    });
    trips.create('Lima').subscribe({ error: () => undefined });
    return trips;
  });
}

it.each([
  ['refused', refused, ['Lima'], 'send'],
  ['lost', lost, ['Quito'], 'send'],
  ['lost, but stored', lost, ['Quito', 'Lima'], 'ask'],
])('after a record was %s', (_, failure, stored, next) => {
  const [send, ask] = [vi.fn(), vi.fn()];
  sendTrip(failure, stored).check(send, ask);
  expect([send.mock.calls.length, ask.mock.calls.length]).toEqual(next === 'send' ? [1, 0] : [0, 1]);
});

it('tells whether a recognised record was changed since, and no longer doubts it', () => {
  for (const [entered, same] of [
    ['Lima', true],
    ['Lima and Cusco', false],
  ] as const) {
    const trips = sendTrip(lost, ['Lima']);
    trips.check(vi.fn(), vi.fn());
    expect(trips.confirm(entered)).toBe(same);
    const send = vi.fn();
    trips.check(send, vi.fn());
    expect(send).toHaveBeenCalledOnce();
  }
});
