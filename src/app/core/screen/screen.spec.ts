import { createEnvironmentInjector, EnvironmentInjector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable, of, Subject, switchMap, throwError } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { Answer } from '../backend/answer';
import { toFailure } from '../backend/failure';
import { injectScreen } from './screen';
import { sendEach } from './send-each';
import { Toasts } from './toasts.service';

const failing = (status: number) => throwError(() => toFailure({ status }, 'Trips'));
const refused = { value: null, errors: [{ message: 'No budget' }] };

it('a failure leaves standing what other answers have said', () => {
  const screen = TestBed.runInInjectionContext(injectScreen);
  screen.run('budget', of({ ...refused, messages: [{ type: 'W', text: 'Late' }] } as Answer), vi.fn());
  screen.run('trips', failing(500), vi.fn());
  screen.run('hotels', failing(0), vi.fn());
  expect([screen.errors()?.length, screen.msgs()?.length, screen.httpErrors().length]).toEqual([1, 1, 2]);
});

it.each<[string, Observable<Answer>, string[]]>([
  ['is stored', of({ value: 1, messages: [{ type: 'S', text: 'Saved' }] }), []],
  ['is refused', of(refused), ['No budget']],
  ['gets an error message', of({ value: 1, messages: [{ type: 'E', text: 'No file' }] }), ['No file']],
  ['fails', failing(500), ['APP.MESSAGES.HTTP_COMUNICATION_ERROR']],
  ['fails for several records', sendEach([1, 2], () => failing(0)), ['APP.MESSAGES.NO_CONNECTION']],
])('a save that %s after its screen was left', (_, outcome, told) => {
  const place = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  const [answered, use] = [new Subject<void>(), vi.fn()];
  runInInjectionContext(place, injectScreen).send('save', answered.pipe(switchMap(() => outcome)), use);
  place.destroy();
  answered.next();
  expect(use).not.toHaveBeenCalled();
  expect(TestBed.inject(Toasts).shown()).toEqual(told.map((text) => ({ kind: 'error', text })));
});
