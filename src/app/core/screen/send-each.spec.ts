/*
 * Checks how `sendEach` sorts, merges and orders outcomes, and when it starts the next request.
 * Fixed answers serve for the content, and one subject for each record serves for the timing.
 */
import { firstValueFrom, Observable, of, Subject, throwError } from 'rxjs';
import { expect, it } from 'vitest';
import { Answer } from '../backend/answer';
import { isDone, isRefused, sendEach } from './send-each';

const refusal = { value: null, errors: [{ message: 'In use' }] };
const answers: Record<string, Observable<Answer>> = {
  done: of({ value: null, messages: [{ type: 'S', text: 'Deleted' }] }),
  refused: of(refusal),
  again: of(refusal),
  lost: throwError(() => 'TimeoutError#Records'),
};

it('tells how the request for each record ended, and what the answers say', async () => {
  const { value, errors, messages } = await firstValueFrom(sendEach(Object.keys(answers), (name) => answers[name]));
  // A lost request is neither done nor refused, as it has no answer to judge. Its failure is
  // passed on as it was thrown.
  expect(value.map((outcome) => [outcome.item, isDone(outcome), isRefused(outcome), outcome.failure])).toEqual([
    ['done', true, false, undefined],
    ['refused', false, true, undefined],
    ['again', false, true, undefined],
    ['lost', false, false, 'TimeoutError#Records'],
  ]);
  expect([errors!.map(({ message }) => message), messages!.map(({ text }) => text)]).toEqual([
    ['(2) In use'],
    ['Deleted'],
  ]);
});

// `firstValueFrom` would reject if the observable completed without a value.
it('has an answer also when there is nothing to send', async () =>
  expect((await firstValueFrom(sendEach([], () => of(refusal)))).value).toEqual([]));

function sendTen() {
  const started: Subject<Answer>[] = [];
  const told: number[][] = [];
  sendEach([0, 1, 2, 3, 4, 5, 6, 7, 8, 9], (item) => (started[item] = new Subject<Answer>())).subscribe(({ value }) =>
    told.push(value.map(({ item }) => item)),
  );
  return { started, told };
}

it('keeps six requests under way, and tells the outcomes in the order of the records', () => {
  const { started, told } = sendTen();
  // The value gives the outcome, but only completing frees the place for the next request.
  const answer = (item: number) => {
    started[item].next({ value: null });
    started[item].complete();
  };
  expect(started.length).toBe(6);
  answer(4);
  expect(started.length).toBe(7);
  // The order matters: 6 must end before 7 exists, then 7 before 8 and 8 before 9. The outcomes
  // are still told once, sorted from 0 to 9.
  [6, 7, 8, 9, 5, 3, 2, 1, 0].forEach(answer);
  expect(told).toEqual([[0, 1, 2, 3, 4, 5, 6, 7, 8, 9]]);
});

it('sends no more once the session has ended', () => {
  const { started, told } = sendTen();
  // Completing without a value stands for the ended session. The free place isn't filled, so six
  // stay started, and the incomplete list is dropped.
  started[0].complete();
  expect([started.length, told]).toEqual([6, []]);
});
