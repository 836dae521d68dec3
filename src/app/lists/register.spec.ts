/*
 * Drives a register of colours against a fake backend, in which each test answers or fails the
 * waiting requests by hand. The order of these answers is what stages late, lost and refused
 * saves. `backend.waiting()` gives the addresses still unanswered, and so also proves that nothing
 * superfluous was sent. The register and the `unsaved` switch are set anew before each test, which
 * then starts with a loaded list of one row, Red.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { beforeEach, expect, it } from 'vitest';
import { text } from '@core/backend/query';
import { fakeBackend } from '@core/backend/testing-backend';
import { Toasts } from '@core/screen/toasts.service';
import { UnsentForms } from '@core/screen/unsent';
import { Register } from './register';

/**
 * Row and form share this type, so no conversion is involved. The register identifies records by
 * `id`; `key` is an ordinary optional value, which the stored record may have although the form
 * doesn't.
 */
interface Colour {
  id: number;
  name: string;
  key?: number;
}

const backend = fakeBackend();
let colours: Register<object, Colour, Colour>;
let unsaved: boolean;

beforeEach(async () => {
  unsaved = false;
  // The register calls `inject()` while it is constructed, so it is built in a callback and not
  // directly.
  colours = backend.create(
    () =>
      new Register<object, Colour, Colour>(() => ({
        panel: 'collapsed',
        start: {},
        runs: 'on open',
        request: () => ({ entity: 'Colours' }),
        columns: [{ caption: 'CRUD.NAME', field: 'name' }],
        sort: { field: 'name', order: 'asc' },
        record: () => ({
          entity: 'Colours',
          key: 'id',
          code: 'name',
          caption: 'CRUD.NAME',
          start: { id: 0, name: '' },
          fields: [{ kind: 'text', of: 'name', id: 'name', label: 'CRUD.NAME', required: true }],
          // Both bodies are the record itself, so the tests can compare what is sent with plain
          // colours.
          created: (colour) => colour,
          changed: (colour) => colour,
          recovered: (_form, _sent, { key }) => ({ key }),
          // Becomes the filter of the search for a lost creation, such as `name eq 'Green'`.
          sameAs: ({ name }) => [text('name', name)],
        }),
      })),
  );
  // The tab reads the variable at each call, so a test can set `unsaved` after the register is
  // built.
  colours.tabs.set([{ unsaved: () => unsaved, busy: () => false }]);
  // Answers the first load, which the list starts on opening. `openFirst` needs its rows.
  await list([red]);
});

const red = { id: 1, name: 'Red' };
/**
 * Also answers the search for a lost creation, as that goes to the same address with a filter. The
 * result is the request, whose `url` can then be checked.
 */
const list = (value: Colour[]) => backend.answer('Colours', { value }, 'GET');
/** Answers the reading that comes before each change. */
const reread = (value: Colour | null) => backend.answer('Colours(1)', { value }, 'GET');
/**
 * The purpose is null once the list is shown again, whatever the form still holds.
 */
const typed = () => [colours.purpose(), colours.form.values().name];
/**
 * This only starts the reading. The form has the stored values after `Colours(1)` is answered.
 */
const openFirst = () => colours.list.open(colours.list.found()!.rows[0]);

function create(name: string): void {
  colours.create();
  colours.form.enter('name', name);
}

it('leaves a new record alone when the one that was opened before arrives late', () => {
  openFirst();
  expect(backend.waiting()).toEqual(['Colours(1)']);
  colours.back();
  create('Green');
  // Leaving the form has dropped the reading, so there is no answer left that could overwrite
  // Green.
  expect(backend.waiting()).toEqual([]);
  expect([colours.reading(), ...typed()]).toEqual([false, 'create', 'Green']);
});

it('closes the form that is saved, not one that was opened meanwhile', async () => {
  create('Green');
  colours.save();
  colours.back();
  // Possible during the save, because `create()` refuses only while a form is open. The answer for
  // Green then belongs to an earlier opening than the one on screen.
  create('Blue');
  await backend.answer('Colours', { value: null }, 'POST');
  await list([]);
  expect(typed()).toEqual(['create', 'Blue']);

  colours.save();
  await backend.answer('Colours', { value: null, errors: [{ message: 'There is one' }] }, 'POST');
  expect(typed()).toEqual(['create', 'Blue']);
  colours.save();
  await backend.answer('Colours', { value: null }, 'POST');
  expect(colours.purpose()).toBeNull();
});

it('keeps the form open after a save while another tab holds work, and reads the record again', async () => {
  openFirst();
  await backend.answer('Colours(1)', { value: red });
  colours.form.enter('name', 'Rose');
  unsaved = true;
  colours.save();
  await reread(red);
  await backend.answer('Colours(1)', { value: null }, 'PUT');
  // The form equals what was just saved, so `finish()` reads the record again instead of closing
  // it. ROSE stands for a value that the backend has changed while storing.
  await backend.answer('Colours(1)', { value: { id: 1, name: 'ROSE' } }, 'GET');
  expect(typed()).toEqual(['change', 'ROSE']);
});

it('keeps the form when it cannot be read again after a save, or when its deletion fails', async () => {
  openFirst();
  await backend.answer('Colours(1)', { value: red });
  unsaved = true;
  colours.save();
  await reread(red);
  await backend.answer('Colours(1)', { value: null }, 'PUT');
  // As the stored record is already known, a failed second reading doesn't close the form; a
  // failed first one would.
  await backend.fail('Colours(1)', 500);
  await list([red]);
  colours.form.enter('name', 'Rose');
  colours.askToDelete([red]);
  colours.delete();
  await backend.fail('Colours(1)', 500, 'DELETE');
  expect([...typed(), colours.edited(), backend.waiting()]).toEqual(['change', 'Rose', true, ['Colours']]);
  // `edited` compares request bodies, not keystrokes, so typing the stored name again counts as no
  // change.
  colours.form.enter('name', 'Red');
  expect(colours.edited()).toBe(false);
});

it('goes back to the stored record after Cancel, but on to a new one where one was created', async () => {
  openFirst();
  await backend.answer('Colours(1)', { value: red });
  colours.form.enter('name', 'Rose');
  colours.cancel();
  expect(typed()).toEqual(['change', 'Red']);

  colours.create();
  // The screen has created this one in a step of its own.
  colours.fill(red);
  colours.form.enter('name', 'Rose');
  colours.cancel();
  // The opening has no row, so Cancel forgets the filled-in record and returns to the start
  // values. Otherwise the next save would change Red instead of creating a colour.
  expect([...typed(), colours.form.values().id, colours.stored()]).toEqual(['create', '', 0, null]);
});

it('looks for a record whose answer got lost before it sends it again', async () => {
  create('Green');
  colours.save();
  await backend.fail('Colours', 0, 'POST');
  colours.save();
  // The second save searches first. Nothing is found, so Green is sent again, and that answer gets
  // lost too.
  expect((await list([])).url).toContain("name eq 'Green'");
  await backend.fail('Colours', 504, 'POST');
  colours.save();
  await list([{ id: 2, name: 'Green' }]);
  // This time the search finds Green. No further POST goes out while the user is asked whether it
  // is the same record; a yes counts as stored and closes the form.
  expect(backend.waiting()).toEqual([]);
  colours.creation.question()!.answer(true);
  expect(colours.purpose()).toBeNull();
  await list([]);
  expect(backend.waiting()).toEqual([]);
});

it('reads a record whose change may be stored before it sends it again, and takes over what is new in it', async () => {
  openFirst();
  await backend.answer('Colours(1)', { value: red });
  colours.form.enter('name', 'Rose');
  colours.save();
  await reread(red);
  await backend.fail('Colours(1)', 0, 'PUT');
  colours.save();
  await reread({ id: 1, name: 'Rose', key: 7 });
  const again = await backend.answer('Colours(1)', { errors: [{ message: 'Too red' }] }, 'PUT');
  // `recovered` has copied the key 7 from the stored record into the form before the body was
  // built.
  expect(again.body).toContain('"key":7');
  expect([...typed(), backend.waiting()]).toEqual(['change', 'Rose', []]);
  // The list is reloaded, because the first attempt may have stored something.
  colours.back();
  expect(backend.waiting()).toEqual(['Colours']);
});

// Compared with the opened record alone, Red would look unchanged and the stored Rose would be
// kept as somebody else's work. The register therefore remembers each uncertain attempt, here Rose
// and Ruby, and recognises Rose as its own.
it('what Cancel has put back after several lost answers is stored like that, whichever attempt has arrived', async () => {
  openFirst();
  await backend.answer('Colours(1)', { value: red });
  for (const name of ['Rose', 'Ruby']) {
    colours.form.enter('name', name);
    colours.save();
    await reread(red);
    await backend.fail('Colours(1)', 0, 'PUT');
  }
  colours.cancel();
  colours.save();
  await reread({ ...red, name: 'Rose' });
  expect((await backend.answer('Colours(1)', { value: null }, 'PUT')).body).toContain('"name":"Red"');
});

// Each case gives the answer to the reading before the save, the body expected in the PUT, or null
// if none may follow, and the purpose afterwards. In the first, the name changed from Red to Rose
// here and the key 9 was added elsewhere, so both end up in the body.
it.each<[string, () => Promise<unknown>, string | null, 'change' | null]>([
  ['on top of what a colleague has saved', () => reread({ ...red, key: 9 }), '{"id":1,"name":"Rose","key":9}', null],
  ['nothing of a record that is gone', () => reread(null), null, null],
  ['nothing of one that the backend does not find', () => backend.fail('Colours(1)', 404), null, null],
  ['nothing that it could not read again', () => backend.fail('Colours(1)', 504), null, 'change'],
])('saves %s', async (_, answerReading, body, purpose) => {
  openFirst();
  await backend.answer('Colours(1)', { value: red });
  colours.form.enter('name', 'Rose');
  colours.save();
  await answerReading();
  // The reading is answered by now, so a request waiting at this address is the PUT.
  expect(backend.waiting().includes('Colours(1)')).toBe(body !== null);
  if (body) expect((await backend.answer('Colours(1)', { value: null }, 'PUT')).body).toBe(body);
  expect([colours.purpose(), colours.list.screen.errors()?.length ?? 0]).toEqual([purpose, body ? 0 : 1]);
});

it('tells of a record that is gone, and returns to the list', async () => {
  openFirst();
  await backend.answer('Colours(1)', { value: null });
  expect([colours.purpose(), colours.list.screen.alerts().length]).toEqual([null, 1]);
});

it('takes a deleted row off the list also when the list cannot be loaded again', async () => {
  colours.askToDelete(colours.list.found()!.rows);
  colours.delete();
  await backend.answer('Colours(1)', { value: null }, 'DELETE');
  await backend.fail('Colours', 500);
  // The row is removed as soon as the deletion ends, before the reload, so the failure of the
  // latter doesn't bring it back.
  expect([colours.list.found()!.rows, colours.list.ticked()]).toEqual([[], []]);
});

it('shows what came of an action: the new record, whatever was searched for, and the records that are still there', async () => {
  colours.list.table.searchText.set('Re');
  create('Green');
  colours.save();
  await backend.answer('Colours', { value: null }, 'POST');
  await list([{ id: 2, name: 'Green' }, red]);
  // A creation clears the search text, so that the new row can't be hidden by it. The deletion
  // below keeps its text, and the refused row stays ticked.
  expect(colours.list.table.searchText()).toBe('');

  colours.list.table.searchText.set('e');
  colours.list.ticked.set(colours.list.found()!.rows);
  colours.askToDelete(colours.list.ticked());
  colours.delete();
  await backend.answer('Colours(2)', { value: null }, 'DELETE');
  await backend.answer('Colours(1)', { errors: [{ message: 'In use' }] }, 'DELETE');
  await list([{ ...red }]);
  expect([colours.list.ticked(), colours.list.table.searchText()]).toEqual([colours.list.found()!.rows, 'e']);
});

// Each way of starting over must forget the uncertain creation of Green. Otherwise saving Blue
// would begin with a search, and no POST would be waiting at the end.
it.each<[string, () => unknown]>([
  ['form', () => (colours.back(), colours.create())],
  [
    'form in place of the open one',
    () => {
      colours.create();
      TestBed.inject(UnsentForms).question()!.answer(true);
      // Leaving goes on only some time after the answer, so the test waits for the emptied form.
      return expect.poll(() => typed()[1]).toBe('');
    },
  ],
  ['entry after Cancel', () => colours.cancel()],
])('sends another record from another %s without asking about the one in doubt', async (_, begin) => {
  create('Green');
  colours.save();
  await backend.fail('Colours', 0, 'POST');
  await begin();
  // The list shows whether the first one was stored.
  expect(backend.waiting()).toEqual(['Colours']);
  colours.form.enter('name', 'Blue');
  colours.save();
  expect(JSON.stringify((await backend.answer('Colours', { value: null }, 'POST')).body)).toContain('Blue');
});

it('repeats a search that is on its way when a save ends, not the one before it', async () => {
  create('Green');
  colours.save();
  const newer = { newer: true };
  colours.list.searchFor(newer);
  await backend.answer('Colours', { value: null }, 'POST');
  await list([red]);
  // `toBe` requires the very object that was searched for, not merely an equal one.
  expect(colours.list.found()?.asked).toBe(newer);
});

it('guards what was typed while another tab is being saved, and not while it is sent itself', () => {
  create('Green');
  // `NEVER` doesn't answer, so the other tab's save stays under way. Only a request named `save`
  // lifts the guard on the form.
  colours.list.screen.send('links', NEVER, () => undefined);
  expect(TestBed.inject(UnsentForms).holding()).toBe(true);
  colours.save();
  expect(TestBed.inject(UnsentForms).holding()).toBe(false);
});

it('closes the form when a tab has found that the record is gone, and says so', async () => {
  openFirst();
  await reread(red);
  // The 404 has to come last, because it closes the form and leaves no opening to verify. A 500
  // says nothing about whether the record exists, so the form stays.
  for (const [answer, purpose] of [
    [() => reread(red), 'change'],
    [() => backend.fail('Colours(1)', 500), 'change'],
    [() => backend.fail('Colours(1)', 404), null],
  ] as const) {
    colours.verify(colours.opening()!);
    await answer();
    expect(colours.purpose()).toBe(purpose);
  }
  expect(backend.waiting()).toEqual(['Colours']);
  expect(colours.list.screen.alerts()).toMatchObject([{ msg: 'CRUD.MESSAGES.RECORD_MISSING' }]);
});

it('empties an open form for a new record only with the consent of its user, and not while it is saved', async () => {
  const unsent = TestBed.inject(UnsentForms);
  create('Green');
  colours.create();
  unsent.question()!.answer(false);
  expect(typed()).toEqual(['create', 'Green']);
  colours.save();
  colours.create();
  // During the save `create()` returns before it asks, hence no question.
  expect([unsent.question(), ...typed()]).toEqual([null, 'create', 'Green']);
  await backend.fail('Colours', 500, 'POST');
  colours.create();
  unsent.question()!.answer(true);
  await expect.poll(typed).toEqual(['create', '']);
});

it('shows nothing of the last save beside the faults of the next', () => {
  const [{ screen }, toasts] = [colours.list, TestBed.inject(Toasts)];
  create('');
  toasts.show('success', 'Record saved.');
  screen.verifyErrors({ errors: [{ message: 'Green is taken.' }] });
  colours.save();
  // The empty name fails the check, so nothing is sent. The old toast and error are gone all the
  // same, because `save()` clears them before it checks the form.
  expect([toasts.shown(), screen.errors(), colours.form.faults().length]).toEqual([[], null, 1]);
});
