// @vitest-environment node
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { type StandIn, startStandIn } from '../../server';
import { clientOf } from '../../testing';

let standIn: StandIn;
beforeAll(async () => {
  standIn = await startStandIn();
});
afterAll(() => standIn.close());
// All tests share one server, so each starts from a reset and does not see tickets or ratings of
// the one before.
beforeEach(() => standIn.reset());
/**
 * Passes a function because `standIn` has no value yet when this line runs; `beforeAll` sets it
 * later.
 */
const { actAs } = clientOf(() => standIn);

it('gives the categories of one process type', async () => {
  const nuno = await actAs('nuno', 1000013);
  const { value } = await nuno("system/v1/SupportAuthorizationChecks('ZU01')/SupportCategories");
  // Comparing sets ignores how many rows there are, yet still fails for an empty list as well as
  // for a foreign type.
  expect(new Set(value.map((row: any) => row.Type))).toEqual(new Set(['ZU01']));
});

it("tells a customer about the tickets of her company's contracts only", async () => {
  const carla = await actAs('carla', 1000067);
  const companies = (await carla('zv/v1/SupportRatingReport')).value[0].Itens.map((row: any) => row.Client);
  expect(new Set(companies)).toEqual(new Set(['Aurora Foods & Co.']));
});

// Both desks go through the same tests. They differ in the field for the text, and the Brisvale
// desk also names the client and the notifier, whose ID is padded to ten digits.
describe.each([
  ['Supports', { Text: 'No paper' }],
  ['SupportsBrisvale', { Texto: 'No paper', Bu_Partner: '1000101', User: '0001000201' }],
])('a ticket in %s', (entity, more) => {
  const path = `system/v1/${entity}`;
  const body = { Category: 'ZR01-4', Description: 'Printer', Priority: '3', Process_Type: 'ZR01', ...more };

  it('lives from its opening to its rating, with each answer of the desk in its history', async () => {
    const carla = await actAs('carla', 1000067);
    const File = [{ File_Name: "Ada's #1.txt", File_Content: '0AFF' }];
    expect((await carla(path, 'POST', { ...body, File })).messages[0].type).toBe('S');
    // Takes the first row as the ticket just opened, so the test depends on the list putting it
    // there.
    const [{ Guid, Object_ID }] = (await carla(`${path}?$filter=Created_At_From eq 2000-01-01T00:00:00Z&$top=1`)).value;
    const read = async () => (await carla(`${path}('${Guid}')`)).value;
    // `Text` serves both desks here, because `change` falls back to it when there is no `Texto`.
    const post = (more: object) => carla(`${path}('${Guid}')`, 'PUT', { Object_ID, Text: 'And?', File: [], ...more });
    const decide = (decision: number) =>
      carla(`zv/v1/PCAdmin?$filter=Filter_Ticket_Number eq ${Object_ID} and Filter_Tipo_OP eq ${decision}`);

    const states = [(await read()).User_Status];
    // The steps are functions so that each starts only after the status left by the previous one
    // has been read.
    for (const step of [() => post({}), () => post({}), () => decide(2), () => post({ User_Status: 'E0008' })]) {
      expect((await step()).errors ?? []).toEqual([]);
      states.push((await read()).User_Status);
    }
    expect(states).toEqual(['E0001', 'E0002', 'E0003', 'E0005', 'E0008']);
    const ticket = await read();
    // In order: description, post, answer, post, estimate, solution, closing post. Two desk texts
    // follow each other because approving adds none of the author's, and closing gets no reply.
    expect(ticket.Texts.map(({ TDFUser }: any) => TDFUser === 'Carla Menezes')).toEqual([
      true,
      true,
      false,
      true,
      false,
      false,
      true,
    ]);
    const [file] = ticket.Attachments;
    // An apostrophe inside a quoted key is doubled, and the encoding keeps "#" from cutting off
    // the rest of the URL.
    const key = `File_Name='${encodeURIComponent("Ada''s #1.txt")}',Guid='${file.Guid}'`;
    expect((await carla(`system/v1/SupportFiles(${key})`)).value.File_Content).toBe('0AFF');

    const rating = { DocumentNo: Object_ID, ZV_ExternalGuid: Guid, ZV_TicketRating: 2 };
    expect((await carla('zv/v1/ZV_SupportRating', 'POST', rating)).errors).toEqual([]);
    // The same rating again must fail, since the ticket's `Rating` is no longer null.
    expect((await carla('zv/v1/ZV_SupportRating', 'POST', rating)).errors).toHaveLength(1);
  });

  it('is refused to those who may not see or change it', async () => {
    const [omar, carla] = [await actAs('omar', 1000067), await actAs('carla', 1000067)];
    const { value } = await (await actAs('nuno', 1000013))(`${path}?$top=1000`);
    const mine = (await carla(`${path}?$top=1000`)).value;
    // A ticket that Carla can see but did not open, needed to tell reading from changing below.
    const foreign = mine.find((row: any) => row.Created_By.Name !== 'Carla Menezes');
    expect(value.length).toBeGreaterThan(mine.length);
    expect((await omar(`${path}('${foreign.Guid}')`)).errors).toHaveLength(1);
    // The ticket number works as a key in place of the Guid.
    expect((await carla(`${path}('${foreign.Object_ID}')`)).value.Guid).toBe(foreign.Guid);
    expect((await carla(`${path}('${foreign.Guid}')`, 'PUT', { Text: 'Hello' })).errors).toHaveLength(1);
  });
});
