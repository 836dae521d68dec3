import type { StandIn } from './server';

/** Functions with which the tests of areas sign in to a stand-in and call it. */
export function clientOf(standIn: () => StandIn) {
  async function access(path: string, options: Record<string, string>) {
    const environment = await (await fetch(`${standIn().url}/environment.json`)).json();
    const query = new URLSearchParams({
      client_id: environment.client,
      client_secret: environment.password,
      ...options,
    });
    const response = await fetch(`${standIn().url}/oauth2/v1/${path}?${query}`, { method: 'POST' });
    return { status: response.status, body: await response.json() };
  }

  async function call(path: string, token?: string, more: { role?: number; method?: string; body?: unknown } = {}) {
    const response = await fetch(`${standIn().url}/api/odata/${path}`, {
      method: more.method ?? 'GET',
      headers: {
        ...(token ? { Authorization: `Bearer ${token}` } : {}),
        ...(more.role ? { RoleID: String(more.role) } : {}),
      },
      body: more.body ? JSON.stringify(more.body) : undefined,
    });
    return { status: response.status, body: await response.json() };
  }

  async function signIn(login: string) {
    const { password = '' } = standIn().people.find((person) => person.login === login) ?? {};
    return (await access('token', { username: login, password, grant_type: 'password' })).body;
  }

  /** Signs in and returns a function that sends calls as this user in this role. It returns the body of the answer. */
  async function actAs(login: string, role: number) {
    const { access_token: token } = await signIn(login);
    return async (path: string, method = 'GET', body?: unknown) =>
      (await call(path, token, { role, method, body })).body;
  }

  return { access, call, signIn, actAs };
}
