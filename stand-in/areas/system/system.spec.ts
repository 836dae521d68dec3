// @vitest-environment node
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { type StandIn, startStandIn } from '../../server';
import { clientOf } from '../../testing';

let standIn: StandIn;
/**
 * The client takes a function because standIn is still undefined here and is assigned only in
 * beforeAll.
 */
const { access, actAs, call, signIn } = clientOf(() => standIn);

beforeAll(async () => {
  standIn = await startStandIn();
});
afterAll(() => standIn.close());
// The tests decide activities, read notes and change a password, so each has to start from fresh
// data.
beforeEach(() => standIn.reset());

/**
 * Returns the two counts of user 1000203 as [notes, activities], in the order in which the server
 * lists them.
 */
const counts = async (send: Awaited<ReturnType<typeof actAs>>) =>
  (await send('system/v1/UserNotificationCounts(1000203)')).value.Counts.map((row: { Count: number }) => row.Count);

// Takes the counts first and compares them at the end, so the test doesn't depend on how many
// samples there are. It needs at least one unread note and one open activity.
it('counts a note once read and an activity once decided, and decides it only once', async () => {
  const helena = await actAs('helena', 1000058);
  const [notes, activities] = await counts(helena);
  const [note] = (await helena('system/v1/UnreadNotes?$filter=AD_User_ID%20eq%201000203&$top=10')).value;
  await helena(`system/v1/Notes(${note.AD_Note_ID})`, 'PUT', { Processed: true });
  const open = (await helena('system/v1/WFActivities?$filter=Processed%20eq%20false')).value[0].Activities;
  const choice = `system/v1/WFActivityUserChoices(${open[0].AD_WF_Activity_ID})`;
  expect(
    (await helena(choice, 'PUT', { User_Choice: 'N', AD_User_ID: 1000203, Text_Msg: 'No' })).messages[0].type,
  ).toBe('S');
  // The second choice is the opposite one, and still has to be refused because the activity is
  // already processed.
  expect((await helena(choice, 'PUT', { User_Choice: 'Y', AD_User_ID: 1000203 })).errors).toHaveLength(1);
  // Each count falls by exactly one, so the refused second decision changed nothing.
  expect(await counts(helena)).toEqual([notes - 1, activities - 1]);
});

// Tries the deletion as another user first, then as the owner. The list in between shows that the
// refused attempt left the favourite in place.
it('keeps favourites and notes to their owner', async () => {
  const [nuno, helena] = [await actAs('nuno', 1000013), await actAs('helena', 1000058)];
  const { value } = await nuno('system/v1/AppUserFavourites', 'POST', { ZV_AppMenu_ID: 7, SeqNo: 9999 });
  const path = `system/v1/AppUserFavourites(${value.ZV_AppUserFavourite_ID})`;
  expect((await helena(path, 'DELETE')).errors).toHaveLength(1);
  expect((await nuno('system/v1/AppUserFavourites?$filter=ZV_AppMenu_ID%20eq%207')).value).toHaveLength(1);
  expect((await nuno(path, 'DELETE')).messages[0].type).toBe('S');
  expect((await nuno('system/v1/AppUserFavourites?$filter=ZV_AppMenu_ID%20eq%207')).value).toEqual([]);
});

// The name holds a quote, #, & and %, each of which would break the key in the URL if it were sent
// as it is.
it('gives an uploaded file back under its name', async () => {
  const carla = await actAs('carla', 1000067);
  const file = { Attachment_Name: "Ada's #1 & 100%.txt", Attachment_Data: 'SGk=', AD_Table_ID: 1, Record_ID: 2 };
  const { value } = await carla('system/v1/Attachments', 'POST', file);
  // The quote is doubled first, as OData wants it inside a string. encodeURIComponent leaves
  // quotes alone but turns "#1" into "%231".
  const name = encodeURIComponent(file.Attachment_Name.replaceAll("'", "''"));
  const key = `AD_Attachment_ID=${value.AD_Attachment_ID},Attachment_Name='${name}'`;
  expect((await carla(`system/v1/Attachments(${key})`)).value).toMatchObject(file);
});

// Walks through the whole reset without signing in: ways, code, check, change. The code is taken
// from the console, where the server prints it, and the spy also keeps it out of the test output.
it('sets a forgotten password by a code that works once', async () => {
  const print = vi.spyOn(console, 'log').mockImplementation(() => undefined);
  const user = 'nuno@zv.example.com';
  const filter = `$filter=App_Value eq 'APP1' and User eq '${user}'`;
  const ways = (await call(`system/v1/ForgotPasswordNotificationTypes?${encodeURI(filter)}`)).body.value;
  const way = { ZV_NotificationMethod_ID: ways[0].ZV_NotificationMethod_ID, User: user };
  await call('system/v1/UserTempPasswords', undefined, { method: 'POST', body: way });
  const code = /\d{6}$/.exec(print.mock.calls[0][0])![0];
  print.mockRestore();

  const reset = await call('system/v1/ResetPasswords', undefined, { method: 'POST', body: { Code: code, User: user } });
  const body = { Old_Password: reset.body.value.Code, New_Password: 'a new password' };
  // A function, so that the same request can be sent twice. The second one fails because the first
  // has used up the code.
  const change = () => call(`system/v1/Passwords('${reset.body.value.User}')`, undefined, { method: 'PUT', body });
  expect((await change()).body.errors).toEqual([]);
  expect((await change()).body.errors).toHaveLength(1);
  // The former password has to stop working before the new one is tried.
  expect((await signIn('nuno')).error_description).toBe('invalid_credentials');
  const again = await access('token', { username: user, password: 'a new password', grant_type: 'password' });
  expect(again.status).toBe(200);
});

it('offers the menu of the role and refuses the routes outside it', async () => {
  // The route contains a #, which would end the query if it were not encoded.
  const inbox = encodeURIComponent("URL eq '/#/app/c2087645-b9f6-4c41-84da-c1a87ca3f7c8'");
  const [carla, helena] = [await actAs('carla', 1000067), await actAs('helena', 1000058)];
  expect((await carla(`system/v1/AppTransactions?$filter=${inbox}`)).value).toEqual([]);
  expect((await helena(`system/v1/AppTransactions?$select=ZV_AppTrx_ID&$filter=${inbox}`)).value).toHaveLength(1);
  // The inbox can sit at any depth of the tree, so the test searches the whole answer as text for
  // the start of the entry's uu.
  expect(JSON.stringify(await helena('system/v1/AppMenus?$filter=ZV_App_ID%20eq%201000000'))).toContain('928d1aa6');
});
