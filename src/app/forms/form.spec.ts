/*
 * Exercises the form's rules without drawing anything: most tests build a small definition,
 * perform entries as a user or a list would, and compare the values, faults or flags read
 * afterwards. The small builders at the top supply fields that each test adapts. Steps within a
 * test share one form, so their order is part of what is tested, whereas each table row starts
 * with a form or definition of its own.
 */
import { signal } from '@angular/core';
import { describe, expect, it } from 'vitest';
import { findFaults, focusOf } from './faults';
import { Field, FormDefinition, SelectField } from './field';
import { choiceOf, Form } from './form';

/**
 * All forms here can share this object, because `set` copies the values before it changes one. The
 * casts widen the types, as a plain null or [] would accept no entry later.
 */
const start = {
  contract: null as string | null,
  from: null as Date | null,
  to: null as Date | null,
  text: '',
  amount: null as number | null,
  several: [] as string[],
  agreed: null as boolean | null,
};
type Values = typeof start;

const label = 'APP.STATUS';
/**
 * The ids are numbers, while the form holds them as strings: 7 becomes "7". `rows` is a signal, so
 * a test can replace the list later.
 */
const options = (...ids: number[]) => ({
  rows: signal(ids.map((id) => ({ id }))),
  loading: signal(false),
  id: 'id',
  text: 'id',
});
/**
 * `more` comes last and so can also replace `kind` and `of`. That is how this builder makes
 * selects for other values too.
 */
const contract = (more: object): Field<Values> => ({
  kind: 'native',
  of: 'contract',
  id: 'c',
  label,
  options: options(),
  ...more,
});
const dates = (more = {}): Field<Values> => ({
  kind: 'dates',
  from: 'from',
  to: 'to',
  labels: [label, label],
  ...more,
});
const text = (more = {}): Field<Values> => ({ kind: 'text', of: 'text', id: 't', label, ...more });
const amount: Field<Values> = { kind: 'number', of: 'amount', id: 'a', label, required: true };
/**
 * Local midnight of two consecutive days, so `first` to `second` is a valid range and the reverse
 * is not.
 */
const [first, second] = [new Date(2024, 0, 1), new Date(2024, 0, 2)];
const [REQUIRED, INVALID] = ['APP.FIELD_REQUIRED', 'APP.FIELD_INVALID'];

// @ts-expect-error A range of dates can't be bound to a text.
export const wrongKind: Field<Values> = { kind: 'dates', from: 'text', to: 'to', labels: [label, label] };

// Each row gives the values that differ from `start`, one field, and the expected messages by
// value name. For a pair of dates the message stands at `from`, even where `to` is the half that
// is missing or unreadable. NaN stands for an entry that can't be read, unlike null, which is an
// empty field; 0 and false are answers.
it.each<[string, Partial<Values>, Field<Values>, object]>([
  ['a missing value', {}, contract({ required: true }), { contract: REQUIRED }],
  ['one with a text of its own', {}, contract({ required: 'APP.STATUS' }), { contract: 'APP.STATUS' }],
  ['a hidden field', {}, contract({ required: true, shown: () => false }), {}],
  ['a locked field', {}, contract({ required: true, locked: () => true }), {}],
  [
    'one that is checked all the same',
    {},
    contract({ required: true, locked: true, checkedWhenLocked: true }),
    { contract: REQUIRED },
  ],
  ['half a pair of dates', { from: first }, dates({ required: true }), { from: REQUIRED }],
  ['an open range', { from: first }, dates(), {}],
  ['a range that has to begin', { from: first }, dates({ required: 'from' }), {}],
  ['one that does not', { to: first }, dates({ required: 'from' }), { from: REQUIRED }],
  ['a range that ends before it begins', { from: second, to: first }, dates(), { from: 'SYSTEM.FROM_DATE_TO_DATE' }],
  ['one that may', { from: second, to: first }, dates({ anyOrder: true }), {}],
  ['no date', { to: new Date(NaN) }, dates({ anyOrder: true }), { from: INVALID }],
  ['blanks', { text: ' ' }, text({ required: true }), {}],
  ['blanks that do not count', { text: ' ' }, text({ required: true, noBlanks: true }), { text: REQUIRED }],
  ['an address', { text: 'ana.lima@mail.example.com' }, text({ kind: 'email' }), {}],
  ['one with a blank behind it', { text: 'ana@example.com ' }, text({ kind: 'email' }), { text: INVALID }],
  ['the number 0', { amount: 0 }, amount, {}],
  ['no number', { amount: NaN }, amount, { amount: INVALID }],
  ['no choice of several', {}, contract({ kind: 'multiple', of: 'several', required: true }), { several: REQUIRED }],
  ['the answer no', { agreed: false }, { kind: 'yesNo', of: 'agreed', id: 'y', label, required: true }, {}],
])('judges %s', (_, values, field, expected) => {
  const faults = findFaults({ start, fields: [field] }, { ...start, ...values });
  // Compares only where a fault stands and what it says, not its other properties such as
  // `atOnce`.
  expect(Object.fromEntries(faults.map(({ at, message }) => [at, message]))).toEqual(expected);
});

// There are two faults: the empty amount, and a rule at `text` that sends the focus to `contract`.
// So `contract` is first and `amount` last in field order. In a list of preferences `text` finds
// nothing, as its fault points elsewhere: the fourth row goes on to `amount`, and the fifth falls
// back to `contract`.
it.each<[FormDefinition<Values>['focus'], string | undefined]>([
  [undefined, 'contract'],
  ['last', 'amount'],
  ['none', undefined],
  [['text', 'amount', 'contract'], 'amount'],
  [['text'], 'contract'],
])('gives the focus %s to %s', (focus, expected) => {
  const definition: FormDefinition<Values> = {
    start,
    focus,
    fields: [contract({}), text(), amount],
    rules: [() => ({ at: 'text', message: label, focus: 'contract' })],
  };
  expect(focusOf(definition, start, findFaults(definition, start))).toBe(expected);
});

// The rule at `text` has `atOnce` and shows before any check, while the empty amount waits for
// one. The arrays are evaluated from left to right: in the first, `check` runs before the faults
// are read; in the last, the faults are read first, which proves that they went without another
// check.
it('shows a message after the first try or at once, until it is mended', () => {
  const form = new Form<Values>({
    start,
    fields: [amount, text()],
    rules: [({ text }) => text === 'no' && { at: 'text', message: label, atOnce: true }],
  });
  const shown = () => form.faults().map(({ at }) => at);
  form.enter('text', 'no');
  expect(shown()).toEqual(['text']);
  expect([form.check(), shown()]).toEqual([false, ['amount', 'text']]);
  form.enter('amount', 3);
  form.enter('text', 'yes');
  expect([shown(), form.check()]).toEqual([[], true]);
});

// The second field is required and empty, so it has a fault as soon as `agreed` reveals it. It was
// not among the visible fields that the first `check` noted in `refused`, so its message waits for
// the second.
it('shows no message at a field that came after the refused try, until the next one', () => {
  const form = new Form<Values>({
    start,
    fields: [amount, { ...amount, of: 'text', kind: 'text', shown: ({ agreed }) => !!agreed }],
  });
  const shown = () => form.faults().map(({ at }) => at);
  form.check();
  form.enter('agreed', true);
  expect(shown()).toEqual(['amount']);
  form.check();
  expect(shown()).toEqual(['amount', 'text']);
});

// `amount` counts the calls of `changed`. It stays null after `set`, and also after `enter` with
// an equal list, though that is another array: a select with several choices emits what it was
// just given. Only the list with "2" added counts as a change.
it("sets off what follows only for the user's own change", () => {
  const changed = ({ amount }: Values) => ({ amount: (amount ?? 0) + 1 });
  const form = new Form<Values>({ start, fields: [contract({ kind: 'multiple', of: 'several', changed })] });
  form.set({ several: ['1'] });
  form.enter('several', ['1']);
  expect(form.values().amount).toBeNull();
  form.enter('several', ['1', '2']);
  expect(form.values().amount).toBe(1);
});

it('chooses the only entry of a list, and none of several', () => {
  // The choice is there without any step, since `values` adds it when read. It needs a list of
  // exactly one row.
  const chosen = (...ids: number[]) =>
    new Form({ start, fields: [contract({ onlyEntry: 'free', options: options(...ids) })] }).values().contract;
  expect([chosen(7), chosen(7, 8), chosen()]).toEqual(['7', null, null]);
});

// `clear` resets the form, which lets the only option be chosen again, unless `clearsOnlyEntry`
// marks it as declined afterwards. An entry of null declines it too, for as long as the list is
// the same array. `fill` marks the record as stored, and then nothing is added.
it.each<[string, object, (form: Form<Values>) => void, string | null]>([
  ['stays after Clear', {}, (form) => form.clear(), '7'],
  ['goes with Clear where it should', { clearsOnlyEntry: true }, (form) => form.clear(), null],
  ['can be emptied', {}, (form) => form.enter('contract', null), null],
  ['is not put into a stored record', {}, (form) => form.fill(start), null],
])('the only entry %s', (_, more, act, expected) => {
  const form = new Form({ start, fields: [contract({ onlyEntry: 'free', options: options(7), ...more })] });
  act(form);
  expect(form.values().contract).toBe(expected);
});

// Both selects edit `contract`, and the hidden one comes first in the definition. Looking the
// field up in that order alone would call the wrong `changed` and give "hidden".
it('follows an entry with the field that is shown, where two hold one value by turns', () => {
  const choice = (shown: boolean, text: string) => contract({ shown, changed: () => ({ text }) });
  const form = new Form<Values>({ start, fields: [choice(false, 'hidden'), choice(true, 'shown')] });
  form.enter('contract', '1');
  expect(form.values().text).toBe('shown');
});

// An empty id means "no choice" unless a row really has that id, as with "All". The string "null"
// becomes null in either case.
it.each([
  ['', 'All', ''],
  ['', 'None', null],
  ['null', 'All', null],
  ['1', 'All', '1'],
])('holds for the choice "%s" of a list that offers "" as %s: %s', (given, offered, expected) => {
  const rows = [...(offered === 'All' ? [{ id: '' }] : []), { id: '1' }];
  const field = contract({ options: { ...options(), rows: signal(rows) } });
  expect(choiceOf(field as SelectField<Values>, given)).toBe(expected);
});

// Each round leaves the select open again, sees the form refused, and settles it in another way.
// Locking has to come last, because nothing unlocks the field again and a locked select has no
// open message. The field isn't required, so the open text is the only reason to refuse.
it('refuses a choice that was left open, until one is made or the text is given up', () => {
  const locked = signal(false);
  const form = new Form<Values>({ start, fields: [contract({ locked: () => locked() })] });
  const leave = (message: 'APP.STATUS' | null) => form.leaveOpen('contract', message);
  for (const settle of [
    () => leave(null),
    () => form.enter('contract', '1'),
    () => form.clear(),
    () => locked.set(true),
  ]) {
    leave('APP.STATUS');
    expect([form.message('contract'), form.check()]).toEqual(['APP.STATUS', false]);
    settle();
    expect([form.message('contract'), form.check()]).toEqual([undefined, true]);
  }
});

// All steps act on one form. `restart` blocks `check`, and the `reset` after it, which is what
// Cancel does, doesn't lift that. Typing "Lima" does, until the last `reset` forgets the entry.
it('stores nothing after a save until something is entered, also when that was cancelled', () => {
  const form = new Form<Values>({ start, fields: [text()] });
  const sends = (step: () => void) => (step(), form.check());
  expect([
    sends(() => form.reset()),
    sends(() => form.restart()),
    sends(() => form.reset()),
    sends(() => form.enter('text', 'Lima')),
    sends(() => form.reset()),
  ]).toEqual([true, false, false, true, false]);
});

// The stored date is at nine o'clock and the typed one at midnight. Both read "Mon Jan 01 2024" in
// the 15 characters that are compared.
it('takes a date for unchanged when its day was typed again', () => {
  const form = new Form<Values>({ start: { ...start, from: new Date(2024, 0, 1, 9) }, fields: [dates()] });
  form.enter('from', second);
  expect(form.unsent()).toBe(true);
  form.enter('from', first);
  expect(form.unsent()).toBe(false);
});

// Values from `set` and `choose` don't count as the user's, nor does the amount that `changed`
// proposes. A blank equals the empty text that is known. After `saved` the known text is "Lima",
// so emptying the field is now the change, and typing "Lima" again undoes it.
it('knows whether it holds an entry that is not stored', () => {
  const form = new Form<Values>({ start, fields: [text({ changed: () => ({ amount: 1 }) }), contract({})] });
  const after = (step: () => void) => {
    step();
    return form.unsent();
  };
  expect([
    after(() => form.set({ amount: 3 })),
    after(() => form.choose('contract', '7')),
    after(() => form.enter('text', 'Lima')),
    after(() => form.enter('text', ' ')),
    after(() => form.enter('text', 'Lima')),
    after(() => form.saved()),
    after(() => form.enter('text', '')),
    after(() => form.enter('text', 'Lima')),
  ]).toEqual([false, false, true, false, true, false, true, false]);
});

describe('what the form proposes', () => {
  // What each contract proposes for `text`. Any other contract, such as "other", finds nothing
  // here and so proposes nothing.
  const hours: Record<string, Partial<Values> | undefined> = { early: { text: '8' }, late: { text: '10' } };
  const reason = (more = {}) => contract({ changed: ({ contract }: Values) => hours[contract ?? ''], ...more });
  const enter = (value: string | null) => (form: Form<Values>) => form.enter('contract', value);
  const type = (value: string) => (form: Form<Values>) => form.enter('text', value);

  // The steps run in order on a form with a contract and a text, and the last column is the text
  // afterwards. A proposal fills only what the user or a stored record hasn't answered, and an
  // emptied text is open to proposals again. When "other" follows "early", the proposed "8" is
  // withdrawn, but a "9" typed over it stays.
  it.each<[string, ((form: Form<Values>) => void)[], string]>([
    ['fills what is empty', [enter('early')], '8'],
    ['follows its cause', [enter('early'), enter('late')], '10'],
    ['goes with its cause', [enter('early'), enter('other')], ''],
    ['never replaces an answer', [type('9'), enter('early'), enter('late')], '9'],
    ['leaves alone what was made of it', [enter('early'), type('9'), enter('other')], '9'],
    ['comes again after the field was emptied', [type('9'), type(''), enter('early')], '8'],
    ['stays away from what was stored', [(form) => form.fill({ ...start, text: '9' }), enter('early')], '9'],
    ['fills what was stored empty', [(form) => form.fill(start), enter('early')], '8'],
    ['of a late list too', [type('9'), (form) => form.choose('text', '8')], '9'],
    ['is forgotten with the record', [type('9'), (form) => form.reset(), enter('early')], '8'],
  ])('%s', (_, steps, expected) => {
    const form = new Form<Values>({ start, fields: [reason(), text()] });
    steps.forEach((step) => step(form));
    expect(form.values().text).toBe(expected);
  });

  describe('after another choice that is put back', () => {
    /** Two places, each with a town of its own that comes later, and a number beside the town. */
    const newForm = () => {
      // Records each call of `changed`, in place of loading a list.
      const loaded: string[] = [];
      const form = new Form<Values>({
        start,
        fields: [
          contract({
            // The comma expression logs the call and then returns the emptied town and number.
            changed: ({ contract }: Values) => (loaded.push(`towns of ${contract}`), { text: '', amount: null }),
          }),
          contract({
            of: 'text',
            kind: 'single',
            // `void` makes the result undefined, so a new town proposes nothing.
            changed: ({ text }: Values) => void loaded.push(`streets of ${text}`),
          }),
          amount,
          dates(),
          { kind: 'yesNo', of: 'agreed', id: 'y', label },
        ],
      });
      // The contract has to come first, because its `changed` empties the other two.
      form.enter('contract', 'Peru');
      form.enter('text', 'Lima');
      form.enter('amount', 5);
      return { form, loaded };
    };
    const shown = (form: Form<Values>) => [form.values().text, form.values().amount];
    const choose = (contract: string) => (form: Form<Values>) => form.enter('contract', contract);

    // The steps in the middle happen between the change to "Chile" and the return to "Peru".
    // "Arica" comes through `choose`, as from a list, so it isn't an answer of the user and "Lima"
    // returns. The row with the search enters an amount first: "Chile" has emptied this required
    // field, and only a `check` without faults calls `goOn`.
    it.each<[string, ((form: Form<Values>) => void)[], unknown[]]>([
      ['at once, the form is as before', [], ['Lima', 5]],
      [
        'at once, also where its own only town has come meanwhile',
        [(form) => form.choose('text', 'Arica')],
        ['Lima', 5],
      ],
      ['later, it brings nothing back', [choose('Cuba')], ['', null]],
      ['after another answer neither', [(form) => form.enter('agreed', true)], ['', null]],
      ['after a search or save neither', [(form) => (form.enter('amount', 1), form.check())], ['', null]],
      ['when the form has gone on with something else neither', [(form) => form.goOn()], ['', null]],
      ['in another record neither', [(form) => form.fill({ ...start, contract: 'Chile' })], ['', null]],
    ])('%s', (_, meanwhile, expected) => {
      const { form } = newForm();
      [choose('Chile'), ...meanwhile, choose('Peru')].forEach((step) => step(form));
      expect(shown(form)).toEqual(expected);
    });

    it('the lists that belong to it are loaded again, and fill nothing that was left empty', () => {
      const { form, loaded } = newForm();
      // The user empties the amount himself, so this gap belongs to what is brought back with
      // "Peru".
      form.enter('amount', null);
      choose('Chile')(form);
      form.propose({ amount: 7 });
      expect(form.values().amount).toBe(7);
      // Empties the same array that the `changed` functions write to, so that only the calls
      // caused by the return are compared.
      loaded.length = 0;
      choose('Peru')(form);
      form.propose({ amount: 3 });
      expect([loaded, shown(form)]).toEqual([
        ['towns of Peru', 'streets of Lima'],
        ['Lima', null],
      ]);
      // The gap was left under "Peru" only. With "Chile" the amount is open to proposals again,
      // and 7 is taken.
      choose('Chile')(form);
      form.propose({ amount: 7 });
      expect(form.values().amount).toBe(7);
    });

    // The "7" was never entered, only added by `values`. The form must still recognise it as the
    // earlier choice when the user picks it himself.
    it('the form is as before also where the choice had chosen itself', () => {
      const form = new Form<Values>({
        start,
        fields: [contract({ onlyEntry: 'free', options: options(7), changed: () => ({ text: '' }) }), text()],
      });
      form.enter('text', 'Lima');
      form.enter('contract', null);
      expect(form.values().text).toBe('');
      form.enter('contract', '7');
      expect(form.values().text).toBe('Lima');
    });

    // `agreed` isn't among the values that the contract's `changed` empties, so putting "Peru"
    // back has no claim on it.
    it('what has come for another field meanwhile stays', () => {
      const { form } = newForm();
      choose('Chile')(form);
      form.choose('agreed', true);
      choose('Peru')(form);
      expect(form.values()).toMatchObject({ text: 'Lima', agreed: true });
    });

    // While a date is being typed it is unreadable for a time, here as NaN. If each of these
    // states were a choice of its own, the return from `second` to `first` would come too late to
    // bring "Lima" back.
    it('a day is one choice, however many keys it takes', () => {
      const changed = () => ({ text: '' });
      const form = new Form<Values>({ start: { ...start, from: first }, fields: [dates({ changed }), text()] });
      form.enter('text', 'Lima');
      for (const day of [new Date(NaN), second, new Date(NaN), first]) form.enter('from', day);
      expect(form.values().text).toBe('Lima');
    });
  });

  // The amount goes from null to 8 to 10. Withdrawing the second proposal must lead back to null,
  // not to the 8 of the first.
  it('leaves nothing behind when it has changed twice and goes', () => {
    const amounts: Record<string, Partial<Values>> = { early: { amount: 8 }, late: { amount: 10 } };
    const form = new Form<Values>({
      start,
      fields: [contract({ changed: ({ contract }: Values) => amounts[contract!] }), amount],
    });
    ['early', 'late', 'other'].forEach((reason) => form.enter('contract', reason));
    expect(form.values().amount).toBeNull();
  });

  // The first proposal fails because "1" is the user's own choice and still in the list. Once the
  // list has only 2, that choice no longer counts as an answer and "2" is taken. This holds for
  // native selects; the other kinds may hold choices from a search.
  it('replaces a choice that its list no longer offers', () => {
    const rows = signal([{ id: 1 }, { id: 2 }]);
    const form = new Form<Values>({ start, fields: [contract({ options: { ...options(), rows } })] });
    form.enter('contract', '1');
    form.propose({ contract: '2' });
    expect(form.values().contract).toBe('1');
    rows.set([{ id: 2 }]);
    form.propose({ contract: '2' });
    expect(form.values().contract).toBe('2');
  });
});
