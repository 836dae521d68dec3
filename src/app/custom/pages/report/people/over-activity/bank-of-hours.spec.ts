/*
 * Checks how hours are validated, written and sorted, and how the bank of hours keeps its figures
 * right while corrections are saved. The later tests open a person, answer the periods, choose one
 * to edit and save it. A save first reads the periods again and only then sends the correction, so
 * each has to be answered in that order.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { fakeBackend } from '@core/backend/testing-backend';
import { sortRows } from '@shared/table/sort';
import { goesWrong, isBalance, isOvertime } from './balance-hours';
import { Balance, correctionBody, getDownload, PeriodBalance } from './balance-reads';
import { BankOfHours, periodTable } from './bank-of-hours';

const backend = fakeBackend();
const [DETAILS, SAVE] = ['BankOfHoursDetailsReportService', 'BankOfHoursEditValuesServices'];
const ana = { empId: 101, name: 'Ana' } as Balance;

it('names all chosen people in one text', () =>
  expect(textOf(getDownload({ period: '7', collaborators: ['101', '205'] }))).toBe(
    "BankOfHoursDownloadService?$filter=Filter_Period eq 7 and Filter_Employee eq '101,205' and Filter_OrderBy eq 'colaborador asc' and File_Type eq 'XLS'",
  ));

// "1:30" already has the form of a balance, so it passes. "5:60" fails by its minutes, and
// "123456" because no colon follows within three digits.
it.each([
  ['12:30', false],
  ['-12:30', false],
  ['123:45', false],
  ['1:30', false],
  ['5:60', true],
  ['123456', true],
])('the balance %s is wrong at once: %s', (balance, wrong) => expect(goesWrong(balance)).toBe(wrong));

// A balance may carry a sign and overtime may not. Three digits of hours can't begin with 0, which
// rules out "012:30", though "00:00" is allowed.
it.each<readonly [string, boolean, boolean]>([
  ['00:00', true, true],
  ['999:59', true, true],
  ['-12:30', true, false],
  ['+123:45', true, false],
  ['8:45', true, true],
  ['-8:45', true, false],
  ...['012:30', '1000:00', '12:60', ''].map((text) => [text, false, false] as const),
])('%s can be saved as balance: %s, as overtime: %s', (text, ...allowed) =>
  expect([isBalance(text), isOvertime(text)]).toEqual(allowed),
);

it('sends the hours with two digits, as the backend writes them', () =>
  expect(correctionBody({} as PeriodBalance, { previousBalance: '-8:45', overTime: '8:45' })).toMatchObject({
    Param_PreviousBalance: '-08:45',
    Param_OverTime: '08:45',
  }));

// As minutes the rows are 5940, -30, 6000, 0 and -750. Sorted as text, "99:00" would come before
// "100:00". The test takes the column by its position, so `previousBalance` has to stay second in
// the table.
it('sorts hours by their minutes', () => {
  const rows = ['99:00', '-00:30', '100:00', '00:00', '-12:30'].map(
    (previousBalance) => ({ previousBalance }) as PeriodBalance,
  );
  expect(sortRows(rows, periodTable.columns[1], 'desc').map((row) => row.previousBalance)).toEqual([
    '100:00',
    '99:00',
    '00:00',
    '-00:30',
    '-12:30',
  ]);
});

// Opening a person requests the periods. A search has to cancel that request, or its answer could
// arrive after the list has moved on.
it('drops the periods that are on their way when a search begins', () => {
  const bank = backend.create(() => new BankOfHours());
  bank.list.form.enter('period', '7');
  bank.list.open(ana);
  expect(backend.waiting()).toContain(DETAILS);
  bank.list.panel.search();
  expect(backend.waiting()).not.toContain(DETAILS);
});

it('saves once, keeps the form for a refusal, and shows no balance that a correction has changed', async () => {
  const bank = backend.create(() => new BankOfHours());
  const periods = (currentBalance: string) =>
    backend.answer(DETAILS, {
      value: [{ detailList: [{ empId: 101, periodId: 7, currentBalance }], hasAccess: true }],
    });
  // The balance in the list's row, which has to agree with the periods read last.
  const summary = () => bank.list.found()!.rows[0].currentBalanceHours;
  bank.list.searchFor({ period: '7', collaborators: [] });
  await backend.answer('BankOfHoursReportService', { value: [{ ...ana, currentBalanceHours: '01:00' }] });
  bank.list.open(ana);
  await periods('01:00');
  bank.edited.set(bank.account()!.periods[0]);
  const correction = { previousBalance: '-12:30', overTime: '05:00' };
  bank.save(correction);
  // The second call comes while the first is still under way and must be ignored; otherwise
  // another correction would be waiting after the refusal.
  bank.save(correction);
  await periods('01:00');
  // A refusal arrives as an ordinary answer with `errors` in it. The message is shown and the
  // edited period stays open, so the user can try again.
  await backend.answer(SAVE, { errors: [{ message: 'Closed' }] });
  expect(backend.waiting()).not.toContain(SAVE);
  expect([bank.screen.errors()?.length, bank.edited()?.currentBalance]).toEqual([1, '01:00']);

  bank.save(correction);
  await periods('01:00');
  await backend.answer(SAVE, { value: null });
  // The correction is stored, but reading the new periods fails. The form closes, and the old
  // "01:00" gives way to an empty text, since it may no longer be true. Opening the person again
  // fills in "-07:30" and removes the error.
  await backend.fail(DETAILS, 500);
  expect([bank.edited(), bank.account(), summary(), bank.screen.httpErrors().length]).toEqual([null, null, '', 1]);
  bank.list.open(ana);
  await periods('-07:30');
  expect([summary(), bank.screen.httpErrors()]).toEqual(['-07:30', []]);

  // The correction is stored but its response gets lost, and the user closes the form.
  bank.edited.set(bank.account()!.periods[0]);
  bank.save(correction);
  await periods('-07:30');
  await backend.fail(SAVE);
  // After a lost answer nobody knows whether the correction was stored, so closing the form reads
  // the periods again, and both places show "02:00".
  bank.closeForm();
  await periods('02:00');
  expect([bank.account()!.periods[0].currentBalance, summary()]).toEqual(['02:00', '02:00']);
});

it('a month begins with the balance that a colleague has corrected since, when only its overtime is changed', async () => {
  const bank = backend.create(() => new BankOfHours());
  const read = (previousBalance: string) =>
    backend.answer(DETAILS, {
      value: [{ detailList: [{ empId: 101, periodId: 7, previousBalance, overTime: '10:00' }], hasAccess: true }],
    });
  bank.list.open(ana);
  await read('123:45');
  bank.edited.set(bank.account()!.periods[0]);
  // The previous balance is sent as it was loaded, so it counts as unchanged and takes the newly
  // read "50:00". Only the overtime is the user's own change.
  bank.save({ previousBalance: '123:45', overTime: '12:00' });
  // Answers the new reading only if there is one, so that the body sent below decides the test.
  if (backend.waiting().includes(DETAILS)) await read('50:00');
  expect((await backend.answer(SAVE, { value: null })).body).toContain(
    '"Param_PreviousBalance":"50:00","Param_OverTime":"12:00"',
  );
});

it('hours that are put back after a lost answer are stored like that, however they were written', async () => {
  const bank = backend.create(() => new BankOfHours());
  const read = (overTime: string) =>
    backend.answer(DETAILS, {
      value: [{ detailList: [{ empId: 101, periodId: 7, previousBalance: '00:00', overTime }], hasAccess: true }],
    });
  bank.list.open(ana);
  await read('10:00');
  bank.edited.set(bank.account()!.periods[0]);
  bank.save({ previousBalance: '00:00', overTime: '8:45' });
  await read('10:00');
  await backend.fail(SAVE);
  // "10:00" equals the overtime that was loaded at first, but the lost save has stored "08:45"
  // since. Compared with the first reading alone it would seem unchanged, and "08:45" would be
  // sent back instead of the user's "10:00".
  bank.save({ previousBalance: '00:00', overTime: '10:00' });
  await read('08:45');
  expect((await backend.answer(SAVE, { value: null })).body).toContain('"Param_OverTime":"10:00"');
});
