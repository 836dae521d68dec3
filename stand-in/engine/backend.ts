/*
 * Sends a request by its path to what answers it: OData addresses lead to a table of the store,
 * paths under `/api/rest/` to a handler of an area, and other paths are refused as not found. Both
 * ways first build a `Call`, which settles who asks, in which role and with which query. A refusal
 * at any step is thrown and ends the request. The store and the tokens are created once and shared
 * by all requests to the same backend.
 */
import { type Person, roleById } from '../firm';
import { Answer, type Area, type Call } from './entity';
import { namedValues } from './filter';
import { belonging, readAddress, readKey, serve } from './odata';
import { parseQuery } from './query';
import { notFound, Refusal } from './refusals';
import { Store, type Table } from './store';
import { languageOf, t } from './texts';
import { Tokens } from './tokens';

export interface Request {
  method: string;
  /** The decoded path, without the query. */
  path: string;
  options: Record<string, string>;
  headers: Record<string, string | undefined>;
  body: unknown;
}

const nobody: Person = {
  id: 0,
  login: '',
  password: '',
  name: '',
  email: '',
  phone: null,
  phone2: null,
  description: '',
  roles: [],
  defaultRole: null,
  partner: 0,
  manager: null,
};

/** The backend without its network side: `answer` returns the answer to a request or throws a refusal. */
export class Backend {
  readonly store: Store;
  readonly tokens: Tokens;

  constructor(areas: Record<string, Area>, seed: number) {
    this.store = new Store(areas, seed);
    this.tokens = new Tokens(this.store.people);
  }

  answer(request: Request): unknown {
    // The prefix matches in any case, and the segment is lowered for the lookup:
    // `/api/odata/ZV/v1/Name(7)` gives "zv" and "Name(7)".
    const odata = /^\/api\/odata\/(system|zv)\/v1\/(.+)$/is.exec(request.path);
    if (odata) return this.odata(odata[1].toLowerCase(), odata[2], request);
    const rest = /^\/api\/rest\/(.+)$/s.exec(request.path);
    if (rest) return this.rest(rest[1], request);
    throw notFound(request.path);
  }

  private odata(segment: string, address: string, request: Request) {
    const { name, key, members } = readAddress(address);
    const table = this.table(segment, name);
    if (!members) return serve(request.method, table, this.call(request, table, key));
    // For an address that goes on from a row to its members, the first table only explains the
    // key. The key narrows the second table here, and the call itself is then built without one,
    // as for a collection.
    const others = belonging(this.table(segment, members), readKey(key, table));
    return serve(request.method, others, this.call(request, others));
  }

  private table(segment: string, name: string): Table {
    const table = this.store.table(segment, name);
    if (!table) throw notFound(`${segment}/${name}`);
    return table;
  }

  private rest(path: string, request: Request) {
    // The whole rest of the path is the lookup key, so it has to match exactly. If several areas
    // have the same path, the first one listed answers.
    const handler = this.store.listAreas().find((area) => area.rest?.[path])?.rest?.[path];
    if (!handler) throw notFound(path);
    const result = handler(this.call(request));
    return result instanceof Answer ? { ...result.body(), errors: [] } : result;
  }

  private call(request: Request, table?: Table, key: string | null = null): Call {
    const { open, plainSelect } = table?.entity ?? {};
    const user = open === 'all' ? nobody : this.tokens.personOf(request.headers['authorization']);
    // Open entities get a fixed role, so the header `RoleID` isn't read and the empty roles of
    // `nobody` are never checked. Calls without a table, as from `rest`, need both a user and a
    // role.
    const role = open ? { name: 'customer' as const, id: 0, title: '' } : roleOf(user, request.headers['roleid']);
    const { select, ...options } = request.options;
    // With `plainSelect`, `{ select: 'Name' }` is parsed as `{ $select: 'Name' }`, and the plain
    // form wins if both are given.
    const query = parseQuery(plainSelect && select ? { ...options, $select: select } : request.options);
    return {
      store: this.store,
      user,
      role,
      language: languageOf(request.headers['language']),
      headers: request.headers,
      key: table ? readKey(key, table) : {},
      query,
      named: namedValues(query.filter),
      body: (request.body ?? {}) as Call['body'],
    };
  }
}

function roleOf(user: Person, header: string | undefined) {
  // The text "null" counts as a missing header and gives 400. An unknown role, or one that the
  // user doesn't have, gives 403.
  if (!header || header === 'null') {
    const text = t('The header RoleID is missing.', 'Falta o cabeçalho RoleID.', 'Falta el encabezado RoleID.');
    throw new Refusal(400, 'missing_parameter_header', '001', text);
  }
  const role = roleById(header);
  if (!role || !user.roles.includes(role.name)) {
    const text = t("You don't have this role.", 'Você não tem este perfil.', 'Usted no tiene este rol.');
    throw new Refusal(403, 'com.zv.tessera.access', '403', text);
  }
  return role;
}
