import { expect, type Page, type Request } from '@playwright/test';

/** A request to the backend as the page sent it, decoded. */
export interface SentRequest {
  method: string;
  /** Entity, REST resource or grant: "Supports" of ".../v1/Supports(12)". */
  entity: string;
  /** "12" of "Supports(12)", else empty. */
  key: string;
  system: string;
  /** The query's clauses, such as `$filter`, in the order sent. */
  query: Record<string, string>;
  headers: Record<string, string>;
  body: any;
}

/** Remembers what a page sends to the backend, and what of it a test has looked at. */
export class SentRequests {
  private readonly sent: SentRequest[] = [];
  private readonly looked = new Set<SentRequest>();

  constructor(page: Page) {
    page.on('request', (request) => {
      const decoded = decode(request);
      if (decoded) this.sent.push(decoded);
    });
  }

  /** Those sent since the last look at this entity; of all entities when none is named. */
  take(entity?: string): SentRequest[] {
    const fresh = this.fresh(entity);
    fresh.forEach((request) => this.looked.add(request));
    return fresh;
  }

  /** The next one not looked at yet; waits for it. */
  async next(entity: string): Promise<SentRequest> {
    await expect.poll(() => this.fresh(entity).length, `a request for ${entity}`).toBeGreaterThan(0);
    const [request] = this.fresh(entity);
    this.looked.add(request);
    return request;
  }

  private fresh(entity?: string): SentRequest[] {
    return this.sent.filter((request) => !this.looked.has(request) && (!entity || request.entity === entity));
  }
}

const surfaces = [
  /\/api\/odata\/(?<system>\w+)\/v\d+\/(?<entity>\w+)(\((?<key>.*)\))?$/,
  /\/api\/rest\/(?<system>\w+)\/\w+\/v\d+\/(?<entity>.+)$/,
  /\/oauth2\/v\d+\/(?<entity>\w+)$/,
];

function decode(request: Request): SentRequest | undefined {
  const [path, query = ''] = request.url().split('?');
  const parts = surfaces.map((surface) => surface.exec(decoded(path))).find(Boolean)?.groups;
  if (!parts) return undefined;
  return {
    method: request.method(),
    entity: parts['entity'],
    key: parts['key'] ?? '',
    system: parts['system'] ?? '',
    query: Object.fromEntries(query.split('&').filter(Boolean).map(clause)),
    headers: request.headers(),
    body: body(request),
  };
}

function clause(text: string): [string, string] {
  const [name, ...value] = text.split('=');
  return [decoded(name), decoded(value.join('='))];
}

/** A text that a page forgot to encode stays as it was sent. */
function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

function body(request: Request): unknown {
  const text = request.postData();
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return text;
  }
}
