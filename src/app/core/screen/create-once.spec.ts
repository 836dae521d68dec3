/*
 * Checks that a record whose answer got lost isn't stored twice when the user saves again. Most
 * cases go through `saveTwice`, whose backend answers at once, so the first attempt has ended
 * before the second begins. The last two tests use a Subject for the lookup instead, to stop in
 * the middle of it and see whether the screen is held.
 */
import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable, of, Subject, throwError } from 'rxjs';
import { expect, it } from 'vitest';
import { Answer } from '../backend/answer';
import { toFailure } from '../backend/failure';
import { CreateOnce } from './create-once';
import { injectScreen } from './screen';
import { Toasts } from './toasts.service';
import { UnsentForms } from './unsent';

/**
 * A lost answer leaves the record in doubt, so the next attempt looks for it first. After a
 * refusal the record is simply sent again, even if the backend has one like it.
 */
const lost = throwError(() => toFailure({ status: 0 }, 'Trips'));
const refused = throwError(() => toFailure({ status: 400 }, 'Trips'));

/**
 * Saves a trip to Lima, and then `next`. The first attempt ends with `outcome`, and after it the backend has the `stored` trips
 * to Lima. Returns the trips that were sent, and what the screen was told.
 */
function saveTwice(outcome: Observable<Answer>, stored: string[], next: string, his?: boolean) {
  return TestBed.runInInjectionContext(() => {
    const [sent, ended]: [string[], string[]] = [[], []];
    const screen = injectScreen();
    const trips = new CreateOnce<{ to: string }, string>(screen, {
      // push returns the new length, so only the first record sent meets `outcome`; later ones
      // succeed.
      create: ({ to }) => (sent.push(to) === 1 ? outcome : of({ value: to })),
      find: () => of({ value: stored }),
      nameOf: (trip) => [trip],
      // Without `his` a found record counts as certain and no question comes up.
      isCertain: () => his === undefined,
    });
    for (const to of ['Lima', next]) trips.save(of({ to }), (result) => ended.push(result));
    // This has to be read before the answer, which sets the question back to null.
    const asked = trips.question()?.name;
    if (his !== undefined) trips.question()?.answer(his);
    const told = [TestBed.inject(Toasts).shown().length, screen.msgs()?.length ?? 0];
    return { sent, ended, asked, told, inDoubt: trips.isInDoubt() };
  });
}

const again = { sent: ['Lima', 'Lima'], ended: ['stored'], asked: undefined, told: [0, 0] };
// If Lima had arrived and the form now says Rio, the two records differ as JSON: nothing more is
// sent, the outcome is 'changed', and the screen gets a message instead of a toast. If the user
// says that the found Lima isn't his, Rio is sent as a new record.
it.each<[string, Parameters<typeof saveTwice>, object]>([
  ['was refused', [refused, ['Lima'], 'Lima'], again],
  ['was lost on its way', [lost, [], 'Lima'], again],
  ['had arrived', [lost, ['Lima'], 'Lima'], { sent: ['Lima'], ended: ['stored'], told: [1, 0] }],
  ['had arrived, and was changed since', [lost, ['Lima'], 'Rio'], { sent: ['Lima'], ended: ['changed'], told: [0, 1] }],
  ['the user recognises', [lost, ['Lima'], 'Lima', true], { sent: ['Lima'], ended: ['stored'], asked: 'Lima' }],
  ['the user does not recognise', [lost, ['Lima'], 'Rio', false], { sent: ['Lima', 'Rio'], ended: ['stored'] }],
])('saving again a record that %s', (_, attempts, expected) =>
  expect(saveTwice(...attempts)).toMatchObject({ ...expected, inDoubt: false }),
);

it('asks whoever leaves while it looks for a record, and then sends nothing', () => {
  const [sent, stored]: [string[], Subject<Answer<string[]>>] = [[], new Subject()];
  TestBed.runInInjectionContext(() => {
    const trips = new CreateOnce<string, string>(injectScreen(), {
      create: (to) => (sent.push(to), lost),
      find: () => stored,
      nameOf: (trip) => [trip],
    });
    for (const to of ['Lima', 'Rio']) trips.save(of(to), () => undefined);
  });
  expect(TestBed.inject(UnsentForms).holding()).toBe(true);
  // Destroying the module ends the lookup, so the empty result that follows can't lead to Rio
  // being sent.
  TestBed.resetTestingModule();
  stored.next({ value: [] });
  expect(sent).toEqual(['Lima']);
});

it('no longer asks as soon as it has found the record', () => {
  const stored = new Subject<Answer<string[]>>();
  // A computed keeps its value until a signal it has read changes, so the second reading also
  // proves that the end of the lookup is noticed.
  const holding = computed(() => TestBed.inject(UnsentForms).holding());
  TestBed.runInInjectionContext(() => {
    const trips = new CreateOnce<string, string>(injectScreen(), {
      create: () => lost,
      find: () => stored,
      nameOf: (trip) => [trip],
    });
    for (const to of ['Lima', 'Lima']) trips.save(of(to), () => undefined);
  });
  expect(holding()).toBe(true);
  stored.next({ value: ['Lima'] });
  // `looking` is reset when the lookup completes, not when it delivers its first value.
  stored.complete();
  expect(holding()).toBe(false);
});
