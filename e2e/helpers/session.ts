/*
 * Signs a sample user in over HTTP, without a browser, and gathers the entries for the browser's
 * storage. `openSession` first trades the user's password for a token, because the reads of the
 * profile and the app need it in their headers, and finally turns the values into text. An answer
 * with an error status ends the sign-in with an exception that quotes it.
 */
import type { StandIn } from '../../stand-in/server';
import { people, roles, type Person, type RoleName } from '../../stand-in/firm';

export type Language = 'en_US' | 'pt_BR' | 'es_CO';

/** What the portal stores in the browser once somebody has signed in. */
export interface Session {
  local: Record<string, string>;
  session: Record<string, string>;
}

/**
 * Signs a sample user in, and returns what the portal would store for that. `who` is a login, or a role that the user must
 * have.
 */
export async function openSession(standIn: StandIn, who: RoleName | string, language: Language): Promise<Session> {
  const person = sampleUser(who);
  const { client, password } = await read(`${standIn.url}/environment.json`);
  const grant = { username: person.login, password: person.password, client_id: client, client_secret: password };
  const tokens = await read(`${standIn.url}/oauth2/v1/token?${encoded({ ...grant, grant_type: 'password' })}`, {
    method: 'POST',
  });

  // A role name selects that role itself; a login falls back to the person's default role, or else
  // to the first listed.
  const role = roles[who as RoleName] ?? roles[person.defaultRole ?? person.roles[0]];
  const headers = { Authorization: `Bearer ${tokens.access_token}`, RoleID: String(role.id), Language: language };
  const odata = (entity: string) => read(`${standIn.url}/api/odata/system/v1/${entity}`, { headers });
  const [profile, apps] = await Promise.all([
    odata(`UserBasicProfiles(${tokens.user_id})?`),
    odata(`Apps?$filter=${encodeURIComponent("Value eq 'APP1'")}`),
  ]);
  const user = profile.value;
  const group = user.Clients.find((each: any) => each.User_Roles.some((one: any) => one.AD_Role_ID === role.id));
  const local = {
    ...tokens,
    keepSignedIn: 'true',
    language,
    userID: user.AD_User_ID,
    userName: user.Name,
    login: user.LDAPUser,
    imageID: user.AD_Image_ID,
    roleID: role.id,
    clientID: group?.AD_Client_ID,
    ZV_App_ID: apps.value[0].ZV_App_ID,
    ZV_AppVersion: apps.value[0].ZV_AppVersion,
  };
  return { local: texts(local), session: { logged: 'true' } };
}

/**
 * A login is tried first. For a role, somebody who has it by default is preferred to somebody who
 * has it among others.
 */
function sampleUser(who: string): Person {
  const found =
    people.find(({ login }) => login === who) ??
    people.find(({ defaultRole }) => defaultRole === who) ??
    people.find((person) => person.roles.includes(who as RoleName));
  if (found) return found;
  const known = [...Object.keys(roles), ...people.map(({ login }) => login)];
  throw new Error(`Nobody of the sample firm is "${who}"; there are: ${known.join(', ')}`);
}

/**
 * The body is read as text before the status is checked, so that the error can quote answers that
 * aren't JSON.
 */
async function read(url: string, options?: RequestInit): Promise<any> {
  const answer = await fetch(url, options);
  const text = await answer.text();
  if (!answer.ok) throw new Error(`${url} answered ${answer.status}: ${text}`);
  return JSON.parse(text);
}

/**
 * `URLSearchParams` writes 'a b' as 'a+b', which becomes 'a%20b' here. A real plus sign is '%2B'
 * by then and stays intact.
 */
const encoded = (values: Record<string, string>) => new URLSearchParams(values).toString().replaceAll('+', '%20');

const texts = (values: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(values).map(([key, value]) => [key, String(value)]));
