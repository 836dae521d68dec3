import { expect, it } from 'vitest';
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
  expect(backend.waiting()).toEqual([]);
  form.enter('date', january(3));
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

it('sends nothing if another system has opened it, because nobody knows for whom', async () => {
  const { form, save } = await open(expense, lists);
  local.remove('user_id');
  form.enter('type', 2);
  form.enter('value', 5);
  expect(await save()).toEqual([]);
  expect(form.faults()).toMatchObject([{ at: 'date', message: 'REQUEST.UNKNOWN_USER' }]);
});

it('a draft takes its value from the unit value too', async () => {
  const draft = { DocStatus: 'DR', DateDoc: '2024-01-03T00:00:00Z', ZVX_ExpenseType_ID: 1, Qty: 2, Amt: 1 };
  const { save } = await open(expense, { ...lists, ReimbursableExpenses: [draft] }, 'change');
  expect(await save()).toMatchObject([{ call: 'PUT ReimbursableExpenses(5)', body: { Amt: 20.67, DocStatus: 'DR' } }]);
});
