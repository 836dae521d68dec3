/*
 * Tests the import without a screen, from the rows of a sheet to the records that are posted.
 * `read` builds a small sheet and converts it, and the last test passes the resulting families to
 * a sender with a simulated backend. Records carry their code as trading name too, so that the
 * expectations can name them briefly.
 */
import { firstValueFrom, of, throwError } from 'rxjs';
import { describe, expect, it } from 'vitest';
import { Answer } from '@core/backend/answer';
import { OrganizationRecord } from '@lookups/organizations';
import { SheetImport } from '@shared/sheet-import/sheet-import';
import { OrganizationSender, PostStatus } from './organization-sender';
import { convert, sheets } from './organization-sheet';

/**
 * Taken from the definition, so a new field is covered without a change here: 'address.city' gives
 * the column 'city'.
 */
const columns = Object.keys(sheets['EmpresaFilial'].structure).map((field) => field.split('.').at(-1)!);
/**
 * Together with the two names that `row` sets from the code, these fill all required columns, so a
 * plain row has no errors.
 */
const filled = { companyName: 'Ltda.', regionName: 'SP', country: 'Brasil', stateInscription: '1' };
const row = (code: string, parent = '', more = {}) => ({
  ...filled,
  tradingName: code,
  identificationCode: code,
  parentIdentificationCode: parent,
  ...more,
});

/**
 * The columns are in reverse order by default, which proves that they are found by their names and
 * not by their position. The title line is needed because the definition expects the header in the
 * second line.
 */
function read(rows: Record<string, string>[], header = [...columns].reverse()) {
  const lines = [['Title'], header, ...rows.map((values) => header.map((column) => values[column]))];
  return convert(new SheetImport(sheets, new Map([['EmpresaFilial', lines]]), (key) => key));
}

describe('a sheet', () => {
  it('gives nested records, the branches with their companies and the others behind', () => {
    // A1 stands above its company on purpose: the order of the rows must not matter. The company X
    // is missing, so X1 has to become the head of a family of its own.
    const { families, companies, branches } = read([
      row('A1', 'A'),
      row('X1', 'X'),
      row('A', '', { taxFree: 'S', city: ' Natal ', phone: '5' }),
      row('B'),
    ])!;
    // X1 counts as a branch although it heads a family, because it names a parent.
    expect([companies, branches]).toEqual([2, 2]);
    expect(families.map(({ head, branches }) => [head, ...branches].map((each) => each.tradingName))).toEqual([
      ['A', 'A1'],
      ['B'],
      ['X1'],
    ]);
    expect(families[0].head).toMatchObject({
      parentIdentificationCode: null,
      address: { validadeAddress: false, city: 'Natal', postalCode: null, regionName: 'SP' },
      contact: { phone: '5' },
      brazilianInfo: { stateInscription: '1', taxFree: true },
    });
  });

  it('gives tax numbers the zeros that the spreadsheet has dropped', () => {
    // The first code has 13 digits and is valid with one zero in front. The branch names its
    // company by the same shortened code, so both must be completed or they wouldn't match.
    // 1234567000190 has wrong check digits and stays as it is, and '191' would need eleven zeros,
    // more than the three that are allowed.
    const { families } = read([
      row('1234567000195'),
      row('02345678000184', '1234567000195'),
      row('1234567000190'),
      row('191'),
    ])!;
    const codes = families.map(({ head, branches }) => [head, ...branches].map((each) => each.identificationCode));
    expect(codes).toEqual([['01234567000195', '02345678000184'], ['1234567000190'], ['191']]);
  });

  it('names what is missing, and is refused without a record', () => {
    const { errors } = read([row('A'), { city: 'Natal' }])!;
    expect(errors.map(({ line, column }) => `${line} ${column}`)).toEqual(
      ['tradingName', 'companyName', 'identificationCode', 'regionName', 'country', 'stateInscription'].map(
        (column) => `4 ${column}`,
      ),
    );
    expect(read([])).toBeNull();
    // A row that is filled only in an unknown column doesn't give null, but a conversion with a
    // single error instead of one for each required column.
    expect(read([{ remark: 'None yet' }], [...columns, 'remark'])?.errors).toHaveLength(1);
  });
});

it('tells each record’s own outcome, and sends again only what is not stored', async () => {
  // Answers by trading name. A string is thrown as a failed request, and a record without an entry
  // is stored with status 0.
  let trouble: Record<string, Answer<PostStatus> | string> = {
    B: { value: { status: 1, message: [{ message: 'Exists' }] } },
    C: { value: null, errors: [{ message: 'Closed' }] },
    D: 'TimeoutError#Organizations',
    A2: 'TimeoutError#Organizations',
  };
  let sent: string[] = [];
  const post = ({ tradingName }: OrganizationRecord) => {
    sent.push(tradingName);
    const answer = trouble[tradingName] ?? { value: { status: 0 } };
    return typeof answer === 'string' ? throwError(() => answer) : of(answer);
  };
  // D was stored although its answer got lost. The code of A2 belongs to another company.
  const find = (code: string) =>
    of({ value: [{ AD_Org_ID: 1, identificationCode: code, tradingName: code === 'D' ? 'D' : 'Another' }] });
  const sender = new OrganizationSender({ post, find }, (key) => key);
  const rows = [row('A'), row('A1', 'A'), row('A2', 'A'), row('B'), row('B1', 'B'), row('C'), row('D'), row('D1', 'D')];

  const first = await firstValueFrom(sender.send(read(rows)!.families));
  // The companies go first, then the branches. B1 and D1 are missing because their companies
  // weren't confirmed as stored.
  expect(sent).toEqual(['A', 'B', 'C', 'D', 'A1', 'A2']);
  // Only A and A1 are stored. D and A2 failed for the same reason, which makes one failure.
  expect([first.companies, first.branches, first.failures.length]).toEqual([1, 1, 1]);
  expect(first.refusals.map(({ tradingName, reasons }) => `${tradingName} ${reasons}`)).toEqual([
    'B Exists',
    'C Closed',
    'D APP.MESSAGES.SERVICE_TIMEOUT_MSG',
    'A2 APP.MESSAGES.SERVICE_TIMEOUT_MSG',
    'B1 CRUD.ORGANIZATION.COMPANY_MISSING',
    'D1 CRUD.ORGANIZATION.COMPANY_MISSING',
  ]);
  expect(first.unconfirmed).toBe(2);

  // The backend now accepts everything, but the sender is the same. The sheet is read anew, so the
  // records are new objects and can be recognized only by their content.
  [trouble, sent] = [{}, []];
  const second = await firstValueFrom(sender.send(read(rows)!.families));
  // A and A1 are known as stored. D is found in the backend under its own name and isn't posted
  // again, which also lets D1 through. A2 is posted, because the record found with its code has
  // another name.
  expect(sent).toEqual(['B', 'C', 'A2', 'B1', 'D1']);
  // The totals include the records of the first attempt, so the result describes the whole sheet.
  expect(second).toEqual({ companies: 4, branches: 4, refusals: [], unconfirmed: 0, failures: [] });
});
