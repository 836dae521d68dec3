// @vitest-environment node
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { contracts, MONTHS, periodsSoFar, roles, type Row, sum } from '../../../area';
import { type StandIn, startStandIn } from '../../../server';
import { clientOf } from '../../../testing';

/**
 * One server runs for all tests. Its data is reset before each of them, so adjustments and
 * statuses from one test don't reach the next.
 */
let standIn: StandIn;
// `void` drops the value, so the hook returns nothing that Vitest could take for a cleanup
// function.
beforeAll(async () => void (standIn = await startStandIn()));
beforeEach(() => standIn.reset());
// Runs after a failed test too, so a faked date can't leak into the next one.
afterEach(() => vi.useRealTimers());
afterAll(() => standIn.close());

/**
 * Passes a function, because `standIn` is only assigned once `beforeAll` has run.
 */
const { actAs } = clientOf(() => standIn);
/**
 * The same person appears as director and as analyst. The role id that `as` sends along tells them
 * apart.
 */
const logins = {
  manager: 'helena',
  director: 'renata',
  analyst: 'renata',
  admin: 'admin',
  customer: 'carla',
  consultant: 'nuno',
};
const ID = 'ZVX_ContractClosureProcess_ID';
/**
 * Relies on the periods being listed oldest first.
 */
const [lastMonth, thisMonth] = periodsSoFar(MONTHS, new Date()).slice(-2);

/**
 * Logs in with a role and returns the calls that the tests make under it. Where a period can be
 * given, this month is the default.
 */
async function as(role: keyof typeof logins) {
  const call = await actAs(logins[role], roles[role].id);
  const get = (entity: string, filter: string) => call(`zv/v1/${entity}?$filter=${filter}`);
  return {
    get,
    post: (entity: string, body: Row) => call(`zv/v1/${entity}`, 'POST', body),
    closures: async (period = thisMonth): Promise<Row[]> =>
      (await get('ContractClosureProcess', `C_Period_ID eq ${period.id}`)).value[0].Closures,
    report: (contract: number, period = thisMonth) =>
      get('ReportHourV2', `Filter_Contract eq '00${contract}' and Filter_Period_ID eq ${period.id}`),
    reprocess: (closure: Row) => get('ReprocessContractClosure', `Contract_Closure_Process_ID eq ${closure[ID]}`),
  };
}

// Recalculates each month from the report's ticket lines and compares that with the closure, so a
// change in only one of them shows up.
it('shows the same balances in closure, consumption report and bank', async () => {
  const helena = await as('manager');
  for (const period of [lastMonth, thisMonth]) {
    const closures = await helena.closures(period);
    expect(new Set(closures.map((row) => row['Closure_Status'])).size).toBe(6);
    for (const closure of closures.slice(0, 3)) {
      const [report] = (await helena.report(closure['ZV_Contract_ID'], period)).value;
      // Tickets outside the baseline have an empty list here and don't count.
      const inside: Row[] = [...report.It_Month_Hour, ...report.It_Pc_Hour].filter((row) => row.Baseline.length);
      // `Hours` arrives as a text, so it is converted before it is added up.
      const effort = (row: Row) => Number(row['Process_Type'] === 'ZR01' ? row['Ponderation_Hours'] : row['Hours']);
      // A contract of type T counts tickets, not hours.
      const used = report.E_Tp_Contract === 'T' ? inside.length : sum(inside.map(effort));
      expect(report.Wa_Cab_Close.Month_Consumption).toBe(used);
      // Closures hold consumption as a negative number. Adding avoids comparing 0 with -0, which
      // `toBe` tells apart.
      expect(closure['Qty_Consumption'] + used).toBe(0);
      expect(closure).toMatchObject({
        Qty_Previous_Balance: report.Previous_Balance,
        Qty_Result: report.Current_Balance,
      });
      // For example, 10 carried over plus a baseline of 40, less 45.5 used and with an adjustment
      // of -2.5, leaves 2.
      expect(report.Current_Balance).toBe(report.Previous_Balance + closure['Baseline'] - used + report.Adjustment);
    }
  }
  const [first, , third] = await helena.closures();
  const bankOf = async (closure: Row) =>
    (await helena.get('BankHour', `Filter_Reference eq '00${closure['Reference']}'`)).value[0];
  // The bank can't go below zero, but a closure can: with 3 hours banked and 5 too many used, the
  // result is -2 and the bank holds 0.
  expect(Number((await bankOf(first)).Available_Hours.replace(',', '.'))).toBe(Math.max(0, first['Qty_Result']));
  expect((await bankOf(third)).Hour_Bank).toEqual([]);
});

it('takes adjustments all or none, and counts them once the reprocessing is over', async () => {
  const helena = await as('manager');
  const closures = await helena.closures();
  const [closure] = closures;
  // A valid entry. The wrong ones below are copies of it with one field changed.
  const entry = { Action: 'I', Value: -2.5, Name: 'Late ticket', Process_ID: closure[ID] };
  const save = async (who: typeof helena, ...Adjustments: Row[]) =>
    (await who.post('ContractClosureAdjustment', { Adjustments })).errors;
  // Two closures that take no adjustments: one being reprocessed, and one whose next month is no
  // longer a draft.
  const frozen = [
    closures.find((row) => row['Closure_Status'] === 'RP')!,
    closures.find((row) => row['Is_Next_Month_Draft'] === 'N')!,
  ];

  // Each attempt sends the valid entry together with a wrong one, and a single error has to turn
  // both away.
  for (const wrong of [
    { Value: 0 },
    { Name: ' ' },
    { Name: 'x'.repeat(501) },
    { Action: 'E' },
    ...frozen.map((row) => ({ Process_ID: row[ID] })),
  ])
    expect(await save(helena, entry, { ...entry, ...wrong })).toHaveLength(1);
  for (const row of frozen) expect((await helena.reprocess(row)).errors).toHaveLength(1);
  for (const reader of [await as('director'), await as('analyst')]) {
    expect(await save(reader, entry)).toHaveLength(1);
    expect((await reader.reprocess(closure)).errors).toHaveLength(1);
  }

  // Only the date is faked, so the timers behind the requests keep working. The clock now stands
  // still, and the reprocessing can't end before the check below.
  vi.useFakeTimers({ toFake: ['Date'] });
  expect(await save(helena, entry)).toEqual([]);
  await helena.reprocess(closure);
  // The adjustment is saved but not yet in the balance, because the ledger reads the sum stored on
  // the closure, and that changes when `readyAt` has passed.
  expect((await helena.closures())[0]).toMatchObject({ Closure_Status: 'RP', Qty_Result: closure['Qty_Result'] });
  // Moves past `readyAt`. The next read of the closures then finishes the reprocessing.
  vi.setSystemTime(Date.now() + 6000);
  // One adjustment exactly. Had a refused attempt kept its valid entry, the result would be lower
  // by another 2.5.
  const Qty_Result = closure['Qty_Result'] - 2.5;
  expect((await helena.closures())[0]).toMatchObject({ Closure_Status: 'DM', Qty_Result });
  expect((await helena.report(closure['ZV_Contract_ID'])).value).toMatchObject([{ Current_Balance: Qty_Result }]);
});

it('lets each role take only its own step, and closes all closures or none', async () => {
  const [manager, director, admin] = [await as('manager'), await as('director'), await as('admin')];
  const [closure, other] = await admin.closures();
  const status = async () => (await admin.closures())[0]['Closure_Status'];
  // The steps build on each other, so their order matters. A step that a role may not take, or
  // that was already taken, leaves the status as it was.
  for (const [who, Action, expected] of [
    [director, 'C', 'DM'],
    [manager, 'R', 'DM'],
    [admin, 'C', 'DM'],
    [manager, 'C', 'BU'],
    [manager, 'C', 'BU'],
    [director, 'R', 'DM'],
    [manager, 'C', 'BU'],
    [director, 'C', 'BP'],
  ] as const) {
    await who.post('WorkflowContractClosure', { Closure_ID: String(closure[ID]), Action });
    expect(await status()).toBe(expected);
  }
  // The first three are refused: for the role, for the wrong month, and for a second closure that
  // didn't go through the steps above. The status has to stay BP until the last one.
  for (const [who, period, rows, expected] of [
    [director, thisMonth, [closure], 'BP'],
    [admin, lastMonth, [closure], 'BP'],
    [admin, thisMonth, [closure, other], 'BP'],
    [admin, thisMonth, [closure], 'PD'],
  ] as const) {
    await who.post('CloseContractsPeriod', {
      Period: String(period.id),
      Contracts: rows.map((row) => ({ Contract_Closure_ID: String(row[ID]) })),
    });
    expect(await status()).toBe(expected);
  }
});

it("refuses a customer others' contracts, and each role the reports that its menu lacks", async () => {
  const [carla, nuno] = [await as('customer'), await as('consultant')];
  // Picks by position, so the test depends on the order of `contracts`.
  const [own, , , ended, foreign] = contracts.map(({ id }) => id);
  expect((await carla.report(own)).value).toHaveLength(1);
  // The customer's ended contract is refused for the hours report only. `Partners` accepts ended
  // contracts, so it is tried with a foreign one.
  for (const refused of [
    carla.report(ended),
    carla.report(foreign),
    carla.get('BankHour', `Filter_Reference eq '00${foreign}'`),
    carla.get('Partners', `Filter_Reference eq '${foreign}'`),
    carla.get('ContractClosureProcess', `C_Period_ID eq ${thisMonth.id}`),
    nuno.report(own),
    nuno.get('MeetingTeam', 'userIdDM eq 1000203'),
    nuno.get('ContractSupplementService', 'top eq 1'),
  ])
    expect((await refused).errors).toMatchObject([{ code: '403' }]);
});

it('finds supplements by ids and by the whole of the last day', async () => {
  const helena = await as('manager');
  const found = async (filter: string): Promise<Row[]> =>
    (await helena.get('ContractSupplementService', filter)).value[0].Contracts;
  // Takes the second supplement as a sample and builds the filter from its own values, so the test
  // needs no fixed ids for them.
  const [{ unitId, typeId, saleId, NextReadjustmentDate: day, DocumentNo }] = await found('top eq 1 and skip eq 1');
  // Either of the two partners is enough for a match. Both dates are the same day, so the row is
  // found only if both ends of the range are included.
  const rows = await found(
    `BusinessUnit eq ${unitId} and BusinessPartner eq 1000101 and BusinessPartner eq 1000102 and SupplementType eq ${typeId} and SalesType eq ${saleId} and DateFrom eq '${day}' and DateTo eq '${day}' and OrderBy eq 'BPartner desc'`,
  );
  expect(rows.map((row) => row['DocumentNo'])).toEqual([DocumentNo]);
});
