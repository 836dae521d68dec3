// @vitest-environment node
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { type StandIn, startStandIn } from './server';
import { clientOf } from './testing';

let standIn: StandIn;

beforeAll(async () => {
  standIn = await startStandIn();
});
afterAll(() => standIn.close());
// One server serves all tests here, so what one of them changes, such as Tiago's default role,
// mustn't reach the next.
beforeEach(() => standIn.reset());

/**
 * `standIn` is still unset when this line runs, because `beforeAll` assigns it later. Hence a
 * function is passed, not the value.
 */
const { access, call, signIn } = clientOf(() => standIn);
const consultant = 1000013;

describe('signing in', () => {
  // The status is 401 in each case, so only the description tells the reasons apart. Paulo's
  // password is the right one, but his account is marked as expired.
  it.each([
    ['a wrong password', { username: 'nuno', password: 'guess', grant_type: 'password' }, 'invalid_credentials'],
    ['an expired password', { username: 'paulo', password: 'paulo-2024', grant_type: 'password' }, 'password_expired'],
    ['another client', { client_secret: 'guess', grant_type: 'password' }, 'unknown_client'],
    ['an unknown refresh token', { refresh_token: 'null', grant_type: 'refresh_token' }, 'invalid_refresh_token'],
  ])('refuses %s', async (_, options, description) => {
    const { status, body } = await access('token', options);
    expect([status, body.error_description]).toEqual([401, description]);
  });

  it('renews expired tokens once, and revoked ones never', async () => {
    const first = await signIn('nuno');
    // After this the access token is refused, while the refresh token can still be exchanged.
    standIn.expireTokens();
    const refused = await call('system/v1/Apps', first.access_token, { role: consultant });
    expect([refused.status, refused.body.errors[0].type]).toEqual([401, expect.stringContaining('oauth')]);
    // This request is sent twice. The first exchange uses up the refresh token, so the second gets
    // 401.
    const renew = { refresh_token: first.refresh_token, grant_type: 'refresh_token' };
    const second = (await access('token', renew)).body;
    expect((await call('system/v1/Apps', second.access_token, { role: consultant })).status).toBe(200);
    expect((await access('token', renew)).status).toBe(401);
    // Both tokens go into one call, separated by a comma.
    await access('revoke', { token: `${second.access_token},${second.refresh_token}` });
    expect((await call('system/v1/Apps', second.access_token, { role: consultant })).status).toBe(401);
  });
});

describe('a signed-in user', () => {
  // Nuno sends all of these, and his only role is consultant: 1000000 is the administrator's role,
  // and 1000201 is Carla. Her profile is answered with 404, not 403, as if it didn't exist.
  it.each([
    ['no role', 'system/v1/Apps', {}, 400],
    ["somebody else's role", 'system/v1/Apps', { role: 1000000 }, 403],
    ['an unknown entity', 'system/v1/Nothing', { role: consultant }, 404],
    ["somebody else's profile", 'system/v1/UserBasicProfiles(1000201)', {}, 404],
    ['a query that says nothing', 'system/v1/Apps?$filter=Value%20eq', { role: consultant }, 400],
    ['a field that is missing', 'system/v1/Apps?$filter=Colour%20eq%201', { role: consultant }, 400],
  ])('is refused with %s', async (_, path, more, status) => {
    const { access_token: token } = await signIn('nuno');
    const answer = await call(path, token, more);
    expect(answer.status).toBe(status);
    expect(answer.body.errors[0].message).toBeTruthy();
  });

  it('finds the chosen role again', async () => {
    const { access_token: token, user_id: id } = await signIn('tiago');
    const profile = `system/v1/UserBasicProfiles(${id})`;
    // Tiago has two roles and starts without a default, so null here shows that the later value
    // comes from the PUT.
    expect((await call(profile, token)).body.value.Default_Role_ID).toBeNull();
    await call(profile, token, { method: 'PUT', body: { Default_Role_ID: consultant } });
    expect((await call(profile, token)).body.value.Default_Role_ID).toBe(consultant);
  });
});

it('fails as often as it is told to', async () => {
  // The pattern covers `AppInitialConfigurations`. With `times: 1` the first call gets 503 and the
  // second 200, which is why the loop awaits them one after the other.
  standIn.disturb({ entity: 'AppInitial*', status: 503, times: 1 });
  const statuses = [];
  for (let i = 0; i < 2; i++) statuses.push((await call('system/v1/AppInitialConfigurations')).status);
  expect(statuses).toEqual([503, 200]);
});

it('drops the connection in the middle of an upload', async () => {
  const { access_token: token } = await signIn('nuno');
  standIn.disturb({ entity: 'Attachments', cut: 'half way', times: 1 });
  const body = { Attachment_Name: 'large.txt', Attachment_Data: 'A'.repeat(3_000_000) };
  const upload = () => call('system/v1/Attachments', token, { role: consultant, method: 'POST', body });
  // A cut connection yields no status, so the call itself rejects. The disturbance is then used
  // up, and the same upload succeeds.
  await expect(upload()).rejects.toThrow();
  expect((await upload()).status).toBe(201);
});
