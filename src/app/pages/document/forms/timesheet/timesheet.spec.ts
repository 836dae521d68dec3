/*
 * Tests the timesheet adjustment on two levels. The calculations of hours and days are called
 * directly with plain values; everything else opens the form with prepared backend answers, enters
 * values, and looks at the faults, the hours or the calls that saving makes.
 */
import { expect, it, vi } from 'vitest';
import { session } from '@core/storage/storage';
import { documentTester, january } from '../testing';
import { timesheet } from './timesheet';
import { isBeyondLimit, totalOf } from './timesheet-rules';

const { open } = documentTester();

/**
 * Two people are needed: if the list had a single collaborator, the limit for old days would apply
 * to whoever is chosen.
 */
const [ada, bo] = [
  { UserId: 7, Description: 'Ada' },
  { UserId: 8, Description: 'Bo' },
];
const reason = { ZVX_TimesheetReason_ID: 3, Name: 'Visit', ZVX_RequireJustification: false, ZVX_SuggestSchedule: true };
/**
 * Answers by entity. There are no rows for `HolidayService`, so the usual limit of 3 days applies.
 */
const lists = {
  UsersFromManagerService: [ada, bo],
  AD_User: [{ Supervisor_ID_Ex: { AD_User_ID: 9, IsActive: true } }],
  ValidateHolidayService: [{ Date: '2024-01-01T00:00:00Z' }],
};
/**
 * Has no exit and is still without fault, because the hours are required only while both are
 * empty.
 */
const sound = { date: january(9), reason, entry: '08:00' };

// 08:00 to 13:00 is exactly 300 minutes, so no break is deducted. One minute more makes 301, less
// 60 is 241, hence 04:01. A negative span is shown as 00:00.
it.each([
  ['08:00', '17:00', '08:00'],
  ['08:00', '13:00', '05:00'],
  ['08:00', '13:01', '04:01'],
  ['17:00', '08:00', '00:00'],
  ['08:00', '', ''],
])('from %s to %s the total is "%s"', (entry, exit, total) => expect(totalOf({ entry, exit })).toBe(total));

// The limit is 3. From the 10th, the 5th is five days and some hours away, which counts as 6; the
// weekend takes off 2, and 4 is too many. A holiday on the 9th leaves 3, which is still allowed.
// Days ahead are limited as well.
it.each<[today: number, day: number, holidays: string[], beyond: boolean]>([
  [10, 8, [], false],
  [10, 5, [], true],
  [10, 5, ['2024-01-09T00:00:00Z'], false],
  [8, 4, [], false],
  [8, 3, [], true],
  [10, 13, [], false],
  [10, 14, [], true],
])('on the %ith the %ith with holidays %o is beyond the limit: %s', (today, day, holidays, beyond) => {
  // `isBeyondLimit` reads the clock itself, so the time has to be set before the call.
  vi.setSystemTime(january(today, 9));
  expect(isBeyondLimit(january(day), 3, holidays)).toBe(beyond);
});

// A fault is written as the field and the end of its message key. 08:00 to 19:00 is 660 minutes,
// less the break 600, the longest day allowed. At 19:01 the fault has no words, as the backend's
// text explains it. Bo may have an old day, but not a holiday.
it.each<[string, object, string[]]>([
  ['one hour', {}, []],
  ['no hour', { entry: '' }, ['entry: FIELD_REQUIRED', 'exit: FIELD_REQUIRED']],
  ['ten hours of work', { exit: '19:00' }, []],
  ['a minute more', { exit: '19:01' }, ['total: ']],
  ['an exit before the entry', { exit: '07:00' }, ['total: HOURS']],
  ['an old day of another collaborator', { collaborator: bo, date: january(2) }, []],
  ['a holiday', { collaborator: bo, date: january(1) }, ['date: HOLIDAY']],
  ['an old Sunday, which says so until Save', { date: january(-7) }, ['date: VALIDATION_LABEL', 'date: SUNDAY']],
  [
    'a reason that wants words',
    { reason: { ...reason, ZVX_RequireJustification: true } },
    ['justification: FIELD_REQUIRED'],
  ],
])('judges %s', async (_, entries, faults) =>
  expect((await open(timesheet, lists)).judge({ ...sound, ...entries }).faults).toEqual(faults),
);

it('goes to the approver of the collaborator chosen last, and keeps the reason', async () => {
  const answers = { ...lists, ZVX_TimesheetAdjustment_Insert: { ZVX_TimesheetAdjustment_ID: 5 } };
  const { form, save } = await open(timesheet, answers);
  form.enter('reason', reason);
  form.enter('date', january(9));
  form.enter('collaborator', bo);
  // Replaced after Bo was entered, yet in time: the request for his approver is among the calls of
  // `save`, so 11 must be sent and not the earlier 9.
  answers.AD_User = [{ Supervisor_ID_Ex: { AD_User_ID: 11, IsActive: true } }];
  const [approver, insert, ...more] = await save();
  expect(approver.call).toBe(
    'GET AD_User?$filter=AD_User_ID eq 8&$select=Name,Description&$expand=Supervisor_ID_Ex($select=AD_User_ID,Name,Description,IsActive)',
  );
  // The hours were never entered; they come from the reason. The description ends with Ada
  // although the adjustment is for Bo.
  expect(insert.body).toEqual({
    AD_User_ID: 8,
    DateDoc: expect.stringMatching(/^2024-01-09T23:59:59/),
    Description: expect.stringMatching(/: Ada$/),
    DocAction: 'N',
    DocStatus: 'IP',
    ZVX_EntryHour: '2024-01-09T08:00:00-03:00',
    ZVX_ExitHour: '2024-01-09T17:00:00-03:00',
    ZVX_Justification: null,
    ZVX_Manager_ID: 11,
    ZVX_TimesheetReason_ID: 3,
  });
  expect(more).toEqual([]);
});

it('a reason proposes hours only where none were entered, and takes them along when it is corrected', async () => {
  const { form } = await open(timesheet, lists);
  const other = { ...reason, ZVX_TimesheetReason_ID: 4, ZVX_SuggestSchedule: false };
  // Runs one step and returns the hours it leaves. The steps share one form, so their order
  // matters.
  const after = (step: () => void) => (step(), [form.values().entry, form.values().exit]);
  expect([
    after(() => form.enter('reason', reason)),
    after(() => form.enter('reason', other)),
    after(() => (form.enter('entry', '09:10'), form.enter('exit', '18:20'))),
    after(() => form.enter('reason', reason)),
  ]).toEqual([
    ['08:00', '17:00'],
    ['', ''],
    ['09:10', '18:20'],
    ['09:10', '18:20'],
  ]);
});

// 18:00 differs from the usual 17:00, so `hoursFor` hands back both hours, the untouched 08:00
// included.
it('a suggested hour stays with another reason when the other one was corrected', async () => {
  const { form } = await open(timesheet, lists);
  form.enter('reason', reason);
  form.enter('exit', '18:00');
  form.enter('reason', { ...reason, ZVX_TimesheetReason_ID: 4, ZVX_SuggestSchedule: false });
  expect(form.values()).toMatchObject({ entry: '08:00', exit: '18:00' });
});

// Nothing is judged or saved first: the rule is marked `atOnce`.
it('tells at once of a supervisor who has left', async () => {
  const { form } = await open(timesheet, { ...lists, AD_User: [{ Supervisor_ID_Ex: { IsActive: false } }] });
  expect(form.message('approver')).toMatch(/INACTIVE_MANAGER$/);
});

it('changes the hours of an old adjustment on its own day, and checks nothing else', async () => {
  // Must be set before the form opens, because `fill` takes the number from the session to ask for
  // the history.
  session.set('DocumentNo', '5012');
  // This day is a Sunday and long past. Either would be refused in a new adjustment.
  const stored = { DateDoc: '2023-06-04T23:59:59Z', ZVX_EntryHour: '2023-06-04T08:00:00Z', DocStatus: 'IP' };
  const { form, asked, save } = await open(timesheet, { ZVX_TimesheetAdjustment_Read: [stored] }, 'change');
  expect(asked).toContain("GET RequestHistoryService?$filter=DocumentNo eq '5012'");
  form.enter('exit', '07:00');
  // 07:00 is before the stored entry at 08:00, so the time worked is negative and no call is made.
  expect(await save()).toEqual([]);
  form.enter('exit', '12:00');
  expect(await save()).toEqual([
    {
      call: 'PUT ZVX_TimesheetAdjustment_Update(5)',
      body: { Comments: '', ZVX_EntryHour: '2023-06-04T08:00:00-03:00', ZVX_ExitHour: '2023-06-04T12:00:00-03:00' },
    },
  ]);
});
