/*
 * Tests in which order `RequestPosting` calls the document and the request, and what the user is
 * told when a step fails. `store` builds fakes that write each call into one shared list, presses
 * the button once or twice and returns that list with the outcome. The two tables at the end feed
 * it: the first with saves that succeed, the second with attempts to close a request that mostly
 * go wrong.
 */
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { delay, Observable, of, throwError } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { Answer } from '@core/backend/answer';
import { injectScreen } from '@core/screen/screen';
import { DocumentOperations, DocumentReturnEvent } from '../../forms/contract';
import { RequestChange, RequestDetails } from '../request-records';
import { RequestService } from '../request.service';
import { RequestPosting } from './request-posting';

/**
 * What differs from the plain case: a request for a document in process, with a post that is
 * stored. An empty setting therefore gives just the call "post".
 */
interface Setting {
  table?: string;
  status?: string;
  change?: Partial<RequestChange>;
  /** How the change of the request ends; by default it succeeds. */
  end?: 'refused' | 'unclear';
  /** What is found before the request is closed; by default it is open. */
  before?: 'ended' | 'unread';
  /** Whether the request is open when it is read afterwards; by default it can't be read. */
  isOpen?: boolean;
  /** Whether the document can't be reactivated. */
  stuck?: true;
  /** Whether the user presses the button once more afterwards. */
  again?: true;
  /** Whether the user leaves the form while the request is being changed. */
  leaves?: true;
}

/**
 * `RequestPosting` takes this reason as one after which the change may have been stored, so it
 * looks at the request again instead of reactivating the document at once.
 */
const lost = throwError(() => 'TimeoutError#Request');

async function store({ table = 'Trip', status = 'IP', change, end, before, isOpen, stuck, again, leaves }: Setting) {
  // Calls to the document and to the request share one list, because their order relative to each
  // other is what the tests compare.
  const calls: string[] = [];
  const done = async (call: string): Promise<DocumentReturnEvent> => {
    calls.push(call);
    return { success: true, res: { value: null }, record: 7 };
  };
  const operations = {
    workflow: true,
    update: (id: number, to: string) => done(`update ${id} ${to}`),
    stored: {
      close: (id: number) => done(`close ${id}`),
      // It takes its time: who doesn't wait for it tells of a document that is out of use.
      reopen: async (id: number) => {
        await new Promise((resolve) => setTimeout(resolve));
        return { ...(await done(`reopen ${id}`)), success: !stuck };
      },
    },
  } as unknown as DocumentOperations;
  const updateRequest = (): Observable<Answer> => {
    calls.push('post');
    // `life` is declared further down, but this runs only after `posting.store` was called, when
    // it has its value.
    if (leaves) life.destroy();
    if (end === 'unclear') return lost;
    // The delay keeps the save under way for a moment. Without it the answer would be there at
    // once, and a user who leaves could not do so before it arrives.
    return of({ value: null, errors: end ? [{ message: 'No' }] : [] }).pipe(delay(0));
  };
  const getDetails = () => {
    // The same read serves before and after the change, and a "post" in the list tells which it
    // is. With `isOpen: true` the request is open again at the second look; without `isOpen` that
    // look fails.
    const unread = calls.includes('post') ? isOpen === undefined : before === 'unread';
    return unread ? lost : of({ value: { IsOpen: calls.includes('post') ? isOpen : !before } });
  };
  TestBed.configureTestingModule({ providers: [{ provide: RequestService, useValue: { updateRequest, getDetails } }] });
  const screen = TestBed.runInInjectionContext(injectScreen);
  // An injector of its own stands for the life of the form. It can be destroyed in the middle of a
  // save, while the screen, which comes from the test bed, goes on working.
  const life = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  const posting = life.runInContext(() => new RequestPosting(screen));
  // The two ids differ on purpose of the check: "close 7" shows that the document's id was used
  // and not the request's, which is 5.
  const request = { R_Request_ID: 5, Record_ID: 7, TableName: table, Summary: 'Lima' } as RequestDetails;
  let sound = true;
  const failed = () => {
    sound = false;
    posting.warn();
  };
  // In the second round `posting` still remembers the doubt and the closed document of the first,
  // which is what `again` is about.
  for (const _ of again ? [1, 2] : [1]) {
    const stored = posting.store(request, { Result: 'Any news?', Files: [], ...change }, { operations, status });
    screen.send('save', stored, () => undefined, { failed });
    // The next press and the result have to wait for this, since the save goes on after `send`
    // returns.
    await vi.waitFor(() => expect(screen.loading()).toBe(false));
  }
  return { calls, sound, told: screen.alerts().map(({ msg }) => msg) };
}

const file = { File_Name: 'a.txt', File_Content: 'QQ==' };
// A draft with the post ' ' is only updated, because the text is trimmed before it counts as a
// post. A draft that is closed isn't updated first: "close 7" takes the place of "update 7 DR".
it.each<[what: string, setting: Setting, calls: string[]]>([
  ['posts to a document in process', {}, ['post']],
  ['saves a draft', { status: 'DR', change: { Result: ' ' } }, ['update 7 DR']],
  ['saves a draft and posts', { status: 'DR' }, ['update 7 DR', 'post']],
  ['saves a draft and adds files', { status: 'DR', change: { Result: '', Files: [file] } }, ['update 7 DR', 'post']],
  ['writes timesheet adjustments with each post', { table: 'ZVX_TimesheetAdjustment' }, ['update 7 DR', 'post']],
  ['closes the document before its request', { status: 'DR', change: { CloseRequest: true } }, ['close 7', 'post']],
])('%s', async (_, setting, calls) => expect(await store(setting)).toEqual({ calls, sound: true, told: [] }));

// When a refusal arrives, the document has been closed already, so "reopen 7" must follow. If the
// request had ended before, the document was never closed and nothing is undone. With `again`, the
// second press stops at its first read, so the list doesn't grow. In the last row a look at the
// request would find it open and add "reopen 7"; its absence shows that leaving doesn't undo a
// close that succeeded.
it.each<[string, Setting, calls: string[], sound: boolean, told?: string]>([
  ['was refused', { end: 'refused' }, ['close 7', 'post', 'reopen 7'], false],
  ['was refused, as the request had ended', { end: 'refused', before: 'ended' }, ['post'], false],
  ['found nothing out about the request', { before: 'unread' }, [], false],
  [
    'and its undoing were refused',
    { end: 'refused', stuck: true },
    ['close 7', 'post', 'reopen 7'],
    false,
    'NOT_REOPENED',
  ],
  [
    'got no answer and left it open',
    { end: 'unclear', isOpen: true },
    ['close 7', 'post', 'reopen 7'],
    false,
    'UNCONFIRMED.CLOSE',
  ],
  ['got no answer and closed it', { end: 'unclear', isOpen: false }, ['close 7', 'post'], true],
  ['got no answer, nor did the look', { end: 'unclear' }, ['close 7', 'post'], false, 'UNCONFIRMED.CLOSE'],
  ['and the next one got no answer', { end: 'unclear', again: true }, ['close 7', 'post'], false, 'UNCONFIRMED.CLOSE'],
  ['went on when the user had left', { leaves: true, isOpen: true }, ['close 7', 'post'], true],
])(
  'the document stays in use unless its request is closed, or the user is told: Close %s',
  async (_, setting, calls, sound, told) =>
    expect(await store({ ...setting, change: { CloseRequest: true } })).toEqual({
      calls,
      sound,
      told: told ? [`REQUEST.${told}`] : [],
    }),
);
