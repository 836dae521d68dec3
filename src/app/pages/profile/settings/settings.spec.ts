/*
 * Tests how the matrix sums up its cells, and how a list of switches handles answers that arrive
 * separately. The matrix gets plain rows. The list gets a backend whose requests stay open until
 * the test answers them by their position in the order of sending, so each step between click and
 * answer can be checked.
 */
import { TestBed } from '@angular/core/testing';
import { provideHttpClient } from '@angular/common/http';
import { NEVER, Subject } from 'rxjs';
import { describe, expect, it } from 'vitest';
import { Answer } from '@core/backend/answer';
import { injectScreen } from '@core/screen/screen';
import { matrixOf } from './notification-matrix';
import { SwitchList } from './switch-list';

const cell = (id: number, method: string, IsActive: boolean, IsRequired = false) => ({
  ZV_NotificationUserConfig_ID: id,
  ZV_NotificationMethod_Name: method,
  IsActive,
  IsRequired,
});

it('places cells by their method, and sums them up for the application', () => {
  // The second type has no Push cell, and its SMS cell has the id 0, which locks a switch although
  // IsRequired is false.
  const types = [
    [cell(1, 'Mail', false), cell(2, 'Push', false, true), cell(3, 'SMS', false)],
    [cell(0, 'SMS', false), cell(4, 'Mail', true)],
  ].map((Configurations, i) => ({ ZV_NotificationType_ID: i, Name: '', Configurations }));
  const rows = [
    { AD_Message_ID: 6, MsgText: '', Notification_Types: null },
    { AD_Message_ID: 7, MsgText: '', Notification_Types: types },
  ];
  const { methods, applications } = matrixOf(rows, (_, asRead) => asRead);
  expect(methods).toEqual(['Mail', 'Push', 'SMS']);
  // A method without a cell gives null instead of a switch, which the optional chaining turns into
  // undefined.
  expect(applications[1].types[1].switches.map((each) => each?.id)).toEqual(['7-1-Mail', undefined, '7-1-SMS']);
  // Mail is on because record 4 is, though record 1 is off. SMS is locked only through the id 0,
  // which stays among the records.
  expect(applications[1].switches).toEqual([
    { id: '7-Mail', on: true, locked: false, records: [1, 4] },
    { id: '7-Push', on: false, locked: true, records: [2] },
    { id: '7-SMS', on: false, locked: true, records: [3, 0] },
  ]);
});

describe('switches', () => {
  function start() {
    TestBed.configureTestingModule({ providers: [provideHttpClient()] });
    const screen = TestBed.runInInjectionContext(injectScreen);
    const sent: { id: number; on: boolean; answer: Subject<Answer> }[] = [];
    // push() returns the new length, so one less is the index of the entry just added.
    const write = (id: number, on: boolean) => sent[sent.push({ id, on, answer: new Subject() }) - 1].answer;
    // The rows never arrive, as these tests need only the states. Without confirms, an answer that
    // has no errors counts as stored.
    const list = new SwitchList(screen, 'rows', { read: () => NEVER, write });
    const answer = (at: number, errors: Answer['errors'] = []) => {
      sent[at].answer.next({ value: null, errors });
      sent[at].answer.complete();
    };
    return { screen, sent, list, answer };
  }

  it('each take the outcome of their own request, and a success leaves a refusal on show', () => {
    const { screen, sent, list, answer } = start();
    list.set([1, 2, 3], true);
    list.set([4], true);
    answer(0);
    answer(1, [{ message: 'No' }]);
    sent[2].answer.error('TimeoutError#');
    answer(3);
    // The state as read is given as false, so true can only come from a stored change: 1 and 4
    // succeeded, 2 was refused and 3 failed.
    expect([1, 2, 3, 4].map((id) => list.isOn(id, false))).toEqual([true, false, false, true]);
    expect([screen.errors()?.length, screen.httpErrors().length]).toEqual([1, 1]);
  });

  it('that are clicked twice send one wish after the other', () => {
    const { sent, list, answer } = start();
    list.set([1], true);
    list.set([1], false);
    // The second click sends nothing while the first request is open, but the switch already shows
    // the new wish.
    expect([sent.length, list.isOn(1, false)]).toEqual([1, false]);
    // This stores true, but the wish is now false, so the next request goes out at once.
    answer(0);
    expect([sent[1].on, list.isOn(1, false)]).toEqual([false, false]);
    answer(1, [{ message: 'No' }]);
    // The refusal clears the wish, and the switch falls back to what the first answer stored, not
    // to the state as read.
    expect(list.isOn(1, false)).toBe(true);
  });
});
