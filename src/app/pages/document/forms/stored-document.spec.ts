/*
 * Tests how StoredDocument saves a document in several calls and recovers when one of them fails.
 * The fake backend tells two failures apart: a refused call changes nothing, while a lost one is
 * carried out without the caller learning of it. Most tests save once with such a fault, lift it,
 * save again and then compare the recorded calls or the stored rows. What they demand is that a
 * repeated save neither skips nor doubles anything, and that changes made by others are respected.
 */
import { TestBed } from '@angular/core/testing';
import { defer, Observable, of, throwError } from 'rxjs';
import { expect, it } from 'vitest';
import { Answer } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { HttpClientService } from '@core/backend/http-client.service';
import { injectSaveChanges } from '@core/screen/save-changes';
import { ChildRows, DocumentStore } from './document-definition';
import { StoredDocument } from './stored-document';

interface Trip {
  to: string;
  days: string[];
}
type StoredDay = { TripDay_ID: number; day: string };

/**
 * The rows of a trip are plain strings, so fill and body convert between a day and its record. The
 * Trip_ID that the expected calls contain isn't set here; it is added when the row is stored.
 */
const days: ChildRows<Trip, string, StoredDay> = {
  of: 'days',
  entity: 'TripDay',
  read: () => ({ entity: 'TripDay' }),
  fill: ({ day }) => day,
  body: (day) => ({ day }),
};
/**
 * The body holds no DocStatus. The status in the expected calls is added on saving, DR at first
 * and IP at the end.
 */
const trips: DocumentStore<Trip, unknown> = {
  entity: 'Trip',
  key: 'Trip_ID',
  workflow: true,
  body: ({ to }, description) => ({ to, description }),
  rows: [days],
  read: () => ({ entity: 'Trip' }),
  fill: () => ({ to: 'Lima' }),
};
const file = { File_Name: 'a.txt', File_Content: 'QQ==' };
const data = { description: 'Visit', attachments: [file], tableID: 7 };
const trip = { to: 'Lima', days: ['Monday', 'Tuesday'] };

/**
 * A fake backend that records its calls. It refuses those that begin with `refuses`. Those that begin with `loses` are carried
 * out, but their answers get lost.
 */
function backend(stored: StoredDay[] = [], store = trips, found: object[] = [{}]) {
  const calls: string[] = [];
  // The value '-' switches a fault off, as no recorded call begins with it. New days get ids from
  // 21 on, which keeps them apart from the ids below 10 that the tests hand out.
  const state = { refuses: '-', loses: '-', trips: 0, days: 20, stored };
  // Through defer a call is recorded when it is subscribed to, not when it is merely built. A
  // refusal returns before run, so the state stays untouched; a loss is raised after run, so the
  // change has been made.
  const call = (text: string, run: () => unknown = () => null): Observable<Answer> =>
    defer(() => {
      calls.push(text);
      if (text.startsWith(state.refuses)) return of({ value: null, errors: [{ message: 'No' }] });
      const value = run();
      return text.startsWith(state.loses) ? throwError(() => 'TimeoutError#Trip') : of({ value });
    });
  // Tells the two entities apart by the day. For a new day the answer is undefined, so the id of
  // the row isn't given away and has to be found out by reading; a new trip answers with its id.
  const insert = (day?: string) =>
    day ? void state.stored.push({ TripDay_ID: ++state.days, day }) : { Trip_ID: ++state.trips };
  const http = {
    // A copy of the rows is returned, so that an answer already given doesn't change when a row is
    // added later.
    odata: (entity: string) => call(`GET ${entity}`, () => (entity === 'Trip' ? found : [...state.stored])),
    odataPost: (entity: string, body: { day?: string }) =>
      call(`POST ${entity} ${JSON.stringify(body)}`, () => insert(body.day)),
    put: (entity: string, body: object) => call(`PUT ${entity} ${JSON.stringify(body)}`),
    delete: (entity: string) =>
      call(
        `DELETE ${entity}`,
        () => (state.stored = state.stored.filter(({ TripDay_ID }) => entity !== `TripDay(${TripDay_ID})`)),
      ),
  };
  const app = { sendFiles: (table: number, id: number) => call(`FILE ${table} ${id}`) };
  const document = new StoredDocument(
    http as unknown as HttpClientService,
    app as unknown as AppService,
    store,
    TestBed.runInInjectionContext(injectSaveChanges),
  );
  return { calls, state, document };
}

/**
 * The calls of an undisturbed save in their order. The document becomes IP last, after its file
 * and both rows have been stored.
 */
const whole = [
  'POST Trip {"to":"Lima","description":"Visit","DocStatus":"DR"}',
  'FILE 7 1',
  'POST TripDay {"day":"Monday","Trip_ID":1}',
  'POST TripDay {"day":"Tuesday","Trip_ID":1}',
  'PUT Trip(1) {"DocStatus":"IP"}',
];

// The space at the end of 'POST Trip ' matters: without it the prefix would also match the calls
// for TripDay.
it.each(['POST Trip ', 'FILE', 'POST TripDay {"day":"Tuesday"', 'PUT'])(
  'goes on where "%s" has stopped it, and stores nothing twice',
  async (refuses) => {
    const { calls, state, document } = backend();
    state.refuses = refuses;
    expect(await document.save(trip, data)).toMatchObject({ success: false, type: 'service' });
    // Position of the refused call, which is the last one because the save stops there. If the
    // file is refused, it is 1. Taking that entry out of the calls of both saves must leave
    // exactly the undisturbed sequence.
    const done = calls.length - 1;
    state.refuses = '-';
    expect(await document.save(trip, data)).toMatchObject({ success: true, record: 1 });
    expect([...calls.slice(0, done), ...calls.slice(done + 1)]).toEqual(whole);
    // Saved again, because the request that followed was refused.
    await document.save({ ...trip }, data);
    // Five calls plus the refused one: the third save adds none. It passes a copy of the trip, so
    // entries are compared by content and not by object.
    expect(calls).toHaveLength(whole.length + 1);
  },
);

it('takes a stored document out of use when its entries have changed', async () => {
  const { calls, document } = backend();
  await document.save(trip, data);
  // Empties the array in place, because the fake backend goes on writing to this same array.
  calls.length = 0;
  expect(await document.save({ ...trip, to: 'Cali' }, data)).toMatchObject({ success: true });
  expect(calls[0]).toBe('PUT Trip(1) {"IsActive":false}');
  expect(calls[1]).toContain('"to":"Cali"');
});

it('stores no second document while the first one cannot be taken out of use', async () => {
  const { calls, state, document } = backend();
  await document.save(trip, data);
  state.refuses = 'PUT Trip(1) {"IsActive"';
  calls.length = 0;
  expect(await document.save({ ...trip, to: 'Cali' }, data)).toMatchObject({ success: false, type: 'service' });
  // The new document isn't even attempted. Otherwise two active documents would exist side by
  // side.
  expect(calls).toEqual(['PUT Trip(1) {"IsActive":false}']);
  // The document is still active, so saving the same entries continues with it.
  expect(await document.save(trip, data)).toMatchObject({ success: true, record: 1 });
  expect(calls).toHaveLength(1);
});

// The last column lists what comes before the withdrawal: nothing, a search for the document if
// its id never arrived, or 'none' if there is nothing to withdraw and no call is expected.
it.each<[string, { refuses?: string; loses?: string }, string[]]>([
  ['all of it is stored', {}, []],
  ['its file was refused', { refuses: 'FILE' }, []],
  ['nothing was stored', { refuses: 'POST Trip ' }, ['none']],
  ['its first answer was lost', { loses: 'POST Trip ' }, ['GET Trip']],
])('takes a document out of use that is given up when %s', async (_, fault, calls) => {
  const tested = backend([], trips, [{ Trip_ID: 1, to: 'Lima', description: 'Visit', DocStatus: 'DR' }]);
  Object.assign(tested.state, fault);
  await tested.document.save(trip, data);
  // The first attempt to give up is refused on purpose. It has to report the failure and keep the
  // document in mind, so that the second attempt can succeed.
  Object.assign(tested.state, { refuses: 'PUT', loses: '-' });
  tested.calls.length = 0;
  const withdrawn = calls[0] === 'none' ? [] : [...calls, 'PUT Trip(1) {"IsActive":false}'];
  expect(await tested.document.giveUp()).toEqual(withdrawn.length ? expect.objectContaining({ success: false }) : null);
  expect(tested.calls).toEqual(withdrawn);
  tested.state.refuses = '-';
  expect(await tested.document.giveUp()).toBeNull();
  tested.calls.length = 0;
  // There is nothing left to give up, and the next save creates a new document.
  expect(await tested.document.giveUp()).toBeNull();
  await tested.document.save(trip, data);
  expect(tested.calls[0]).toBe(whole[0]);
});

// The withdrawal is carried out, but the form can't know that. The next save therefore repeats it
// first and then creates record 2, instead of returning the perhaps inactive record 1.
it('builds nothing on a document whose withdrawal got no answer', async () => {
  const { calls, state, document } = backend();
  await document.save(trip, data);
  state.loses = 'PUT Trip(1) {"IsActive"';
  expect(await document.giveUp()).toMatchObject({ success: false });
  state.loses = '-';
  calls.length = 0;
  expect(await document.save(trip, data)).toMatchObject({ success: true, record: 2 });
  expect(calls[0]).toBe('PUT Trip(1) {"IsActive":false}');
});

// After taken() the document belongs to its request, so giving up makes no further call and the
// recorded ones stay as they were.
it('leaves a document alone that its request has taken', async () => {
  const { calls, document } = backend();
  await document.save(trip, data);
  document.taken();
  expect(await document.giveUp()).toBeNull();
  expect(calls).toEqual(whole);
});

/**
 * The record as the search is expected to find it. Each case changes one property or more: other
 * entries, a closed record or another status must not be mistaken for the lost document.
 */
const arrived = { Trip_ID: 1, to: 'Lima', description: 'Visit', DocStatus: 'IP', IsActive: true };
it.each([
  ['goes on from it', [{ ...arrived, Trip_ID: 9, to: 'Cali' }, arrived], 1],
  ['takes no closed one for it', [{ ...arrived, Trip_ID: 9, IsActive: false }], 2],
  ['takes no decided one for it', [{ ...arrived, Trip_ID: 9, DocStatus: 'NA' }], 2],
])('looks for a document in process whose answer was lost, and %s', async (_, found, record) => {
  // With 'at once' the search is for a document that is already in process, not for a draft.
  const { state, document } = backend([], { ...trips, workflow: 'at once' }, found);
  state.loses = 'POST Trip ';
  await document.save(trip, data);
  // While the search itself fails, nothing new may be created. The expected record 2 shows this:
  // the lost call made number 1, and another creation during the failed save would push the last
  // one to 3.
  Object.assign(state, { loses: '-', refuses: 'GET' });
  expect(await document.save(trip, data)).toMatchObject({ success: false });
  state.refuses = '-';
  expect(await document.save(trip, data)).toMatchObject({ success: true, record });
});

// The search finds record 1, which has the same entries but was already taken. The lost call made
// number 2, so the document created in the end is number 3.
it('does not take an equal document for it that already has a request', async () => {
  const { state, document } = backend([], { ...trips, workflow: 'at once' }, [arrived]);
  expect(await document.save(trip, data)).toMatchObject({ record: arrived.Trip_ID });
  document.taken();
  state.loses = 'POST Trip ';
  await document.save(trip, data);
  state.loses = '-';
  expect(await document.save(trip, data)).toMatchObject({ success: true, record: 3 });
});

// Monday was stored although its answer got lost. Simply sending it again would leave that day in
// the list twice.
it('does not send a row of a new document again whose answer was lost', async () => {
  const { state, document } = backend();
  state.loses = 'POST TripDay {"day":"Monday"';
  expect(await document.save(trip, data)).toMatchObject({ success: false });
  expect(await document.save(trip, data)).toMatchObject({ success: true });
  expect(state.stored.map(({ day }) => day)).toEqual(trip.days);
});

// Going from Monday and Tuesday to Tuesday and Friday takes one DELETE and one POST. A refused
// write has to be tried again, which makes 3; a lost one has already taken effect and must not be
// repeated, so it stays at 2.
it.each<[{ refuses?: string; loses?: string }, number]>([
  [{}, 2],
  [{ refuses: 'DELETE' }, 3],
  [{ refuses: 'POST' }, 3],
  [{ loses: 'DELETE' }, 2],
  [{ loses: 'POST' }, 2],
  [{ refuses: 'GET' }, 2],
])('writes the difference of a draft’s rows once, after %o', async (fault, writes) => {
  const { calls, state, document } = backend(trip.days.map((day, at) => ({ TripDay_ID: at + 1, day })));
  expect((await document.read(5))?.values).toEqual(trip);
  const update = (...days: string[]) => document.update(5, 'DR', { ...trip, days }, data);
  Object.assign(state, fault);
  expect((await update('Tuesday', 'Friday')).success).toBe(!Object.keys(fault).length);
  Object.assign(state, { refuses: '-', loses: '-' });
  expect((await update('Tuesday', 'Friday')).success).toBe(true);
  expect(state.stored.map(({ day }) => day)).toEqual(['Tuesday', 'Friday']);
  expect(calls.filter((call) => /^(POST|DELETE)/.test(call))).toHaveLength(writes);
  // The new row can be removed again, although its id wasn't known at first.
  await update('Tuesday');
  expect(state.stored.map(({ day }) => day)).toEqual(['Tuesday']);
});

it('leaves a draft’s rows alone that others have added or deleted since', async () => {
  const { calls, state, document } = backend(trip.days.map((day, at) => ({ TripDay_ID: at + 1, day })));
  await document.read(5);
  const update = (...days: string[]) => document.update(5, 'DR', { ...trip, days }, data);
  // Since the form was read, others have deleted Monday and added Friday and Sunday.
  state.stored = [
    { TripDay_ID: 2, day: 'Tuesday' },
    { TripDay_ID: 8, day: 'Friday' },
    { TripDay_ID: 9, day: 'Sunday' },
  ];
  // Of the four days, Saturday alone is written. Monday was not added by this user and stays
  // deleted, Friday exists already, and Sunday isn't removed because the form never showed it.
  expect(await update('Monday', 'Tuesday', 'Friday', 'Saturday')).toMatchObject({ success: true });
  const now = ['Tuesday', 'Friday', 'Sunday', 'Saturday'];
  expect(state.stored.map(({ day }) => day)).toEqual(now);
  await update('Monday', 'Tuesday', 'Friday', 'Saturday');
  expect(state.stored.map(({ day }) => day)).toEqual(now);
  expect(calls.filter((call) => /^(POST|DELETE)/.test(call))).toHaveLength(1);
});

/**
 * The office arrives as a nested record under Office_ID_Ex, while body sends a plain Office_ID, so
 * the comparison has to bring both forms together.
 */
const inOffice = (id: number) => ({ to: 'Lima', Office_ID_Ex: { Office_ID: id, Name: `Office ${id}` } });
it.each<[what: string, office: number, loses: string, isKnown: boolean]>([
  ['is as this form has saved it', 2, '-', true],
  ['leads to another office since', 3, '-', false],
  ['has got its old office back since', 1, '-', false],
  ['is as before, because a save without an answer has not arrived', 1, 'PUT', true],
])('knows whether somebody else has changed a record: it %s', async (_, office, loses, isKnown) => {
  const found = [inOffice(1)];
  const body = ({ to }: Trip) => ({ to, Office_ID: 2 });
  const { state, document } = backend([], { ...trips, rows: [], body }, found);
  await document.read(5);
  state.loses = loses;
  await document.update(5, 'DR', trip, data);
  // The fake backend doesn't apply a PUT to the trip it returns, so the test sets by hand what is
  // stored afterwards. Office 2 is what this form has sent. Office 1 counts as somebody's change
  // if the save was confirmed, but as the old state if its answer was lost.
  found[0] = inOffice(office);
  expect((await document.newest(5)) === null).toBe(isKnown);
});

// Monday is gone although the removal seemed to fail, so saving the original days has to add it
// again. It then stands behind Tuesday, hence the sorting before the comparison.
it('stores a draft’s row again that was removed without an answer', async () => {
  const { state, document } = backend(trip.days.map((day, at) => ({ TripDay_ID: at + 1, day })));
  await document.read(5);
  state.loses = 'DELETE';
  expect(await document.update(5, 'DR', { ...trip, days: ['Tuesday'] }, data)).toMatchObject({ success: false });
  expect(await document.update(5, 'DR', trip, data)).toMatchObject({ success: true });
  expect(state.stored.map(({ day }) => day).sort()).toEqual(trip.days);
});

it('removes a draft’s row that somebody else has removed and added again since', async () => {
  const { state, document } = backend(trip.days.map((day, at) => ({ TripDay_ID: at + 1, day })));
  await document.read(5);
  // The same day under a new id. Removing by the id known from reading would miss it, so the row
  // has to be found by its content.
  state.stored[0] = { TripDay_ID: 8, day: 'Monday' };
  await document.update(5, 'DR', { ...trip, days: ['Tuesday'] }, data);
  expect(state.stored.map(({ day }) => day)).toEqual(['Tuesday']);
});
