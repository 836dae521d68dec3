// @vitest-environment node
import { afterAll, beforeAll, expect, it } from 'vitest';
import { contracts, managers, MONTHS, periodsOf, QUARTERS, roles, type Row, sumOf, yearId } from '../../area';
import { type StandIn, startStandIn } from '../../server';
import { clientOf } from '../../testing';

let standIn: StandIn;
/**
 * The client gets a function because `standIn` is still unset at this point; it is assigned only
 * when `beforeAll` has run.
 */
const { actAs } = clientOf(() => standIn);
// `void` drops the assigned value, so the hook returns nothing that Vitest could take for a
// cleanup function.
beforeAll(async () => void (standIn = await startStandIn()));
afterAll(() => standIn.close());

/**
 * Last year is complete on whatever day the tests run, so its December and its last quarter have
 * already passed.
 */
const year = new Date().getFullYear() - 1;
const [december, lastQuarter] = [periodsOf(MONTHS, year)[11].id, periodsOf(QUARTERS, year)[3].id];

/**
 * Takes on the login and the role once, and returns a function that sends each later query as that
 * user.
 */
async function reader(login: string, role: keyof typeof roles) {
  const call = await actAs(login, roles[role].id);
  return (entity: string, filter: string) => call(`zv/v1/${entity}?$filter=${filter}`);
}

it('adds sales and costs up from their rows, and narrows them by each filter', async () => {
  const read = await reader('renata', 'director');
  const time = `calendarid eq ${MONTHS} and yearid eq ${yearId(MONTHS, year)}`;
  const sales = async (more = '') => (await read('SalesService', time + more)).value[0];
  const all = await sales();
  const { total, totalOrders, bonusTotal } = all.salestotal;
  const units: Row[] = all.salesbybusinessunits.salesbybusinessunit;
  const sellers: Row[] = all.salesbysalesrepresentatives.salesbysalesrepresentative;
  // Both breakdowns cover the same sales, so each has to add up to the total of the summary.
  for (const rows of [all.salesbooked.type, all.salesbusinessunits.salesbusinessunit])
    expect(sumOf(rows, 'total')).toBe(total);
  const sums = (rows: Row[], ...fields: string[]) => fields.map((field) => sumOf(rows, field));
  // The lists use other names than the summary. Their `total` adds up to its `totalOrders`, while
  // its `total` is found in `totalOrders` for units and in `totalBooked` for sellers. There,
  // `totalOrders` adds up to the bonus.
  expect(sums(units, 'total', 'totalOrders')).toEqual([totalOrders, total]);
  expect(sums(sellers, 'total', 'totalBooked', 'totalOrders')).toEqual([totalOrders, total, bonusTotal]);
  // Each filter is added alone to the same time. The comparison is strict, so a filter that has no
  // effect fails the test.
  for (const filter of [`periods eq '${december},'`, "projecttype eq 'TK'", "businessunits eq 'UN09.999'"])
    expect((await sales(` and ${filter}`)).salestotal.total, filter).toBeLessThan(all.salestotal.total);

  // The same time must give the same sales on both dashboards. The cost total is compared with the
  // history of the sellers' costs alone, as internal costs aren't part of it.
  const [costs] = (await read('CostDashboardService', time)).value;
  expect([costs.coststotal.sales, costs.coststotal.total]).toEqual([
    all.salestotal.total,
    sumOf(costs.historysellercosts.typeofcost, 'total'),
  ]);
});

it("adds a line's postings and its months up to the line, also over parts of months", async () => {
  const read = await reader('renata', 'director');
  // The range starts and ends within a month, so February and May count only in part. All three
  // services get the same conditions, otherwise their sums couldn't be compared.
  const asked = `InitialDate eq ${year}-02-10T00:00:00Z and FinalDate eq ${year}-05-20T00:00:00Z and BusinessUnit eq 'UN00.000' and Company eq 'ZOZ_UVO_ZE00,ZOZ_UVO_ZE01' and Currency eq 'EUR'`;
  const [{ businessUnits }] = (
    await read('IncomeStatementService', `${asked} and Template eq 2 and Language eq 'PT_BR'`)
  ).value;
  // `Accounts` arrives as JSON inside a text and needs parsing of its own.
  const accounts: Row[] = JSON.parse(businessUnits[0].Accounts);
  expect(accounts.at(-1)!['acctName']).toBe('Margem Líquida');
  // Goes two levels below the first top line, to an account whose postings and months can be
  // requested by its number.
  const line = accounts[0]['accountDaugthers'][0].accountDaugthers[0];
  const details = async (entity: string, field: string) =>
    sumOf((await read(entity, `${asked} and Account eq '${line.account}'`)).value, field);
  expect(await details('IncomeStatementDetailService', 'Balance')).toBe(line.totalBalance);
  expect(await details('IncomeStatementMonthService', 'CurrentBalance')).toBe(line.totalBalance);
});

it("refuses other people's contracts and logins", async () => {
  const [customer, manager] = [await reader('omar', 'customer'), await reader('helena', 'manager')];
  // A refusal is recognized by a list of errors in the answer that isn't empty.
  const answered = async (answer: Promise<Row>) => !(await answer)['errors']?.length;
  // Each of the three services names the contract and the period in its own way. The queries start
  // at once and are awaited together later.
  const ofContract = (id: number) =>
    [
      customer('SupportConsumptions', `eIdcontrato eq '${id}' and eMonthyearEndda eq '${december}'`),
      customer('GroupTicket', `Filter_Contract_ID eq '${id}' and Filter_Period_ID eq ${december}`),
      customer(
        'ReportAgingService',
        `Filter_Contract_ID eq '${id}' and Filter_Period_ID eq ${december} and createOrChange eq true`,
      ),
    ].map(answered);
  // The first three results belong to a contract of the customer's own partner, the last three to
  // the first contract in the list, which must be refused.
  const own = contracts.find(({ partner }) => partner.id === 1000103)!;
  expect(await Promise.all([...ofContract(own.id), ...ofContract(contracts[0].id)])).toEqual([
    true,
    true,
    true,
    false,
    false,
    false,
  ]);

  // The same quarter serves as first and last, so exactly one quarter is requested.
  const of = (login: string) =>
    `Filter_MonthYear eq ${lastQuarter} and Filter_MonthYear_High eq ${lastQuarter} and Filter_S_User_ID eq '${login}'`;
  for (const entity of ['ReportDashboardV2', 'GroupTicket']) {
    // The manager may read the first login but not `S204`. The customer is refused even for the
    // login that the manager can read, so the role counts as well as the person asked for.
    const asked = [
      manager(entity, of(managers[1].code)),
      manager(entity, of('S204')),
      customer(entity, of(managers[1].code)),
    ];
    expect(await Promise.all(asked.map(answered)), entity).toEqual([true, false, false]);
  }
});
