/*
 * Runs requests through `Screen` and checks what reaches the alert panel, the toasts and the
 * callbacks. `of` and `throwError` answer during the call itself, so the result can be checked on
 * the next line; a `Subject` holds an answer back where its timing matters. Tests about leaving
 * create the screen in an injector of its own, whose destruction marks the screen as left without
 * touching the services in the root. Portal texts are expected as their bare keys.
 */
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

// The three requests have different names and no `retry`, so starting one removes nothing that
// another has shown. The first answer counts twice, as its warning is added before its error is
// looked at.
it('a failure leaves standing what other answers have said', () => {
  const screen = TestBed.runInInjectionContext(injectScreen);
  screen.run('budget', of({ ...refused, messages: [{ type: 'W', text: 'Late' }] } as Answer), vi.fn());
  screen.run('trips', failing(500), vi.fn());
  screen.run('hotels', failing(0), vi.fn());
  expect([screen.errors()?.length, screen.msgs()?.length, screen.httpErrors().length]).toEqual([1, 1, 2]);
});

// Each row has the outcome, the texts of the toasts and their kind, which is "error" unless given.
// The list must match in length too: the two lost requests of `sendEach` share one toast. The
// answer without a word gets its text only because the request is named "save".
it.each<[string, Observable<Answer>, string[], string?]>([
  ['is stored', of({ value: 1, messages: [{ type: 'S', text: 'Trip 5 was saved' }] }), ['Trip 5 was saved'], 'success'],
  ['is stored without a word', of({ value: 1 }), ['APP.MESSAGES.SAVED'], 'success'],
  ['is refused', of(refused), ['No budget']],
  ['gets an error message', of({ value: 1, messages: [{ type: 'E', text: 'No file' }] }), ['No file']],
  ['the server rejects', failing(400), ['APP.MESSAGES.HTTP_COMUNICATION_ERROR']],
  ['may have been stored all the same', failing(500), ['APP.MESSAGES.UNCONFIRMED']],
  ['may be stored for several records', sendEach([1, 2], () => failing(0)), ['APP.MESSAGES.UNCONFIRMED']],
])('a save that %s after its screen was left', (_, outcome, told, kind = 'error') => {
  const place = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  const [answered, use] = [new Subject<void>(), vi.fn()];
  // `switchMap` subscribes to the outcome only when `answered` emits, so even an immediate outcome
  // arrives after `destroy`.
  runInInjectionContext(place, injectScreen).send('save', answered.pipe(switchMap(() => outcome)), use);
  place.destroy();
  answered.next();
  expect(use).not.toHaveBeenCalled();
  // `from` is the menu's current title at the time of sending, and an empty string where there is
  // none.
  expect(TestBed.inject(Toasts).shown()).toMatchObject(told.map((text) => ({ kind, text, from: '' })));
});

it.each<[string, Observable<Answer>, string]>([
  ['finds no connection', failing(0), 'APP.MESSAGES.NO_CONNECTION'],
  ['takes too long', throwError(() => 'TimeoutError#Trips'), 'APP.MESSAGES.SERVICE_TIMEOUT_MSG'],
  ['is refused', of(refused), 'No budget'],
])('a download that %s after its screen was left tells why', (_, outcome, text) => {
  const place = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  const answered = new Subject<void>();
  const request = answered.pipe(switchMap(() => outcome));
  // With `reads` a lost request is never in doubt. Status 0 therefore gives its reason here, while
  // the same status in a save gives the text that it is unconfirmed.
  runInInjectionContext(place, injectScreen).send('download', request, vi.fn(), { reads: true });
  place.destroy();
  answered.next();
  expect(TestBed.inject(Toasts).shown()).toMatchObject([{ kind: 'error', text, from: '' }]);
});

it("a newer request of the same name drops the older one's answer, whichever comes first", () => {
  const screen = TestBed.runInInjectionContext(injectScreen);
  const [older, newer, other] = [new Subject<Answer>(), new Subject<Answer>(), new Subject<Answer>()];
  const use = vi.fn();
  screen.run('trips', older, use);
  screen.run('trips', newer, use);
  screen.run('hotels', other, use);
  newer.next({ value: 'newer' });
  older.next({ value: 'older' });
  // The second `run` has unsubscribed from `older`, so neither its value nor its error has a
  // listener any more.
  older.error(toFailure({ status: 500 }, 'Trips'));
  other.next({ value: 'other' });
  expect(use.mock.calls).toEqual([[{ value: 'newer' }], [{ value: 'other' }]]);
  expect(screen.httpErrors()).toEqual([]);
});

it('leaving a screen drops what it has asked for', () => {
  const place = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  const [asked, use] = [new Subject<Answer>(), vi.fn()];
  runInInjectionContext(place, injectScreen).run('trips', asked, use);
  place.destroy();
  // Only `run` keeps its subscriptions for cancelling. A request started by `send` would go on
  // after the screen is left.
  expect(asked.observed).toBe(false);
});

it.each<[string, Observable<Answer>]>([
  ['refused', of(refused)],
  ['failed', failing(500)],
])('what was %s is shown, not used, and asked for again once', (_, outcome) => {
  const screen = TestBed.runInInjectionContext(injectScreen);
  const [use, failed, retry] = [vi.fn(), vi.fn(), vi.fn()];
  screen.run('trips', outcome, use, { failed, retry });
  expect([use.mock.calls.length, failed.mock.calls.length, screen.loading()]).toEqual([0, 1, false]);
  // A refusal is listed in `errors` and a failure in `httpErrors`, so the sum is 1 in both rows.
  expect((screen.errors()?.length ?? 0) + screen.httpErrors().length).toBe(1);
  // `retryFailed` forgets the request before it calls `retry`. The mock starts no new one, so the
  // second call finds nothing to repeat and returns false.
  expect([screen.retryFailed(), screen.retryFailed(), retry.mock.calls.length]).toEqual([true, false, 1]);
});

it('a save is sent once while it is under way, and again when it has ended', () => {
  const screen = TestBed.runInInjectionContext(injectScreen);
  let sent = 0;
  let answer = new Subject<Answer>();
  // Counts subscriptions, not calls of `send`: a refused double click never subscribes. Each
  // subscription gets a fresh subject, as a completed one would end the next save at once.
  const save = new Observable<Answer>((caller) => {
    sent++;
    return (answer = new Subject<Answer>()).subscribe(caller);
  });
  screen.send('save', save, vi.fn());
  screen.send('save', save, vi.fn());
  expect([sent, screen.sending('save')]).toEqual([1, true]);
  // Completing without a value is enough to end the request and free its name.
  answer.complete();
  screen.send('save', save, vi.fn());
  expect(sent).toBe(2);
});

it('a save closes what the screen has told by toasts, and leaves what another one has told', () => {
  const [screen, toasts] = [TestBed.runInInjectionContext(injectScreen), TestBed.inject(Toasts)];
  toasts.show('success', 'Record saved.');
  toasts.show('error', 'No file');
  toasts.show('success', 'Trip 5 was saved', 'Trips');
  screen.run('trips', of({ value: 1 }), vi.fn());
  expect(toasts.shown()).toHaveLength(3);
  screen.send('save', of(refused), vi.fn());
  // Only the success toast without a title is closed; the error stays, and so does the success
  // from "Trips". The refusal adds no toast, because the screen is still open and shows it in its
  // alert panel.
  expect(toasts.shown().map(({ text }) => text)).toEqual(['No file', 'Trip 5 was saved']);
});
