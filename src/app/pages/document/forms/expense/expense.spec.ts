/*
 * Opens the expense definition with the answers in `lists`, enters values as a user would, and
 * checks the faults or the request bodies that result. Type 1 is counted in units, at 10.333 each
 * unless a test answers otherwise; type 2 has a typed value. Several tests leave a request
 * unanswered while they save, so the order of entering, preparing and answering matters in them.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { Toasts } from '@core/screen/toasts.service';
import { UnsentForms } from '@core/screen/unsent';
import { local } from '@core/storage/storage';
import { documentTester, january, request } from '../testing';
import { expense } from './expense';

const { open, backend } = documentTester();

const lists = {
  AccessValidation: [{ HasAccess: true }],
  AD_User: [{ Name: 'Ada  Lima' }],
  ExpenseTypes: [
    { ZVX_ExpenseType_ID: 1, Name: 'Toll', ZVX_EntryType: 'Q' },
    { ZVX_ExpenseType_ID: 2, Name: 'Taxi', ZVX_EntryType: 'V', ZVX_IsAttachmentRequired: true },
  ],
  ExpenseTypeValue: [{ Amt: 10.333 }],
};

// No unit value is loaded here, so an expense in units amounts to 0: the 99 in the fourth case is
// ignored and the value is refused. The expected focus is the last faulty field in the order type,
// date, value, quantity, which is why a missing date and value lead to the value.
it.each<[object, string[], string?]>([
  [{ type: 2, value: 0.01 }, []],
  [{ type: 2, value: -5 }, ['value: VALUES_ERROR'], 'value'],
  [{ type: 2, value: null, date: null }, ['date: FIELD_REQUIRED', 'value: FIELD_REQUIRED'], 'value'],
  [{ type: 1, quantity: 2, value: 99 }, ['value: VALUES_ERROR'], 'value'],
  [{ type: 1, quantity: -2 }, ['value: VALUES_ERROR', 'quantity: FIELD_REQUIRED'], 'quantity'],
])('judges %o, with no unit value', async (entries, faults, focus) =>
  expect((await open(expense, lists)).judge(entries)).toEqual({ faults, focus }),
);

it('waits for the unit value of the day, and stores expense, files and request in one call', async () => {
  const { document, form, answerAll } = await open(expense, lists);
  form.enter('type', 1);
  await answerAll();
  form.enter('quantity', 2);
  // The quantity is a factor of the amount but no part of the lookup, so entering it must request
  // nothing. The date is part of it.
  expect(backend.waiting()).toEqual([]);
  form.enter('date', january(3));
  // Prepared while the unit value of the new date is still awaited. The late answer has to count:
  // 2 × 4.333 = 8.666, stored as 8.67. With the 10.333 of the day before the change it would be
  // 20.67.
  const saved = document.prepare(true, { ...request, attachments: [{ File_Name: 'a.png', File_Content: 'QQ==' }] });
  const { url } = await backend.answer('ExpenseTypeValue', { value: [{ Amt: 4.333 }] });
  expect(url).toContain('?$select=Amt&$filter=id eq 1 and date eq 2024-01-03T00:00:00Z');
  const event = await saved;
  if (event.type === 'no-request') event.call.subscribe();
  expect((await answerAll())[0].body).toEqual({
    Reimbursable: {
      AD_User_ID: 7,
      Amt: 8.67,
      Comments: 'Why',
      DateDoc: '2024-01-03T00:00:00Z',
      Description: expect.stringMatching(/: Ada Lima - Toll$/),
      DocAction: 'N',
      DocStatus: 'IP',
      Qty: 2,
      ZVX_ExpenseType_ID: 1,
    },
    Attachments: [{ AD_Table_ID: 70, Attachment_Data: 'QQ==', Attachment_Name: 'a.png' }],
    Request: {
      AD_Role_ID: 1000067,
      AD_Table_ID: 70,
      Priority: '5',
      R_Group_ID: 1,
      R_RequestType_ID: 2,
      Summary: 'Why',
    },
  });
});

// Entering type 1 starts a lookup that is never answered, so the save hangs until `leave` ends it.
// That first end is silent; the toast comes with the next attempt to save.
it('a save ends with its form while it waits for a list, and whoever had left a faulty form before is told', async () => {
  const { document, form, leave } = await open(expense, lists);
  const [unsent, toasts] = [TestBed.inject(UnsentForms), TestBed.inject(Toasts)];
  form.enter('type', 1);
  const saved = document.prepare(true, request);
  expect(unsent.holding()).toBe(true);
  leave();
  expect(await saved).toEqual({ success: false, type: 'validation' });
  expect([unsent.holding(), toasts.shown()]).toEqual([false, []]);
  await document.prepare(true, request);
  expect(toasts.shown()).toMatchObject([{ kind: 'error', text: 'REQUEST.LEFT_UNCHECKED' }]);
});

// Type and value are valid, so the fault can come from the missing user id alone.
it('sends nothing if another system has opened it, because nobody knows for whom', async () => {
  const { form, save } = await open(expense, lists);
  local.remove('user_id');
  form.enter('type', 2);
  form.enter('value', 5);
  expect(await save()).toEqual([]);
  expect(form.faults()).toMatchObject([{ at: 'date', message: 'REQUEST.UNKNOWN_USER' }]);
});

// The stored amount of 1 must not survive: 2 × 10.333 = 20.666 gives 20.67.
it('a draft takes its value from the unit value too', async () => {
  const draft = { DocStatus: 'DR', DateDoc: '2024-01-03T00:00:00Z', ZVX_ExpenseType_ID: 1, Qty: 2, Amt: 1 };
  const { save } = await open(expense, { ...lists, ReimbursableExpenses: [draft] }, 'change');
  expect(await save()).toMatchObject([{ call: 'PUT ReimbursableExpenses(5)', body: { Amt: 20.67, DocStatus: 'DR' } }]);
});

it.each<[what: string, his: Partial<{ quantity: number; date: Date }>, now: object, body: object]>([
  ['keeps what was changed in another tab', {}, { Qty: 9 }, { Qty: 9, Amt: 93 }],
  [
    'puts his own change on top',
    { date: january(4) },
    { Qty: 9 },
    { Qty: 9, Amt: 93, DateDoc: '2024-01-04T00:00:00Z' },
  ],
  ['prefers his own quantity', { quantity: 4 }, { Qty: 9 }, { Qty: 4, Amt: 41.33 }],
  ['leaves its status alone', { quantity: 4 }, { DocStatus: 'IP' }, { Qty: 4, DocStatus: 'IP' }],
  ['takes over another type', {}, { ZVX_ExpenseType_ID: 2, Amt: 5 }, { Amt: 5 }],
])('a post with a draft %s', async (_, his, now, body) => {
  // The draft as the form first shows it; 3 × 10.333 = 30.999 explains the 31.
  const draft = { DocStatus: 'DR', DateDoc: '2024-01-03T00:00:00Z', ZVX_ExpenseType_ID: 1, Qty: 3, Amt: 31 };
  const answers = { ...lists, ReimbursableExpenses: [draft] };
  const { form, answerAll, save } = await open(expense, answers, 'change');
  Object.entries(his).forEach(([name, value]) => form.enter(name as 'quantity', value as number));
  await answerAll();
  // Replaced after opening, so that the read during the save finds a different record from the one
  // shown. His own entries win over it, and the amount follows the merged quantity: 9 gives
  // 92.997, stored as 93, and 4 gives 41.33. With type 2 the stored 5 is taken as it is.
  answers.ReimbursableExpenses = [{ ...draft, ...now }];
  expect(await save()).toMatchObject([{ call: 'PUT ReimbursableExpenses(5)', body }]);
});

it.each<[what: string, read: () => Promise<unknown>, message: string]>([
  ['is gone', () => backend.answer('ReimbursableExpenses', { value: [] }), 'RECORD_MISSING'],
  ["can't be read again", () => backend.fail('ReimbursableExpenses'), 'NOT_READ'],
])('saves nothing of a draft that %s', async (_, read, message) => {
  const draft = { DocStatus: 'DR', DateDoc: '2024-01-03T00:00:00Z', ZVX_ExpenseType_ID: 1, Qty: 3, Amt: 31 };
  const { document } = await open(expense, { ...lists, ReimbursableExpenses: [draft] }, 'change');
  const saved = document.update(5, 'DR', request);
  // Lets the pending promise callbacks run, so that the second read of the draft has been
  // requested before the test answers it.
  await new Promise((resolve) => setTimeout(resolve));
  await read();
  expect(await saved).toMatchObject({ success: false, res: { errors: [{ message: `CRUD.MESSAGES.${message}` }] } });
  expect(backend.waiting()).toEqual([]);
});

// The amount of 31 was calculated for type 1. After the change the typed value must begin at 0
// instead.
it('a draft counted in units leaves no calculated value to a type for which it is typed', async () => {
  const draft = { DocStatus: 'DR', DateDoc: '2024-01-09T00:00:00Z', ZVX_ExpenseType_ID: 1, Qty: 3, Amt: 31 };
  const { form } = await open(expense, { ...lists, ReimbursableExpenses: [draft] }, 'change');
  form.enter('type', 2);
  expect(form.values()).toMatchObject({ type: 2, value: 0 });
});
