/*
 * Drives SaveQueue with a stub screen and requests that stay open until the test answers them.
 * This shows that a second move waits for the first, and that its requests are worked out only
 * when its turn comes.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { expect, it } from 'vitest';
import { Answer } from '@core/backend/answer';
import { Screen } from '@core/screen/screen';
import { SaveQueue } from './save-queue.service';

it('stores the last order when panels are moved again before the first order is stored', () => {
  const sent: { call: string; answer: Subject<Answer> }[] = [];
  const failures: unknown[] = [];
  const screen = {
    clear: () => failures.splice(0),
    verifyErrors: () => true,
    buildHttpError: (failure: unknown) => failures.push(failure),
  };
  TestBed.configureTestingModule({ providers: [SaveQueue, { provide: Screen, useValue: screen }] });
  const queue = TestBed.inject(SaveQueue);

  const order = signal<readonly { name: string; SeqNo: number }[]>(
    ['a', 'b', 'c'].map((name, SeqNo) => ({ name, SeqNo })),
  );
  const move = (previousIndex: number, currentIndex: number) => {
    queue.move(order, { previousIndex, currentIndex }, ({ name }, place) => {
      const answer = new Subject<Answer>();
      sent.push({ call: `${name}${place}`, answer });
      return answer;
    });
    return order().map(({ name }) => name);
  };
  // Takes out the open requests before answering them, because the last answer starts the next
  // change, whose requests must stay for the following call.
  const answerAll = () =>
    sent.splice(0).map(({ call, answer }) => {
      if (call === 'b2') answer.error('refused');
      answer.next({ value: null });
      answer.complete();
      return call;
    });

  expect(move(0, 1)).toEqual(['b', 'a', 'c']);
  expect(move(0, 2)).toEqual(['a', 'c', 'b']);
  expect(answerAll()).toEqual(['b0', 'a1']);
  // By now b is stored at 0 and a at 1, so the order a, c, b differs from the stored one in all
  // three places.
  expect(answerAll()).toEqual(['a0', 'c1', 'b2']);
  // A refused change is sent again with the next move.
  expect(failures).toEqual(['refused']);
  // Moves nothing, but b still has the stored position 0 at place 2, so b2 is sent again.
  move(1, 1);
  // The first refusal is no longer shown above the second.
  expect([answerAll(), failures]).toEqual([['b2'], ['refused']]);
});
