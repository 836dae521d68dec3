// @vitest-environment node
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type StandIn, startStandIn } from '../server';
import { clientOf } from '../testing';

let standIn: StandIn;
// One server serves both tests. They only read, so no reset is needed between them.
beforeAll(async () => {
  standIn = await startStandIn();
});
afterAll(() => standIn.close());
const { actAs } = clientOf(() => standIn);

it('gives the categories of one process type', async () => {
  const nuno = await actAs('nuno', 1000013);
  const { value } = await nuno("system/v1/SupportAuthorizationChecks('ZU01')/SupportCategories");
  // Comparing sets proves that no other type came along, and also fails if the list is empty.
  expect(new Set(value.map((row: any) => row.Type))).toEqual(new Set(['ZU01']));
});

it("tells a customer about the tickets of her company's contracts only", async () => {
  const carla = await actAs('carla', 1000067);
  const companies = (await carla('zv/v1/SupportRatingReport')).value[0].Itens.map((row: any) => row.Client);
  // Many rows may name the same company; the set reduces them to the distinct ones.
  expect(new Set(companies)).toEqual(new Set(['Aurora Foods & Co.']));
});
