/*
 * Runs TicketWork on an opened ticket against a fake backend, where the tests answer or fail the
 * requests by hand and in order. Reading and changing the ticket use the same path, so the method
 * GET or PUT often has to tell them apart. Most of the cases are about lost answers: the ticket is
 * then read again, and what it contains decides whether a change is repeated, reported as done or
 * left in the form. The others cover required fields, choices that haven't been sent, and standard
 * texts.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { beforeEach, expect, it } from 'vitest';
import { ServiceMessage } from '@core/backend/answer';
import { fakeBackend } from '@core/backend/testing-backend';
import { injectScreen } from '@core/screen/screen';
import { local } from '@core/storage/storage';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { brisvaleDesk } from '../../support-brisvale/brisvale-desk';
import { TICKET_DESK } from '../desk';
import { SupportService } from '../support.service';
import { STATUS, Ticket } from '../ticket';
import { OpenedTicket } from './opened-ticket';
import { TicketWork } from './ticket-work';

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [{ provide: TICKET_DESK, useValue: brisvaleDesk }, SupportService] });
  // The same id as in the ticket's Created_By, so the user is its author.
  local.set('user_id', '7');
});

const backend = fakeBackend();
const TICKET = 'SupportsBrisvale';
/**
 * The ticket as the backend returns it, with one entry in Texts for each argument. A post has
 * arrived if a later reading contains its text.
 */
const ticket = (...posts: string[]) =>
  ({
    Guid: 'g',
    Object_ID: '4711',
    Process_Type: 'ZI01',
    Category_ID: 'A1',
    Priority: '3',
    Created_By: { AD_User_ID: '7' as unknown as number },
    Texts: posts.map((Text) => ({ Text, TDFCreated_At: '' })),
  }) as Ticket;
const category = (Category_ID: string, Level: number, Parent: string | null) => ({
  Category_ID,
  Level,
  Parent,
  Category_Guid: Category_ID,
  Category_Description: Category_ID,
});

/** The field for attachments, with these files in it. */
function fieldWith(...names: string[]) {
  // `whenRead` emits at once, so a change with files is sent without waiting. The content is the
  // same on every call, which matters because a sent post is compared with the form later.
  const files = signal(names.map((name) => ({ Attachment_Name: name, Attachment_Data: 'QQ==' })));
  const field = { files, whenRead: () => of(files()), hasFiles: () => files().length > 0, clear: () => files.set([]) };
  return { ...field, isValid: () => true } as unknown as FileUploadComponent;
}

/**
 * Opens the ticket and answers what that loads. The order is fixed by TicketFields: the categories
 * and priorities are requested only after the types have arrived and the ticket's type is set.
 * Afterwards category A1 below A and priority 3 count as the ticket's own.
 */
async function open(upload?: FileUploadComponent) {
  const done: { messages: ServiceMessage[]; closed: boolean }[] = [];
  const { opened, work, screen } = backend.create(() => {
    const screen = injectScreen();
    const opened = new OpenedTicket(screen);
    return {
      screen,
      opened,
      work: new TicketWork(
        screen,
        opened,
        () => upload,
        (messages, closed) => done.push({ messages, closed }),
      ),
    };
  });
  opened.load('g');
  await backend.answer(TICKET, { value: ticket('First') });
  await backend.answer('SupportAuthorizationChecks', { value: [{ Type: 'ZI01', Description: 'Incident' }] });
  await backend.answer("SupportAuthorizationChecks('ZI01')/SupportCategories", {
    value: [category('A', 1, null), category('A1', 2, 'A')],
  });
  await backend.answer("SupportAuthorizationChecks('ZI01')/SupportPriorities", {
    value: [{ Priority: '3', Priority_Description: 'Medium' }],
  });
  // Setting the type also loads the clients. Without this answer the request would still be
  // pending when a test expects that nothing is waiting.
  await backend.answer('ClientsBrisvaleService', { value: [] });
  const write = (text: string) => opened.fields.change({ text });
  return { done, opened, work, screen, write };
}

/** Presses Save, and answers the reading that comes before each post. */
async function post(work: TicketWork, newest = ticket('First')) {
  work.post();
  // A post reads the ticket first, because it carries the category and priority that the ticket
  // has at that moment.
  await backend.answer(TICKET, { value: newest }, 'GET');
}

it('a post whose answer got lost is looked for before it is sent again', async () => {
  const { done, opened, work, screen, write } = await open();
  write('Any\nnews?');
  await post(work);
  await backend.fail(TICKET, 0, 'PUT');
  // The lost PUT starts a look at the ticket by itself. As that fails too, the doubt remains and
  // the text stays in the form.
  await backend.fail(TICKET, 0, 'GET');
  expect(opened.fields.entry().text).toBe('Any\nnews?');

  // It hasn't arrived, so it is sent again. That answer gets lost too, and so does the look after it.
  work.post();
  // This reading is the look for the lost post. It counts as fresh, so the PUT follows without a
  // second GET.
  await backend.answer(TICKET, { value: ticket('First') }, 'GET');
  await backend.fail(TICKET, 504, 'PUT');
  await backend.fail(TICKET, 0, 'GET');
  work.post();
  // The stored text has another kind of line break than the typed one, and must still be
  // recognised as the same post.
  await backend.answer(TICKET, { value: ticket('First', 'Any\r\nnews?') }, 'GET');
  // No PUT is waiting: the post was found, so it isn't sent a third time, and the form is emptied.
  expect([backend.waiting(), opened.fields.entry().text, screen.httpErrors()]).toEqual([[], '', []]);
  expect(done).toEqual([{ messages: [{ type: 'S', text: expect.any(String) }], closed: false }]);
});

it('what was changed after a lost answer stays in the form', async () => {
  const { done, opened, work, screen, write } = await open();
  write('Any news?');
  await post(work);
  await backend.fail(TICKET, 0, 'PUT');
  await backend.fail(TICKET, 0, 'GET');
  write('Any news? It is urgent.');
  work.post();
  // The first text has arrived, but the form now holds another one. So the form isn't emptied,
  // `done` isn't called, and the user is only informed.
  await backend.answer(TICKET, { value: ticket('First', 'Any news?') }, 'GET');
  expect([backend.waiting(), done, opened.fields.entry().text]).toEqual([[], [], 'Any news? It is urgent.']);
  expect(screen.msgs()).toHaveLength(1);
  // The doubt is settled by now, so this is an ordinary post again, with its own reading before
  // the PUT.
  await post(work);
  await backend.answer(TICKET, { value: null }, 'PUT');
  expect(done).toHaveLength(1);
});

it('a ticket can be closed after the answer to a post got lost', async () => {
  const { done, work, write } = await open();
  write('It works.');
  await post(work);
  await backend.fail(TICKET, 0, 'PUT');
  await backend.fail(TICKET, 0, 'GET');
  work.changeStatus(STATUS.confirmed);
  // The look finds the post and empties the form. The new status differs from that of the lost
  // change, which had none, so it is sent next.
  await backend.answer(TICKET, { value: ticket('First', 'It works.') }, 'GET');
  const { body } = await backend.answer(TICKET, { value: null }, 'PUT');
  // The text is empty because the form was emptied before this request was built. Otherwise the
  // same post would be stored twice.
  expect(JSON.parse(body)).toMatchObject({ Text: '', User_Status: STATUS.confirmed });
  expect(done).toMatchObject([{ closed: true }]);
});

it('a ticket whose closing was not confirmed counts as closed if it is', async () => {
  const { done, work } = await open();
  work.changeStatus(STATUS.confirmed);
  // A new status is sent without reading the ticket first, so the PUT is the first request here.
  await backend.fail(TICKET, 0, 'PUT');
  await backend.answer(TICKET, { value: { ...ticket('First'), User_Status: STATUS.confirmed } }, 'GET');
  expect(done).toMatchObject([{ closed: true }]);
});

it('a ticket that was closed with a file alone counts as closed only if it has the file', async () => {
  const { done, work } = await open(fieldWith('a.txt'));
  const closed = { ...ticket('First'), User_Status: STATUS.confirmed };
  work.changeStatus(STATUS.confirmed);
  await backend.fail(TICKET, 0, 'PUT');
  // The status has changed but there is no attachment, so the change as a whole doesn't count as
  // arrived.
  await backend.answer(TICKET, { value: closed }, 'GET');
  expect(done).toEqual([]);
  work.changeStatus(STATUS.confirmed);
  // Only the number of attachments matters, one instead of none before, so an empty object will
  // do. The status asked for is the one already found, and nothing is sent again.
  await backend.answer(TICKET, { value: { ...closed, Attachments: [{}] } }, 'GET');
  expect(done).toMatchObject([{ closed: true }]);
});

it('a post needs more than blanks, and the category and priority that the user has emptied', async () => {
  const { opened, work, write } = await open();
  expect(opened.mayEdit()).toBe(true);
  write(' ');
  // An empty field is reported only after a post was refused because of it.
  expect(work.missing()).toEqual([]);
  work.post();
  expect(work.missing()).toEqual(['post']);
  write('Any news?');
  // The report goes as soon as the field is filled, without another attempt to post.
  expect(work.missing()).toEqual([]);
  opened.fields.choosePriority(null);
  opened.fields.chooseCategory(2, null);
  work.post();
  // The text is filled by now, so 'post' is absent. The last id in this list is the field that
  // gets the focus.
  expect(work.missing()).toEqual(['default-select-priority', 'default-select-category-2']);
  expect(backend.waiting()).toEqual([]);
});

it('a post keeps what a colleague has changed in the ticket, and sends what its author has chosen', async () => {
  const { opened, work, write } = await open();
  write('Any news?');
  const colleagues = { ...ticket('First'), Category_ID: 'B', Priority: '1' };
  await post(work, colleagues);
  // The user hasn't chosen anything, so the post takes over B and 1 from the latest reading, not
  // A1 and 3 from the opening.
  const { body } = await backend.answer(TICKET, { errors: [{ message: 'Too busy' }] }, 'PUT');
  expect(JSON.parse(body)).toMatchObject({ Category: 'B', Priority: '1' });
  opened.fields.choosePriority({ priority: '4', description: 'Low' });
  // Now the user's priority 4 overrides the 1 that was read, while the category still follows the
  // ticket.
  await post(work, colleagues);
  expect(JSON.parse((await backend.answer(TICKET, { value: null }, 'PUT')).body)).toMatchObject({
    Category: 'B',
    Priority: '4',
  });
});

it('another priority counts as unsent, has to be saved before the ticket is closed, and goes with Cancel', async () => {
  const { opened, screen, work, write } = await open();
  // A blank text doesn't count as unsent, so only the priority can make the difference below.
  write(' ');
  expect(work.unsent()).toBe(false);
  opened.fields.choosePriority({ priority: '4', description: 'Low' });
  expect(work.unsent()).toBe(true);
  work.changeStatus(STATUS.confirmed);
  // The status isn't sent; the user gets one warning instead.
  expect([backend.waiting(), screen.alerts().length]).toEqual([[], 1]);
  work.clear();
  expect([work.unsent(), opened.fields.entry().priority?.priority, screen.alerts()]).toEqual([false, '3', []]);
  work.changeStatus(STATUS.confirmed);
  // Answers the PUT that is expected now that the ticket's own priority 3 is back.
  await backend.answer(TICKET, { value: null }, 'PUT');
});

it('a standard text takes the place of the last one, but never of what was typed', async () => {
  const { opened, work, write } = await open();
  const text = () => opened.fields.entry().text;
  work.insert('Hello');
  // The field still holds exactly what was inserted, so 'Hi' replaces 'Hello'.
  work.insert('Hi');
  expect(text()).toBe('Hi');
  write('Hi Ana');
  // 'Hi Ana' differs from the inserted 'Hi', so it counts as typed and 'Bye' goes below it. The
  // next text replaces only 'Bye'.
  work.insert('Bye');
  work.insert('Regards');
  expect(text()).toBe('Hi Ana\n\nRegards');
});

it('the details of a new ticket outlast a correction of its type', async () => {
  const { opened } = await open();
  const type = (id: string) => ({ id, status: '', description: id, note: '' });
  opened.fields.chooseType(type('ZN01'));
  opened.fields.change({ steps: 'Press Print' });
  // Another type empties the category, priority and environment, but leaves the steps alone, even
  // if this type may not ask for them.
  opened.fields.chooseType(type('ZI01'));
  opened.fields.chooseType(type('ZN01'));
  expect(opened.fields.entry().steps).toBe('Press Print');
});
