import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as pause } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import { areas } from './areas';
import { sampleSheet } from './company-sheet';
import { Backend } from './engine/backend';
import { type Disturbance, Disturbances } from './engine/disturbances';
import { Files } from './engine/files';
import { decoded, readOptions } from './engine/query';
import { notFound, Refusal } from './engine/refusals';
import { languageOf, toJson } from './engine/texts';
import { client, GrantRefusal } from './engine/tokens';
import { type SampleUser, sampleUsers } from './firm';

export type { Disturbance } from './engine/disturbances';

/** One call as a test sees it. */
export interface LoggedRequest {
  method: string;
  /** The decoded path without the query, such as "/api/odata/zv/v1/Supports(7)". */
  path: string;
  /**
   * Name of the entity, such as "Supports"; "token" or "revoke" for the access endpoint; for REST calls the path after
   * /api/rest/.
   */
  entity: string;
  /** The decoded query options, such as { $filter: "Name eq 'A&B'" }. */
  query: Record<string, string>;
  headers: Record<string, string | undefined>;
  body: any;
  status: number;
  /** Whether the answer contained errors, which it can even with a status of success. */
  refused?: boolean;
}

export interface StandInOptions {
  /** The port to listen on; by default any free one. */
  port?: number;
  /**
   * The address to listen on. By default it is a number, because the name "localhost" has to be looked up, and a lost answer to
   * that would hold a test up for seconds.
   */
  host?: 'localhost' | '127.0.0.1';
  /** The folder of the built portal. */
  dist?: string;
  /**
   * Sends the portal's files compressed, as a web server in production does. Compressing them takes seconds, so it is off by
   * default.
   */
  compressed?: boolean;
  seed?: number;
}

export interface StandIn {
  url: string;
  port: number;
  /** The sample users, with their passwords. */
  people: readonly SampleUser[];
  /** The latest calls to the backend, oldest first. */
  requests: LoggedRequest[];
  /** Makes calls fail or slows them down, until `calm` is called. */
  disturb(disturbance: Disturbance): void;
  calm(): void;
  /** Ends the access tokens; with "all", the refresh tokens too. */
  expireTokens(which?: 'access' | 'all'): void;
  /** Discards all changes and begins with new sample data. Everybody is signed out. */
  reset(): void;
  close(): Promise<void>;
}

/**
 * An empty page on which a test can fill the browser's storage before the portal starts. Without an icon, the browser would
 * request one and report it missing.
 */
const BLANK = '<link rel="icon" href="favicon.svg" />';

export async function startStandIn(options: StandInOptions = {}): Promise<StandIn> {
  const { port = 0, host = '127.0.0.1', dist, compressed, seed = 1 } = options;
  let backend = new Backend(areas, seed);
  const disturbances = new Disturbances();
  const requests: LoggedRequest[] = [];
  const files = dist ? new Files(dist, compressed) : null;
  const chat = new Files(fileURLToPath(new URL('./chat', import.meta.url)));

  const standIn: StandIn = {
    url: '',
    port,
    people: sampleUsers,
    requests,
    disturb: (disturbance) => disturbances.add(disturbance),
    calm: () => disturbances.clear(),
    expireTokens: (which = 'access') => backend.tokens.expire(which),
    reset: () => {
      backend = new Backend(areas, seed);
      disturbances.clear();
      requests.length = 0;
    },
    close: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };

  async function handle(request: IncomingMessage, response: ServerResponse) {
    // No connection is used twice: browsers quietly repeat a call that fails on a used one, so a cut would go unnoticed.
    response.shouldKeepAlive = false;
    const { pathname, search } = new URL(request.url ?? '/', 'http://stand-in');
    const isCall = /^\/(api|oauth2)\//.test(pathname);
    if (isCall) allowOtherPages(request, response);
    else response.setHeader('Content-Security-Policy', contentPolicy(standIn.url));
    if (request.method === 'OPTIONS') response.writeHead(204).end();
    else if (isCall) await serveCall(pathname, search.slice(1), request, response);
    else if (pathname.startsWith('/__stand-in')) await serveControl(pathname, request, response);
    else if (pathname === '/environment.json') send(response, 200, JSON.stringify(environment(standIn.url)));
    else if (pathname === '/blank') response.writeHead(200, { 'Content-Type': 'text/html' }).end(BLANK);
    else if (pathname === '/samples/companies.xlsx')
      response.writeHead(200, { 'Content-Type': 'application/octet-stream' }).end(sampleSheet());
    else if (/^\/chat\/apps\/config-\w+\.js$/.test(pathname)) await chat.send('widget.js', request, response);
    else if (!(await files?.send(decoded(pathname), request, response))) {
      response.writeHead(404, { 'Content-Type': 'text/plain' }).end('There is no such file. Is the portal built?');
    }
  }

  async function serveCall(pathname: string, search: string, request: IncomingMessage, response: ServerResponse) {
    // A reset replaces the backend. A slow call that began before it keeps the old one, so as not to touch the new data.
    const called = backend;
    const path = decoded(pathname);
    const entity = /^\/api\/odata\/\w+\/v\d+\/(\w+)/.exec(path)?.[1] ?? path.replace(/^\/(api\/rest|oauth2\/v1)\//, '');
    const method = request.method ?? 'GET';
    const met = disturbances.meet(entity, method);
    const headers = request.headers as Record<string, string | undefined>;
    const logged: LoggedRequest = { method, path, entity, query: {}, headers, body: null, status: 0 };
    requests.push(logged);
    if (requests.length > 2000) requests.shift();
    // An upload is cut only after a moment, so that the page can show some progress first.
    if (met.cut === 'half way') await pause(200);
    if (met.cut && met.cut !== 'before the answer') return void request.socket.destroy();
    const text = await readBody(request);
    if (met.slow) await pause(met.slow);

    const { status, body } = answerTo(() => {
      logged.query = readOptions(search);
      logged.body = text ? parseJson(text) : null;
      if (met.status)
        throw new Refusal(met.status, 'com.zv.tessera.server', String(met.status), 'The server is disturbed.');
      if (met.errors) throw new Refusal(200, 'com.zv.tessera.rule', '001', met.errors);
      if (path === '/oauth2/v1/token') return called.tokens.grant(logged.query);
      if (path === '/oauth2/v1/revoke') return called.tokens.revoke(logged.query) ?? {};
      return called.answer({ method, path, options: logged.query, headers, body: logged.body });
    });
    logged.status = status === 200 && method === 'POST' && path.startsWith('/api/odata/') ? 201 : status;
    logged.refused = status !== 200 || !!(body as { errors?: unknown[] } | null)?.errors?.length;
    if (met.cut) return void request.socket.destroy();
    send(response, logged.status, toJson(body, languageOf(headers['language'])));
  }

  async function serveControl(pathname: string, request: IncomingMessage, response: ServerResponse) {
    if (request.method === 'GET') {
      if (pathname.endsWith('/requests')) return send(response, 200, JSON.stringify(requests));
      throw notFound(pathname);
    }
    const { expire, calm, reset, ...disturbance } = parseJson(await readBody(request)) as Record<string, any>;
    if (reset) standIn.reset();
    if (calm) standIn.calm();
    if (expire) standIn.expireTokens(expire);
    if (Object.keys(disturbance).length) standIn.disturb(disturbance);
    send(response, 200, '{}');
  }

  const server = createServer((request, response) => {
    handle(request, response).catch((error) => {
      const { status, body } = answerTo(() => {
        throw error;
      });
      if (!response.headersSent) send(response, status, toJson(body, 'en_US'));
    });
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, host, resolve);
  });
  standIn.port = (server.address() as AddressInfo).port;
  standIn.url = `http://${host}:${standIn.port}`;
  return standIn;
}

/**
 * Runs a call. A refusal becomes its status and error envelope; any other error is a fault in an area's code and becomes a 500
 * with its message.
 */
function answerTo(run: () => unknown): { status: number; body: unknown } {
  try {
    return { status: 200, body: run() };
  } catch (error) {
    if (error instanceof GrantRefusal) {
      return { status: 401, body: { error: error.error, error_description: error.description } };
    }
    if (error instanceof Refusal) return { status: error.status, body: { errors: error.errors } };
    console.error(error);
    const refusal = new Refusal(500, 'com.zv.tessera.server', '500', String(error));
    return { status: 500, body: { errors: refusal.errors } };
  }
}

function environment(url: string) {
  return {
    title: 'ZV App | by ZV Company',
    description: 'ZV App',
    client: client.id,
    password: client.secret,
    api_url: url,
    access_url: url,
    source_system: 'zvapp',
    timeout: '30000',
    api_key: '',
    auth_domain: '',
    database_url: '',
    storage_bucket: '',
    messaging_sender_id: '',
    analytics_id: '',
    more_info_url: 'https://help.example.com/errors',
    support_email: 'support@zv.example.com',
    support_phones: '+55 11 5550-0100, +57 1 555 0100',
    support_site: 'https://help.example.com',
    ticket_help_url: 'https://help.example.com/tickets',
    brisvale_help_url: 'https://help.example.com/brisvale',
    indicators_help_url: 'https://help.example.com/indicators',
    request_template_url: 'https://files.example.com/purchase-template',
  };
}

/**
 * The content security policy that docs/deployment.md recommends, so that every browser test runs under it. It names the
 * backend's address, because the pages may be opened under another name of this machine ("localhost" for "127.0.0.1").
 */
const contentPolicy = (backend: string) =>
  `default-src 'self' ${backend}; style-src 'self' 'unsafe-inline'; img-src 'self' data: blob: https:; ` +
  "object-src 'none'; base-uri 'self'";

/** Allows calls from pages at another address. While developing, the portal is served from one. */
function allowOtherPages(request: IncomingMessage, response: ServerResponse) {
  response.setHeader('Access-Control-Allow-Origin', '*');
  response.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, DELETE');
  response.setHeader('Access-Control-Allow-Headers', request.headers['access-control-request-headers'] ?? '*');
}

function send(response: ServerResponse, status: number, json: string) {
  response.writeHead(status, { 'Content-Type': 'application/json; charset=utf-8', 'Cache-Control': 'no-store' });
  response.end(json);
}

async function readBody(request: IncomingMessage): Promise<string> {
  const parts: Buffer[] = [];
  for await (const part of request) parts.push(part);
  return Buffer.concat(parts).toString('utf8');
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw new Refusal(400, 'com.zv.tessera.odata', '400', "The body isn't JSON.");
  }
}
