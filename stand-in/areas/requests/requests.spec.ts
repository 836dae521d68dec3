// @vitest-environment node
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { type StandIn, startStandIn } from '../../server';
import { clientOf } from '../../testing';
import { tableId } from './catalogue';

let standIn: StandIn;
// One server serves all tests, and the reset before each keeps the requests and counters of one
// test out of the next.
beforeAll(async () => {
  standIn = await startStandIn();
});
afterAll(() => standIn.close());
beforeEach(() => standIn.reset());
/**
 * Takes a function because standIn has no value yet when this line runs.
 */
const { actAs } = clientOf(() => standIn);

const service = {
  AD_Org_ID: 1000000,
  ZV_BusinessUnit_ID: 1000301,
  ZVX_Specification: 'Nobody here can do it.',
  DateFrom: '2024-03-09T00:00:00+05:30',
  Cost: 900,
};

// Nuno's request goes to Helena, who approves it, and then to Renata, who rejects it.
it('sends a request up the line, each step in its history, its inboxes and its counters', async () => {
  const [nuno, helena, renata] = [
    await actAs('nuno', 1000013),
    await actAs('helena', 1000058),
    await actAs('renata', 1000042),
  ];
  const { ZVX_ThirdPartyService_ID: Record_ID } = (await nuno('zv/v1/ZVX_ThirdPartyService', 'POST', service)).value;
  const stored = await nuno(`zv/v1/ZVX_ThirdPartyService?$filter=ZVX_ThirdPartyService_ID eq ${Record_ID}`);
  // The offset is dropped and the clock time kept. A conversion to UTC would give 18:30 on the day
  // before.
  expect(stored.value[0].DateFrom).toBe('2024-03-09T00:00:00Z');

  const request = {
    R_Group_ID: 101,
    AD_Role_ID: 8,
    R_RequestType_ID: 7,
    Priority: '5',
    Summary: 'A <new> roof',
    Record_ID,
    AD_Table_ID: tableId('ZVX_ThirdPartyService'),
  };
  const id = (await nuno('zv/v1/Request', 'POST', request)).value.R_Request_ID;
  // The same body fails the second time because its document has a request by then.
  expect((await nuno('zv/v1/Request', 'POST', request)).errors, 'a second request for the document').toHaveLength(1);

  const read = async () => (await nuno(`zv/v1/Request(${id})`)).value;
  const unread = async () => (await nuno('system/v1/UserNotificationCounts(1000202)')).value.Counts[0].Count;
  const decide = async (who: typeof nuno, AD_User_ID: number, User_Choice: string, Text_Msg: string) => {
    const [{ Activities }] = (await who('system/v1/WFActivities?$filter=Processed eq false')).value;
    // The activity of a request with a document bears the document's id, so it is compared with
    // Record_ID and not with the request's id.
    const mine = Activities.find(
      (row: any) => row.AD_Record_ID === Record_ID && row.Short_Description === request.Summary,
    );
    const choice = `system/v1/WFActivityUserChoices(${mine.AD_WF_Activity_ID})`;
    return who(choice, 'PUT', { User_Choice, AD_User_ID, Text_Msg });
  };
  const before = await unread();
  // The refused decision must leave the activity open, as the next line decides the same one.
  expect((await decide(helena, 1000206, 'Y', 'Fine')).errors, 'a decision for somebody else').toHaveLength(1);
  expect((await decide(helena, 1000203, 'Y', 'Fine')).errors).toEqual([]);
  // One of two approvals is in, so the request has moved on to Renata but hasn't ended.
  expect(await read()).toMatchObject({ Status: 'In progress', IsOpen: true });
  expect((await decide(renata, 1000206, 'N', 'Too dear')).errors).toEqual([]);
  const { Status, IsOpen, Updates } = await read();
  expect([Status, IsOpen]).toEqual(['Rejected', false]);
  // The latest decision comes first, since say puts entries at the front.
  expect(Updates.map(({ Result }: any) => Result)).toEqual(['Rejected: Too dear', 'Approved: Fine']);
  // Just the rejection sends Nuno a note; Helena's approval only passes the request on.
  expect(await unread()).toBe(before + 1);
});

it('takes a closed request out of the inbox and keeps it from others', async () => {
  const [nuno, helena, tiago] = [
    await actAs('nuno', 1000013),
    await actAs('helena', 1000058),
    await actAs('tiago', 1000013),
  ];
  // The inbox count is the second counter; the test above reads the first, for notes.
  const waiting = async () => (await helena('system/v1/UserNotificationCounts(1000203)')).value.Counts[1].Count;
  const before = await waiting();
  const request = { R_Group_ID: 100, AD_Role_ID: 7, R_RequestType_ID: 5, Priority: '5', Summary: 'Access' };
  const Files = [{ File_Name: "Ada's #1.txt", File_Content: 'QQ==' }];
  const id = (await nuno('zv/v1/Request', 'POST', { ...request, Files })).value.R_Request_ID;
  expect(await waiting()).toBe(before + 1);
  // A quote inside an OData string is doubled. encodeURIComponent leaves quotes alone but encodes
  // the #, which would otherwise cut off the address as a fragment.
  const key = `Request_ID=${id},File_Name='${encodeURIComponent("Ada''s #1.txt")}'`;
  expect((await helena(`zv/v1/RequestAttachment(${key})`)).value.File_Content).toBe('QQ==');
  // Tiago signs in with the same role as Nuno but is neither the author nor in the line, so he is
  // refused.
  expect((await tiago(`zv/v1/Request(${id})`)).errors).toHaveLength(1);
  expect((await nuno(`zv/v1/Request(${id})`, 'PUT', { Result: 'Done', CloseRequest: true })).errors).toEqual([]);
  // Closing has marked Helena's activity as processed, which brings the count back to where it
  // began.
  expect(await waiting()).toBe(before);
});
