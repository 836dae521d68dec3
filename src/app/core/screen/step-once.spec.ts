/*
 * Plays whole conversations between `StepOnce` and a scripted backend. Each row lists the calls
 * that must come, in order, with their answers; `pay` takes the step and reports which callbacks
 * ran, how many errors are shown, whether there is a warning and how many calls are left over. The
 * answers come synchronously, so one attempt has ended before the next one starts.
 */
import { TestBed } from '@angular/core/testing';
import { defer, Observable, of, throwError } from 'rxjs';
import { expect, it } from 'vitest';
import { Answer } from '../backend/answer';
import { toFailure } from '../backend/failure';
import { injectScreen } from './screen';
import { StepOnce } from './step-once';

const lost = throwError(() => toFailure({ status: 0 }, 'Payments'));
const accepted = of({ value: null });
const refused = of({ value: null, errors: [{ message: 'No.' }] });
const paid = of({ value: 'paid' });
const unpaid = of({ value: 'open' });

type Call = [name: 'pay' | 'look', answer: Observable<Answer<string | null>>];

/**
 * Takes the step `attempts` times, each with its own decision if there are any. The backend must receive exactly these calls and
 * answers them in this order.
 */
function pay(attempts: number, calls: Call[], objection?: () => string | null, decisions: string[] = []) {
  const told: string[] = [];
  // `defer` takes the next call from the list on subscription. Without it, merely building the
  // step would use up entries for requests that are never sent.
  const call = (name: Call[0]) =>
    defer(() => {
      const [expected, answer] = calls.shift() ?? [];
      if (expected !== name) throw new Error(`Asked for ${name} in place of ${expected}`);
      return answer!;
    });
  return TestBed.runInInjectionContext(() => {
    const screen = injectScreen();
    // One instance serves all attempts, since it remembers which records are in doubt.
    const steps = new StepOnce(screen);
    for (let attempt = 0; attempt < attempts; attempt++) {
      steps.take({
        name: 'pay',
        record: 5,
        decision: decisions[attempt],
        send: call('pay'),
        look: call('look'),
        isTaken: (stored) => stored === 'paid',
        objection,
        done: () => told.push('done'),
        refused: () => told.push('refused'),
      });
    }
    const failures = screen.httpErrors().length + (screen.errors()?.length ?? 0);
    return { left: calls.length, told: told.join(), failures, warned: screen.alerts().length > 0 };
  });
}

// After a lost payment a look follows at once. If it finds "open", the doubt remains, so the
// second attempt looks again before it pays: pay, look, look, pay. If that payment is refused, one
// more look rules out that the first one got through late, and only then `refused` is called. A
// row's own values replace the defaults for `warned` and `left`.
it.each<[string, number, Call[], object]>([
  ['accepted', 1, [['pay', accepted]], { told: 'done', failures: 0 }],
  ['refused', 1, [['pay', refused]], { told: 'refused', failures: 1 }],
  [
    'lost, but taken',
    1,
    [
      ['pay', lost],
      ['look', paid],
    ],
    { told: 'done', failures: 0 },
  ],
  [
    'lost on its way, and repeated',
    2,
    [
      ['pay', lost],
      ['look', unpaid],
      ['look', unpaid],
      ['pay', accepted],
    ],
    { told: 'done' },
  ],
  [
    'taken only after the first look',
    2,
    [
      ['pay', lost],
      ['look', unpaid],
      ['look', paid],
    ],
    { told: 'done' },
  ],
  [
    'lost with the connection, and found later',
    2,
    [
      ['pay', lost],
      ['look', lost],
      ['look', paid],
    ],
    { told: 'done' },
  ],
  [
    'lost with the connection',
    1,
    [
      ['pay', lost],
      ['look', lost],
    ],
    { told: '', warned: true },
  ],
  [
    'lost on its way, and then refused',
    2,
    [
      ['pay', lost],
      ['look', unpaid],
      ['look', unpaid],
      ['pay', refused],
      ['look', unpaid],
    ],
    { told: 'refused', failures: 1 },
  ],
])('a step that was %s', (_, attempts, calls, expected) =>
  expect(pay(attempts, calls)).toMatchObject({ warned: false, left: 0, ...expected }),
);

// With an objection function the look comes first. "paid" doesn't stop the sending here, as the
// user has decided on just that state. An objection becomes an error without any payment being
// sent. If the look gets lost, the error is shown but `refused` isn't called.
it.each<[string, string | null, Call[], object]>([
  [
    'as it was seen',
    null,
    [
      ['look', paid],
      ['pay', accepted],
    ],
    { told: 'done', failures: 0 },
  ],
  ['otherwise', 'Changed.', [['look', paid]], { told: 'refused', failures: 1 }],
  ['and cannot be read', null, [['look', lost]], { told: '', failures: 1 }],
])('a decision on what is stored %s', (_, objection, calls, expected) =>
  expect(pay(1, calls, () => objection)).toMatchObject({ left: 0, ...expected }),
);

it.each<[string, Call[], object]>([
  ['is refused as the first was carried out', [['pay', refused]], { told: 'refused', failures: 1 }],
  ['gets lost as well', [['pay', lost]], { told: '', failures: 1 }],
])('a decision after another one, of which nothing is known, %s', (_, calls, expected) => {
  // Leaves "approve" in doubt: it was sent, its answer got lost, and so did the look after it.
  const unclear: Call[] = [
    ['look', unpaid],
    ['pay', lost],
    ['look', lost],
  ];
  // "reject" differs from the decision in doubt, so it is handled as a new one. The look finds
  // "paid", which can only come from the first decision; therefore no look follows when the second
  // one is lost, and neither callback runs.
  const decided = pay(2, [...unclear, ['look', paid], ...calls], () => null, ['approve', 'reject']);
  expect(decided).toMatchObject({ left: 0, ...expected });
});
