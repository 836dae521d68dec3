import { firstValueFrom, of, throwError } from 'rxjs';
import { expect, it } from 'vitest';
import { isDone, isRefused, sendEach } from './send-each';

const refusal = { value: null, errors: [{ message: 'In use' }] };
const answers: Record<string, any> = {
  done: of({ value: null, messages: [{ type: 'S', text: 'Deleted' }] }),
  refused: of(refusal),
  again: of(refusal),
  lost: throwError(() => 'TimeoutError#Records'),
};

it('tells how the request for each record ended, and what the answers say', async () => {
  const { value, errors, messages } = await firstValueFrom(sendEach(Object.keys(answers), (name) => answers[name]));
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

it('has an answer also when there is nothing to send', async () =>
  expect((await firstValueFrom(sendEach([], () => of(refusal)))).value).toEqual([]));
