// @vitest-environment node
import { afterAll, beforeAll, expect, it } from 'vitest';
import { representatives, roles, type Row } from '../../../area';
import { type StandIn, startStandIn } from '../../../server';
import { clientOf } from '../../../testing';

/**
 * Assigned in beforeAll and shared by the tests below, so what one test files is still there for
 * the next.
 */
let standIn: StandIn;
// Vitest runs a function that beforeAll returns as a cleanup. The void keeps the hook from handing
// back the assigned value.
beforeAll(async () => void (standIn = await startStandIn()));
afterAll(() => standIn.close());
/**
 * Takes a function rather than the value, because standIn is still undefined when this line runs.
 */
const { actAs } = clientOf(() => standIn);

const STATEMENT = 'zv/v1/ZV_CRPActivityBalance_v?$filter=';

it('files activities into the statement, and refuses a rescue above the balance', async () => {
  const helena = await actAs('helena', roles.manager.id);
  const offered: Row[] = (await helena('zv/v1/ZV_CRP_V')).value;
  // The last membership is the one that sampleActivities leaves out, so its statement starts empty
  // and the balances below are exact.
  const { ZV_CRP_ID } = offered.at(-1)!;
  const lines = async (id: number): Promise<Row[]> => (await helena(`${STATEMENT}ZV_CRP_ID eq ${id}`)).value;
  const file = (ZV_CRPActivityType_ID: number, Qty?: number) =>
    helena('zv/v1/ZV_CRPActivity', 'POST', {
      ZV_CRP_ID,
      ZV_CRPActivityType_ID,
      Qty,
      DateDoc: '2024-05-01',
      DocStatus: 'IP',
    });

  expect(await lines(ZV_CRP_ID)).toEqual([]);
  await file(1000601);
  // The visit earned 200 points and a rescue of this type costs 3 for each unit: 67 would cost 201
  // and is refused, 66 cost 198 and leave 2.
  expect((await file(1000604, 67)).errors).toHaveLength(1);
  const { ZV_CRPActivity_ID } = (await file(1000604, 66)).value;
  expect((await lines(ZV_CRP_ID)).map(({ Balance }) => Balance)).toEqual([200, 2]);

  const expand = 'ZV_CRP_ID_Ex($expand=C_BPartner_ID_Ex($select=C_BPartner_ID,Name);$select=C_BPartner_ID_Ex)';
  const stored = await helena(
    `zv/v1/ZV_CRPActivity?$filter=ZV_CRPActivity_ID eq ${ZV_CRPActivity_ID}&$expand=${expand}`,
  );
  expect(stored.value).toMatchObject([{ Qty: 66, ZV_CRP_ID_Ex: { C_BPartner_ID_Ex: { Name: 'Zenith Energía' } } }]);
  // A row with IsActive false drops out of the statement, so only the visit remains.
  await helena(`zv/v1/ZV_CRPActivity(${ZV_CRPActivity_ID})`, 'PUT', { IsActive: false });
  expect(await lines(ZV_CRP_ID)).toHaveLength(1);

  // Adds the points up again, line by line. This works only while the lines arrive in the order in
  // which the balances were computed.
  let balance = 0;
  for (const line of await lines(offered[0]['ZV_CRP_ID'])) {
    balance += line['ZV_IncentivePoints'] - line['ZV_RescuedPoints'];
    expect(line['Balance']).toBe(balance);
  }
  // Without this, an empty statement would pass, as the loop would check nothing.
  expect(balance).toBeGreaterThan(0);
});

it('shows a customer his own points and no others', async () => {
  const omar = await actAs('omar', roles.customer.id);
  const [{ ZV_CRP_ID }, ...more] = (await omar('zv/v1/CustomersFromCrpService')).value;
  expect(more).toEqual([]);
  // The sample deals 200 activities in turn to seven members, so each has at least 28.
  expect((await omar(`${STATEMENT}ZV_CRP_ID eq ${ZV_CRP_ID}`)).value.length).toBeGreaterThan(10);
  // Another membership, a representative's lines, and his own lines with a column that belongs to
  // the representative. Each must be refused, not just come back empty.
  for (const other of [
    `ZV_CRP_ID eq ${ZV_CRP_ID + 1}`,
    `SalesRep_ID eq ${representatives[2].id}`,
    `ZV_CRP_ID eq ${ZV_CRP_ID}&$select=ZV_AEBalance`,
  ]) {
    expect((await omar(STATEMENT + other)).errors, other).toMatchObject([{ code: '403' }]);
  }
});

it('takes one membership, and only for the caller', async () => {
  const carla = await actAs('carla', roles.customer.id);
  const own = async () => (await carla('zv/v1/CustomerReferences?$filter=isActive eq true')).value[0];
  // The service names these fields differently from the record that is posted, hence the renaming.
  const { UserID: AD_User_ID, BusinessPartnerID: C_BPartner_ID, DocTypeTargetID: C_DocTypeTarget_ID } = await own();
  const body = {
    AD_User_ID,
    C_BPartner_ID,
    C_DocTypeTarget_ID,
    DateDoc: '2024-05-01',
    DocStatus: 'IP',
    ZV_IsAgree: true,
  };
  // The spread of more comes last, so each call can falsify a single field of an otherwise valid
  // body.
  const errorsOf = async (more: Row) => (await carla('zv/v1/ZV_CRP', 'POST', { ...body, ...more })).errors;

  expect(await errorsOf({ AD_User_ID: AD_User_ID + 1 })).toHaveLength(1);
  expect(await errorsOf({ C_BPartner_ID: C_BPartner_ID + 1 })).toHaveLength(1);
  // The order matters: both refusals must come before this success, because afterwards even the
  // valid body is refused, as the last line checks.
  expect(await errorsOf({})).toEqual([]);
  expect(await own()).toMatchObject({ DocStatus: 'IP', isAgree: true });
  expect(await errorsOf({})).toHaveLength(1);
});
