// @vitest-environment node
import { read, utils } from '@e965/xlsx';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { clock, daysAfter, type Row } from '../../../area';
import { roles } from '../../../firm';
import { type StandIn, startStandIn } from '../../../server';
import { clientOf } from '../../../testing';
import { requestPriorities, requestTypes, tableId } from '../../requests/catalogue';

/**
 * Answers with the whole body, errors included, so a test can look at a refusal as well as at a
 * value.
 */
type Client = (path: string, method?: string, body?: unknown) => Promise<Row>;
/**
 * One server runs for all tests, so what a test saves is still there for those after it.
 */
let standIn: StandIn;
let director: Client, manager: Client, consultant: Client;

beforeAll(async () => {
  standIn = await startStandIn();
  // Signs in with a role and returns a client that puts the common prefix before each path.
  const as = async (login: string, role: keyof typeof roles): Promise<Client> => {
    const send = await clientOf(() => standIn).actAs(login, roles[role].id);
    return (path, method, body) => send(`zv/v1/${path}`, method, body);
  };
  [director, manager, consultant] = [
    await as('renata', 'director'),
    await as('helena', 'manager'),
    await as('nuno', 'consultant'),
  ];
});
afterAll(() => standIn.close());

const NUNO = 1000202;
/**
 * Unwraps the rows of a successful answer. Tests that expect a refusal call the client directly
 * and read its errors.
 */
const value = async (client: Client, path: string): Promise<Row[]> => (await client(path))['value'];
/**
 * Reads the lines back from the base64 workbook. Empty cells would otherwise be left out of a
 * line; defval keeps them as null, so that counting keys and comparing lines with the JSON answer
 * work.
 */
const linesOf = ([file]: Row[]) =>
  utils.sheet_to_json<Row>(read(file['File_Content'], { type: 'base64' }).Sheets['data'], { defval: null });

it('tells what people are paid only with access, in the answer and in the file', async () => {
  const asked = "Filter_Status eq 2 and Filter_Status eq 3 and Filter_OrderBy eq 'Colaborador asc'";
  // The 14 fields between the two counts are those that PAY names in the employee report.
  for (const [client, fields] of [
    [director, 50],
    [manager, 36],
  ] as const) {
    // Skip is a page number. Page 2 with 10 rows starts at index 10 of the file, which the last
    // expectation checks.
    const [page] = await value(client, `EmployeeService?$filter=${asked} and top eq 10 and skip eq 2`);
    const lines = linesOf(await value(client, `EmployeeDownloadService?$filter=File_Type eq 'XLS' and ${asked}`));
    // The count of the page has to equal the number of lines in the file, as both ask for the same
    // employees.
    expect([page['hasAccess'], page['count']]).toEqual([client === director, lines.length]);
    expect([Object.keys(page['employeeList'][0]).length, Object.keys(lines[0]).length]).toEqual([fields, fields]);
    expect(page['employeeList'][0].empId).toBe(lines[10]['empId']);
  }
});

// The refusal is an error with the code 403 as text in the body.
it.each([
  'EmployeeService',
  'EmployeeDownloadService',
  'BankOfHoursReportService',
  'BankOfHoursDetailsReportService',
  'BankOfHoursDownloadService',
  'BenefitReportService',
  'PointControl',
  'ResumeService',
  'ResumeDownloadService',
])('keeps %s from consultants', async (entity) => expect((await consultant(entity))['errors'][0].code).toBe('403'));

// The question mark is replaced by an id from the list. Levels and departments offer numeric ids,
// so their conditions have no quotes.
it.each([
  ['FilterCity', 'code', "Filter_City eq '?'"],
  ['FilterWorkingGroup', 'fldValue', "Filter_WorkingGroup eq '?'"],
  ['FilterProfile', 'fldValue', "Filter_Profile eq '?'"],
  ['FilterLevel', 'fldValue', 'Filter_Level eq ?'],
  ['FilterSeniority', 'fldValue', "Filter_Seniority eq '?'"],
  ['FilterRole', 'fldValue', "Filter_Role eq '?'"],
  ['FilterModuleService', 'fldValue', "Filter_Module eq '?'"],
  ['FilterDepartment', 'code', 'Filter_Department eq ?'],
])('narrows the employees by an entry of %s', async (list, id, condition) => {
  // One entry is enough to show that the list's ids are those that the filter compares.
  const [entry] = await value(manager, list);
  const [{ count }] = await value(manager, `EmployeeService?$filter=${condition.replace('?', entry[id])} and top eq 1`);
  // A filter that matches nobody gives 0 and fails, as does one that leaves 1200 or more.
  expect([count > 0, count < 1200]).toEqual([true, true]);
});

it('carries a corrected balance into the later periods and the summary, and refuses what it must', async () => {
  const periods = async (): Promise<Row[]> =>
    (await value(director, `BankOfHoursDetailsReportService?$filter=Filter_Employee eq ${NUNO}`))[0]['detailList'];
  // The newest period comes first, so index 1 is the one before it and a correction there has to
  // reach index 0.
  const before = await periods();
  expect([before[0]['currentBalance'], before[1]['overTime']]).toEqual(['99:00', '123:45']);
  // The overtime rises from 123:45 to 125:00, which is 1:15 more. The newest balance therefore
  // goes from 99:00 to 100:15.
  const body = {
    Param_PreviousBalance: before[1]['previousBalance'],
    Param_OverTime: '125:00',
    Param_EmpId: NUNO,
    Param_PeriodId: before[1]['periodId'],
  };
  // Returns the number of errors: 0 means that the correction was accepted. The second argument
  // overrides single fields of the valid body.
  const post = async (client: Client, more = {}) =>
    (await client('BankOfHoursEditValuesServices', 'POST', { ...body, ...more }))['errors'].length;
  // Each entry spoils one field: a negative time, an employee and a period that are refused, and
  // the last period of the list.
  const wrong = [
    { Param_OverTime: '-01:00' },
    { Param_EmpId: 7 },
    { Param_PeriodId: 7 },
    { Param_PeriodId: before.at(-1)!['periodId'] },
  ];
  // The manager sends the valid body, so it is his role that gets refused.
  expect([await post(manager), ...(await Promise.all(wrong.map((more) => post(director, more))))]).toEqual([
    1, 1, 1, 1, 1,
  ]);
  // Has to come before the accepted correction, to show that the refused ones left nothing behind.
  expect(await periods()).toEqual(before);

  expect(await post(director)).toBe(0);
  // The period is the newest one, not the corrected one. The employee 7 adds no line to the
  // summary, since the expected array has a single entry.
  const summary = `BankOfHoursReportService?$filter=Filter_Period eq ${before[0]['periodId']} and Filter_Employee eq '${NUNO},7'`;
  expect(await value(director, summary)).toMatchObject([{ currentBalanceHours: '100:15' }]);
});

it('clocks more than a page in a month, with a subtotal for each person', async () => {
  const since = daysAfter(clock(), -30);
  const asked = `$filter=Database eq 'DUZ_ODE_ZU01' and DateFrom eq ${since}`;
  const [page] = await value(manager, `PointControl?$top=1000&$skip=2&${asked}`);
  const lines = linesOf(await value(manager, `PointControl?$top=1000000&$skip=1&${asked} and File_Type eq 'XLS'`));
  // The second page of 1000 lines starts at index 1000 of the file. Subtotals are lines too and
  // count in both answers.
  expect([page['Count'], page['PointControl'][0]]).toEqual([lines.length, lines[1000]]);
  const subtotals = lines.filter(({ SubTotal }) => SubTotal);
  // Compares by name, so it relies on no two people in the report sharing one.
  expect(subtotals).toHaveLength(new Set(lines.map(({ Consultant }) => Consultant)).size);
  // Two distinct values mean that both negative and other balances occur among the subtotals.
  expect(new Set(subtotals.map(({ NegativeBalance }) => NegativeBalance)).size).toBe(2);
});

it('leaves resumes without a date out of a range, and names a PDF after consultant and language', async () => {
  // The range is wide enough for the dated resumes, so only rows whose Updated is null may be
  // missing.
  const dated = await value(
    manager,
    'ResumeService?$filter=DateFrom eq 1970-01-01T00:00:00Z and DateTo eq 2999-01-01T00:00:00Z',
  );
  expect(dated).toEqual((await value(manager, 'ResumeService')).filter(({ Updated }) => Updated));
  const pdf = (language: number) =>
    manager(`ResumeDownloadService?$filter=UserId eq ${NUNO} and LanguageId eq ${language} and File_Type eq 'PDF'`);
  expect((await pdf(1))['value'][0].File_Name).toBe('Nuno Figueiredo (Português).pdf');
  // This consultant has no resume in the second language, which has to give an error and not an
  // empty file.
  expect((await pdf(2))['errors']).toHaveLength(1);
});

it('shows somebody without access his own adjustments only', async () => {
  const requesters = async (client: Client, asked: string) => {
    const [page] = await value(
      client,
      `TimesheetAdjustmentReportService?$filter=${asked} and Top eq 1000 and Skip eq 1`,
    );
    // Subtotal lines carry the requester's name as well, so they add nobody to the set.
    return [...new Set(page['TimesheetAdjustments'].map(({ Requester }: Row) => Requester))];
  };
  // Both clients ask for the same two people. Asking for somebody else must not widen what the
  // consultant sees.
  const asked = `UserId eq ${NUNO} and UserId eq 1000203`;
  expect(await requesters(director, asked)).toHaveLength(2);
  expect(await requesters(consultant, asked)).toEqual(['Nuno Figueiredo']);
  // Without access, the only approver offered is the caller's own manager.
  expect(await value(consultant, 'TimesheetAjustmentApprovers')).toMatchObject([{ UserId: 1000203 }]);
});

it('shows an adjustment once its request is filed', async () => {
  const table = 'ZVX_TimesheetAdjustment';
  // At 23:00 with this offset it is already the next day in UTC. The adjustment is still expected
  // on 2 March, so the date must be taken as written.
  const at = (time: string) => `2020-03-02T${time}:00-03:00`;
  const found = async () => {
    const asked =
      'InitialDate eq 2020-03-02T00:00:00Z and FinalDate eq 2020-03-02T00:00:00Z and Top eq 10 and Skip eq 1';
    return (await value(consultant, `TimesheetAdjustmentReportService?$filter=${asked}`))[0]['TimesheetAdjustments'];
  };
  const document = await consultant(`${table}_Insert`, 'POST', {
    AD_User_ID: NUNO,
    ZVX_Manager_ID: 1000203,
    ZVX_TimesheetReason_ID: 1,
    DocStatus: 'DR',
    DateDoc: at('23:00'),
    ZVX_EntryHour: at('08:05'),
    ZVX_ExitHour: at('17:00'),
  });
  // The document alone does not show, as the report starts from the requests.
  expect(await found()).toEqual([]);
  const { id, group } = requestTypes.find((type) => type.table === table)!;
  await consultant('Request', 'POST', {
    R_Group_ID: group.id,
    AD_Role_ID: group.role,
    R_RequestType_ID: id,
    Priority: Object.keys(requestPriorities)[0],
    Summary: 'Forgot',
    AD_Table_ID: tableId(table),
    Record_ID: document['value'][`${table}_ID`],
  });
  // From 08:05 to 17:00 are 535 minutes. This is more than five hours, so an hour of break is
  // taken off, which leaves 475 minutes or 07:55. The second line is the person's subtotal.
  expect(await found()).toMatchObject([
    { Entry: '08:05', Total: '07:55', Status: 'In progress' },
    { Total: '07:55', SubTotal: true },
  ]);
});
