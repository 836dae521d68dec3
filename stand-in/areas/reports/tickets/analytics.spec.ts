// @vitest-environment node
import { afterAll, beforeAll, expect, it } from 'vitest';
import { makeHelpers, roles } from '../../../area';
import { type StandIn, startStandIn } from '../../../server';
import { clientOf } from '../../../testing';

/**
 * Assigned in beforeAll, so it is still undefined while the module body runs. That is why clientOf
 * below gets a function that reads it later, not the value itself.
 */
let standIn: StandIn;
beforeAll(async () => {
  standIn = await startStandIn();
});
afterAll(() => standIn.close());
const { actAs } = clientOf(() => standIn);

const { daysAgo } = makeHelpers('dates');

// Two items are sent because of $top=2, while the six grade counts must still add up to
// Total_Records. The check against 0 also demands at least one ticket for each grade, including
// Rating0, which holds the unrated ones.
it('counts each grade in the last month, over all tickets however few are sent', async () => {
  const tiago = await actAs('tiago', roles.brisvale.id);
  const { value } = await tiago(`zv/v1/SupportRatingReportBrisvale?$filter=Filter_Date_From eq ${daysAgo(27)}&$top=2`);
  const counts: number[] = [0, 1, 2, 3, 4, 5].map((stars) => value[0][`Rating${stars}`]);
  expect(counts).not.toContain(0);
  expect(counts.reduce((sum, each) => sum + each)).toBe(value[0].Total_Records);
  expect(value[0].Itens).toHaveLength(2);
  // Twelve is the number of different obligations in brisvale.ts. Repeated entries there raise a
  // count but add no row, so a new obligation changes this number.
  expect((await tiago(`zv/v1/DashObrigacaoService?$filter=Filter_Start eq ${daysAgo(27)}`)).value).toHaveLength(12);
});

it("has dozens of QAT tickets for the sample manager's team, some still unconfirmed", async () => {
  const helena = await actAs('helena', roles.manager.id);
  const { value } = await helena(
    `zv/v1/ReportAgingService?$filter=Cat2 eq 'QAT' and Filter_S_User_ID eq 'S203' and Filter_Created_At_From eq ${daysAgo(180)}`,
  );
  expect(value.length).toBeGreaterThan(24);
  // An unconfirmed ticket has no Confirmed_At, which the aging report turns into the text '0'.
  expect(value).toContainEqual(expect.objectContaining({ ticketConfirmationDate: '0' }));
});

it.each([
  ['carla', 'customer', "zv/v1/ConsolidatedTicketsReportService?$filter=Filter_Client_ID eq '1000103'"],
  ['carla', 'customer', 'system/v1/ZV_MonWStore'],
  [
    'nuno',
    'consultant',
    "zv/v1/MetricColaborator?$filter=Usuario eq 1000203 and Num_Chamado eq '1' and Entrada eq '1'",
  ],
  ['nuno', 'consultant', 'zv/v1/ReportNotesAudit'],
] as const)('refuses %s as %s: %s', async (login, role, path) => {
  const user = await actAs(login, roles[role].id);
  // A refusal comes back as an answer with one error, so the call itself must not throw.
  expect((await user(path)).errors).toEqual([expect.objectContaining({ code: '403' })]);
});

// The first text already fails as base64. The second decodes to valid JSON but lacks the sections
// of a report, so both ways of failing must end in the same message.
it.each(['not base64!', btoa('{"data":{"consolidatedReportData":{}}}')])('makes no PDF of %s', async (jsonBase64) => {
  const carla = await actAs('carla', roles.customer.id);
  const { errors } = await carla('zv/v1/ConsolidatedTicketsReportPdfService', 'POST', { jsonBase64 });
  expect(errors[0].message).toBe("The report can't be read.");
});
