// @vitest-environment node
import { afterAll, beforeAll, expect, it } from 'vitest';
import { roles } from '../../../area';
import { type StandIn, startStandIn } from '../../../server';
import { clientOf } from '../../../testing';
import { requestTypes, tableId } from '../catalogue';
import { samplesOf } from '../samples';

/**
 * One server runs for all tests here, so what a test stores is still there for the following ones.
 */
let standIn: StandIn;
// Vitest takes a function returned from this hook as its cleanup, so void drops the assigned
// value.
beforeAll(async () => void (standIn = await startStandIn()));
afterAll(() => standIn.close());
/**
 * The client gets a function because the server doesn't exist yet when this line runs.
 */
const { actAs } = clientOf(() => standIn);

/**
 * Runs while the table of cases below is built, so a type without a sample in that state fails
 * before any test starts.
 */
const sampleOf = (table: string, state: string) => samplesOf(table).find((sample) => sample.state === state)!.id;
/**
 * Type 2 is worth 48.5 a unit, so a quantity of 2 gives exactly 97. It needs no receipt.
 */
const expense = {
  AD_User_ID: 1000202,
  ZVX_ExpenseType_ID: 2,
  DateDoc: '2024-01-10T00:00:00Z',
  Qty: 2,
  Amt: 97,
  DocStatus: 'IP',
};
/**
 * Fields in more replace those of the sound expense. With type 4 any positive amount fits, so that
 * case gets as far as the missing receipt.
 */
const claim = (more: object) => ({
  Reimbursable: { ...expense, ...more },
  Request: {
    AD_Role_ID: 1000067,
    AD_Table_ID: tableId('ZVX_ReimbursableExpense'),
    Priority: '5',
    R_Group_ID: 104,
    R_RequestType_ID: 16,
    Summary: 'Lunch',
  },
});

// An undefined code means that no error is expected. The vacation starts at midnight on Friday
// 2024-02-02 with the offset +09:00, which is still Thursday, 15:00, in UTC; the day has to be
// read as the user wrote it. In the case of tiago, access is refused before the expense's user is
// compared with the caller.
it.each<[what: string, who: string, path: string, method: string, body: object | undefined, code?: string]>([
  ['a sound expense', 'nuno', 'zv/v1/CreateReimbursableExpenseService', 'POST', claim({}), undefined],
  ['an amount that does not fit', 'nuno', 'zv/v1/CreateReimbursableExpenseService', 'POST', claim({ Amt: 98 }), '001'],
  ['no receipt', 'nuno', 'zv/v1/CreateReimbursableExpenseService', 'POST', claim({ ZVX_ExpenseType_ID: 4 }), '001'],
  [
    'an expense of somebody else',
    'nuno',
    'zv/v1/CreateReimbursableExpenseService',
    'POST',
    claim({ AD_User_ID: 1 }),
    '403',
  ],
  [
    'an expense without access',
    'tiago',
    'zv/v1/CreateReimbursableExpenseService',
    'POST',
    claim({ AD_User_ID: 1000205 }),
    '403',
  ],
  [
    'a vacation on a Friday',
    'nuno',
    'zv/v1/ZVX_Vacation_Insert',
    'POST',
    { ZVX_InitialDate: '2024-02-02T00:00:00+09:00', ZVX_FinalDate: '2024-02-06', Qty: 5, DocStatus: 'IP' },
    '001',
  ],
  ['a trip without its fields', 'nuno', 'zv/v1/ZV_Logistic', 'POST', {}, '002'],
  [
    'a change of a trip that was sent',
    'nuno',
    `zv/v1/ZV_Logistic(${sampleOf('ZV_Logistic', 'IP')})`,
    'PUT',
    { ZV_ReturnTrip: 'Lima' },
    '001',
  ],
  [
    'a change of somebody else’s draft',
    'tiago',
    `zv/v1/ZV_Logistic(${sampleOf('ZV_Logistic', 'DR')})`,
    'PUT',
    { IsActive: false },
    '403',
  ],
  [
    'a row without its document',
    'nuno',
    'zv/v1/ZV_JobVacancySkill',
    'POST',
    { ZV_JobVacancy_ID: 1, ZV_JobSkill_ID: 1 },
    '404',
  ],
  [
    'a file without its document',
    'nuno',
    'system/v1/Attachments',
    'POST',
    { Attachment_Name: 'a', Attachment_Data: 'QQ==', AD_Table_ID: tableId('ZV_Logistic'), Record_ID: 1 },
    '404',
  ],
  [
    'the team of somebody else',
    'nuno',
    'zv/v1/UsersFromManagerService?$filter=ManagerId eq 1000203',
    'GET',
    undefined,
    '403',
  ],
  [
    'a letter for a consultant',
    'nuno',
    "zv/v1/GenerateWelcomePdfService?$filter=EmpId eq 1000202 and FileType eq 'PDF'",
    'GET',
    undefined,
    '403',
  ],
])('answers %s', async (_, who, path, method, body, code) => {
  const answer = await (await actAs(who, roles.consultant.id))(path, method, body);
  expect(answer.errors[0]?.code).toBe(code);
});

// An empty comment equals an absent one when the update looks for differences, so the first write
// changes nothing and passes. The second is a real change by somebody other than the author and is
// refused.
it('lets an approver write a timesheet adjustment only as it is', async () => {
  const helena = await actAs('helena', roles.manager.id);
  const write = (Comments: string) =>
    helena(`zv/v1/ZVX_TimesheetAdjustment_Update(${sampleOf('ZVX_TimesheetAdjustment', 'IP')})`, 'PUT', { Comments });
  expect([(await write('')).errors.length, (await write('Mine')).errors.length]).toEqual([0, 1]);
});

// Reading without the right to see a document gives an empty list, not an error. The table is
// passed to expect as its message, so that a failure in the loop names the request type.
it('shows a document only to those who see its request', async () => {
  const [tiago, helena] = [await actAs('tiago', roles.consultant.id), await actAs('helena', roles.manager.id)];
  for (const { table } of requestTypes.filter(({ id }) => id >= 10)) {
    const read = `zv/v1/${table}?$filter=${table}_ID eq ${sampleOf(table!, 'IP')}`;
    expect([(await tiago(read)).value.length, (await helena(read)).value.length], table).toEqual([0, 1]);
  }
});

it('keeps a document in process until the last in line has approved it', async () => {
  const id = sampleOf('ZV_JobVacancy', 'IP');
  // The order of approvers matters: the manager's approval leaves the document at IP, and only the
  // director's turns it into CO. Open activities are fetched anew in each round, as the second
  // approver has to answer an activity of her own.
  const statuses = [];
  for (const [login, role, AD_User_ID] of [
    ['helena', roles.manager.id, 1000203],
    ['renata', roles.director.id, 1000206],
  ] as const) {
    const approver = await actAs(login, role);
    const [{ Activities }] = (
      await approver(`system/v1/WFActivities?$filter=AD_Record_ID eq ${id} and Processed eq false`)
    ).value;
    await approver(`system/v1/WFActivityUserChoices(${Activities[0].AD_WF_Activity_ID})`, 'PUT', {
      User_Choice: 'Y',
      AD_User_ID,
    });
    statuses.push((await approver(`zv/v1/ZV_JobVacancy(${id})`)).value.DocStatus);
  }
  expect(statuses).toEqual(['IP', 'CO']);
});
