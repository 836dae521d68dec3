// @vitest-environment node
import { read, utils } from '@e965/xlsx';
import { describe, expect, it } from 'vitest';
import { areas } from '..';
import {
  clock,
  cnpj,
  contracts,
  cpf,
  customers,
  dayText,
  employees,
  isIn,
  managers,
  MONTHS,
  people,
  periodAt,
  periodsSoFar,
  QUARTERS,
  roles,
  type Row,
  t,
  timesheetPeriods,
} from '../../area';
import { Backend } from '../../engine/backend';
import { Store } from '../../engine/store';
import { client } from '../../engine/tokens';
import { pdfFile, xlsxFile } from '../../files';

/**
 * The tests that call ask share this backend, so what one of them stores is still there for the
 * later ones. The extra area holds a single small entity that allows plainSelect.
 */
const backend = new Backend({ ...areas, test: { zv: { Plain: { rows: [{ A: 1, B: 2 }], plainSelect: true } } } }, 1);
const { login: username, password } = people.find(({ login }) => login === 'admin')!;
const grant = { client_id: client.id, client_secret: client.secret, grant_type: 'password', username, password };
/**
 * The token comes from the backend's own grant, as at a login, and each request made through ask
 * carries the admin's role.
 */
const headers = { authorization: `Bearer ${backend.tokens.grant(grant).access_token}`, roleid: String(roles.admin.id) };

function ask(address: string, options: Record<string, string> = {}, body?: Row) {
  // Only the first slash is replaced, so zv/AD_User becomes /api/odata/zv/v1/AD_User.
  const path = `/api/odata/${address.replace('/', '/v1/')}`;
  // A body turns the request into a POST. Only the value of the answer is returned, which is a
  // list for queries and a status with messages for a registration.
  return (backend.answer({ method: body ? 'POST' : 'GET', path, options, headers, body }) as Row)['value'];
}

const find = (name: string, $filter: string): Row[] => ask(`zv/${name}`, { $filter });
const total = (rows: Row[]) => rows.reduce((sum, row) => sum + row['billedAmount'], 0);

it('tells everybody apart, by id, name, login and tax number', () => {
  // Returns the fields in which at least two entries agree, because a set drops duplicates and is
  // then smaller than the list. A failure thus names the field that repeats.
  const repeated = <T>(list: readonly T[], fields: (keyof T)[]) =>
    fields.filter((field) => new Set(list.map((each) => each[field])).size < list.length);
  expect(repeated(employees, ['id', 'name', 'login', 'cpf'])).toEqual([]);
  expect(repeated(customers, ['id', 'name', 'code', 'cnpj'])).toEqual([]);
  expect(repeated<Row>(ask('system/Organizations'), ['AD_Org_ID', 'tradingName', 'identificationCode'])).toEqual([]);
  // The first number gets 0001 for the head office and the check digits 81, the second only the
  // check digits 35.
  expect([cnpj(11_222_333), cpf(111_444_777)]).toEqual(['11222333000181', '11144477735']);
});

// A parameter that is given twice must widen the choice. If Filter_Status 1 and 2 were joined as a
// plain "and", no employee could meet both and the list would be empty.
it.each([
  ['FilterCollaboratorService', "Filter_Status eq 1 and Filter_Status eq 2 and Filter_BusinessUnit eq 'UN02.001'"],
  ['FilterCollaboratorService', "Filter_Base eq 2 and Filter_Module eq 'TAX' and Filter_Allocable eq 1"],
  ['FilterCollaboratorService', 'Filter_RescissionStartDate eq 2001-01-01T00:00:00Z'],
  ['FilterCollaborator', "Database eq 'DUZ_ODE_ZU01' and Manager eq 1000203 and Status eq 1"],
  ['FilterManager', "Database eq 'DUZ_ODE_ZU01' and BusinessUnit eq 'UN03.001'"],
  ['FilterBusinessUnitsService', 'OnlyConsultants eq true and ValidateByRole eq true'],
  ['C_BPartner', 'IsEmployee eq false and IsVendor eq true and IsCustomer eq true'],
  ['Certifications', "SITUATION eq '2' and SITUATION eq '3'"],
])('narrows %s by %s', (name, filter) => {
  // Both bounds are needed: no rows would mean that the filter matches nothing, and the full
  // number that it has no effect.
  const { length } = find(name, filter);
  expect(length).toBeGreaterThan(0);
  expect(length).toBeLessThan(find(name, '').length);
});

it('names the supervisor of a user, and none for the director', () => {
  const supervisorOf = (id: number) =>
    ask('zv/AD_User', { $filter: `AD_User_ID eq ${id}`, $expand: 'Supervisor_ID_Ex($select=AD_User_ID)' })[0]
      .Supervisor_ID_Ex;
  expect([supervisorOf(1000202), supervisorOf(1000206)]).toEqual([{ AD_User_ID: 1000203 }, null]);
});

it("adds up a quarter's costs from its months, and counts the meetings that the report lists", () => {
  const [quarter] = periodsSoFar(QUARTERS, new Date());
  // The hole skips the second month, as the range needs only its two ends, and both belong to it.
  const [january, , march] = periodsSoFar(MONTHS, new Date());
  const months = find('CostBilled', `sum eq false and cPeriodIDFrom eq ${january.id} and cPeriodIDTo eq ${march.id}`);
  const sums = find('CostBilled', `sum eq true and cPeriodID eq ${quarter.id}`);
  // A manager without projects would get no row, so the length also shows that each manager and
  // the head have some.
  expect(sums).toHaveLength(managers.length + 1);
  // The amounts are added in a different order on each side, which can change the last digits of a
  // floating-point sum.
  expect(total(sums)).toBeCloseTo(total(months));

  const [{ meetingDmList }] = find('MeetingDM', `indicador eq 'N' and periodo eq ${quarter.id} and status eq 'RE'`);
  const [{ meetingDmIndicatorList }] = find('MeetingDM', `indicador eq 'Y' and periodo eq ${quarter.id}`);
  // Without this line, two empty lists would pass the comparison below.
  expect(meetingDmList).not.toEqual([]);
  // The indicator list is asked for without a status, so its held meetings must be the same rows,
  // in the same order, as the report's.
  expect(meetingDmIndicatorList.filter(({ realizado }: Row) => realizado === 'Y')).toEqual(meetingDmList);
});

it('shows a registered branch under its company, and refuses its code the second time', () => {
  // The last company starts without branches, so the new branch must be the only one found under
  // it.
  const company = ask('system/Companies').at(-1);
  const branch = {
    tradingName: 'New',
    companyName: 'New Ltda.',
    identificationCode: cnpj(1),
    parentIdentificationCode: company.identificationCode,
  };
  // The calls run in turn, so the second finds the code that the first has stored. Its refusal is
  // a normal answer with status 1, and nothing is thrown.
  expect([1, 2].map(() => ask('system/Organizations', {}, branch).status)).toEqual([0, 1]);
  expect(ask('system/Branches', { $filter: `AD_Org_Parent_ID eq ${company.AD_Org_ID}` })).toMatchObject([branch]);
});

it('takes "select" without its sign only where an entity allows it', () => {
  expect(ask('zv/Plain', { select: 'A' })).toEqual([{ A: 1 }]);
  expect(() => ask('zv/AD_Org', { select: 'Name' })).toThrow();
});

// A timesheet period does not follow the calendar month: 25 January still belongs to 202501, 31
// March already to 202504, and 26 December to January of the next year. At 23:00, a date taken in
// UTC would be a day ahead in time zones to the west, so these cases hold the code to the local
// day.
describe.each([
  [2025, 1, 1, 0, 202501],
  [2025, 1, 25, 23, 202501],
  [2025, 3, 31, 9, 202504],
  [2025, 12, 26, 23, 202601],
])('on %i-%i-%i at %i:00', (year, month, day, hour, current) => {
  // Date counts months from 0 and dayText from 1, so only Date gets the month less one.
  const [today, text] = [new Date(year, month - 1, day, hour), dayText(year, month, day)];

  it('today lies in the first timesheet period, and the others follow without a gap', () => {
    const periods = timesheetPeriods(today);
    expect([periods[0].id, isIn(periods[0], text)]).toEqual([current, true]);
    // After slice(1), periods[index] is the newer neighbor of the period whose end is read. The
    // set may hold only one value, a day in milliseconds, because a gap or an overlap would add
    // another.
    const gaps = periods.slice(1).map(({ to }, index) => Date.parse(periods[index].from) - Date.parse(to));
    expect(new Set(gaps)).toEqual(new Set([86_400_000]));
  });

  it('each quarter so far has meetings, some of them today', () => {
    // A store of its own gets the test's date, so the rows do not depend on the day on which the
    // test runs.
    const meetings = new Store(areas, 1, today).rows('MeetingDM');
    const quarters = periodsSoFar(QUARTERS, today).map(({ id }) => id);
    // A set keeps the order of insertion, so this also checks that the quarters come in order and
    // that no other quarter slips in.
    expect([...new Set(meetings.map((row) => row['periodId']))]).toEqual(quarters);
    expect(meetings.some((row) => row['dataHoraPlanejada'].startsWith(text.slice(0, 10)))).toBe(true);
  });

  it('the year has pages of orders, the month has tickets of each contract, and none lies ahead', () => {
    const store = new Store(areas, 1, today);
    // The dates are compared as text: 2025-01-01 sorts after 2025, and 2024-12-31 before it.
    expect(store.rows('SalesOrder').filter((row) => row['DateOrdered'] >= String(year)).length).toBeGreaterThan(1000);

    const tickets = store.rows('Supports').filter((row) => isIn(periodAt(MONTHS, text), row['Created_At']));
    // Inactive contracts may go without tickets. The active ones need one even in the first case,
    // when the month has only just begun.
    const idle = contracts.filter(
      ({ id, active }) => active && !tickets.some((row) => Number(row['Contract_ID']) === id),
    );
    expect(idle).toEqual([]);
    expect(tickets.filter((row) => row['Changed_At'] > clock(today))).toEqual([]);
  });
});

it('makes files that their readers open', () => {
  const name = t('Name', 'Nome', 'Nombre');
  const sheet = read(xlsxFile('a', [[name, 7]], 'pt_BR')['File_Content']).Sheets['data'];
  // With header 1, each row comes back as an array. By default the only row would be taken for the
  // headings, and the result would be empty.
  expect(utils.sheet_to_json(sheet, { header: 1 })).toEqual([['Nome', 7]]);
  // Reading as latin1 turns each byte into one character, so the pattern finds "ê" only if the
  // file stores it as a single byte.
  const pdf = Buffer.from(pdfFile('a', [name, 'Inês (HR)'], 'es_CO')['File_Content'], 'base64').toString('latin1');
  // Parentheses delimit a text in a PDF, so those around HR must be escaped with a backslash. The
  // s flag lets the dot match line breaks.
  expect(pdf).toMatch(/^%PDF.*\(Nombre\).*\(Inês \\\(HR\\\)\).*%%EOF/s);
});
