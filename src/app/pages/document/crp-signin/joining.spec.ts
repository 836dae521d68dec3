/*
 * Tests the phone format and the course of a membership against a fake backend. `opened` brings a
 * `Joining` to the point where status list and membership have been answered; the tests then send
 * and answer or fail the waiting requests one by one, in the order in which `Joining` makes them.
 */
import { expect, it } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { formatPhone } from './format-phone';
import { Joining } from './joining';

const backend = fakeBackend();

// Nine digits fit neither pattern and stay unchanged. From "005511987654321" only the leading "00"
// is removed, and the remaining 13 digits are too many for the pattern with an area code.
it.each([
  [null, ''],
  ['33334444', '3333-4444'],
  ['933334444', '933334444'],
  ['+551133334444', '(11) 3333-4444'],
  ['+5511987654321', '(11) 98765-4321'],
  ['0011987654321', '(11) 98765-4321'],
  ['005511987654321', '5511987654321'],
  ['+55 11 5550-0101', '+55 11 5550-0101'],
])('the telephone %s', (stored, shown) => expect(formatPhone(stored)).toBe(shown));

/**
 * The status list must be answered first, because the membership is only requested once that has
 * ended, here with an error. Null stands for a customer without a membership.
 */
async function opened(DocStatus: string | null) {
  const joining = backend.create(() => new Joining());
  await backend.answer('CReferenceLists', { errors: [{ message: 'No statuses' }] });
  const value = DocStatus ? [{ UserID: 1, BusinessPartnerID: 2, DocTypeTargetID: 3, DocStatus }] : [];
  await backend.answer('CustomerReferences', { value });
  return joining;
}

// The refused status list adds no alert; the single one in the last case is the warning about the
// missing membership.
it.each([
  ['DR', true, 0],
  ['IP', false, 0],
  ['CO', false, 0],
  [null, false, 1],
])('a membership in %s, read though the status list was refused', async (status, editable, warnings) => {
  const joining = await opened(status);
  expect([joining.editable(), joining.screen.alerts().length, joining.busy()]).toEqual([editable, warnings, false]);
});

it('sends once, can send again after a refusal, and stays locked when the reload fails', async () => {
  const joining = await opened('DR');
  joining.send();
  // Nothing is requested as long as the rules aren't agreed to.
  expect(backend.waiting()).toEqual([]);
  joining.form.enter('agreed', true);
  joining.send();
  joining.send();
  // The second call came while the first was busy, so just one status check is waiting.
  expect(backend.waiting()).toEqual(['CustomerReferences']);
  await backend.answer('CustomerReferences', { value: [{ DocStatus: 'DR' }] });
  await backend.answer('ZV_CRP', { errors: [{ message: 'Later' }] });

  joining.send();
  await backend.answer('CustomerReferences', { value: [{ DocStatus: 'DR' }] });
  const { body } = await backend.answer('ZV_CRP', { value: {} });
  const now = expect.stringMatching(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d[+-]\d\d:\d\d$/);
  expect(typeof body === 'string' ? JSON.parse(body) : body).toEqual({
    AD_User_ID: 1,
    C_BPartner_ID: 2,
    C_DocTypeTarget_ID: 3,
    DateAcct: now,
    DateDoc: now,
    DocStatus: 'IP',
    ZV_IsAgree: true,
  });
  await backend.fail('CustomerReferences');
  expect([joining.editable(), joining.busy()]).toEqual([false, false]);
});

it('sends no second membership after an answer that got lost', async () => {
  const joining = await opened('DR');
  joining.form.enter('agreed', true);
  joining.send();
  await backend.answer('CustomerReferences', { value: [{ DocStatus: 'DR' }] });
  await backend.fail('ZV_CRP');
  joining.send();
  const stored = { value: [{ DocStatus: 'IP' }] };
  await backend.answer('CustomerReferences', stored);
  // The waiting request is the reload after the check found "IP"; a second write would appear as
  // "ZV_CRP".
  expect(backend.waiting()).toEqual(['CustomerReferences']);
  await backend.answer('CustomerReferences', stored);
  expect([joining.membership()?.DocStatus, joining.editable()]).toEqual(['IP', false]);
});
