/*
 * Answers requests for files from a folder, with a 304 if the browser's copy is current, or else
 * with the bytes, plain or compressed. Contents stay in memory with their tag until the file's
 * modification time changes, so a rebuilt file is picked up without a restart. Compressed forms
 * are made on first demand and kept with the same entry. If there is no such file, `send` returns
 * false and leaves the response untouched, so the caller can still answer.
 */
import { createHash } from 'node:crypto';
import { readFile, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.webmanifest': 'application/manifest+json',
  '.map': 'application/json; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.woff': 'font/woff',
  '.ttf': 'font/ttf',
};

const compressible = /^(text|application\/(json|manifest)|image\/svg)/;
/**
 * Matches `main-AB12CD34.js`, but neither `main.js` nor `main-AB12CD34.js.map`, which has a second
 * ending.
 */
const hashed = /-[A-Z0-9]{8}\.\w+$/;

interface Served {
  changed: number;
  body: Buffer;
  tag: string;
  /**
   * Holds promises rather than finished buffers, so requests that arrive during a compression wait
   * for the same one.
   */
  packed: Record<string, Promise<Buffer>>;
}

const compress = {
  br: (body: Buffer) => promisify(brotliCompress)(body, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } }),
  gzip: (body: Buffer) => promisify(gzip)(body),
};

/**
 * Serves the files of a folder as a web server in production does. Browsers keep files with a hash in their name for good, and
 * texts are compressed if `compressed` is set.
 */
export class Files {
  private readonly cache = new Map<string, Served>();

  constructor(
    private readonly folder: string,
    private readonly compressed = false,
  ) {}

  async send(path: string, request: IncomingMessage, response: ServerResponse): Promise<boolean> {
    // The slash in front makes the path absolute, so `normalize` drops `..` parts that would climb
    // above the folder: `../../a.js` becomes `/a.js`.
    const file = join(this.folder, normalize(`/${path === '/' ? 'index.html' : path}`));
    const found = await this.read(file);
    if (!found) return false;
    const type = types[extname(file)] ?? 'application/octet-stream';
    response.setHeader('Content-Type', type);
    response.setHeader('ETag', found.tag);
    response.setHeader('Cache-Control', hashed.test(file) ? 'public, max-age=31536000, immutable' : 'no-cache');
    // The headers are set before this, so a 304 carries them too. The tag comes from the
    // uncompressed content and is the same for every encoding.
    if (request.headers['if-none-match'] === found.tag) {
      response.writeHead(304).end();
      return true;
    }
    const body = this.compressed && compressible.test(type) ? await pack(found, request, response) : found.body;
    // The length is that of the bytes sent, after any compression. HEAD gets the same headers
    // without the body.
    response.writeHead(200, { 'Content-Length': body.length });
    response.end(request.method === 'HEAD' ? undefined : body);
    return true;
  }

  private async read(file: string): Promise<Served | null> {
    const info = await stat(file).catch(() => null);
    if (!info?.isFile()) return null;
    const known = this.cache.get(file);
    if (known?.changed === info.mtimeMs) return known;
    const body = await readFile(file);
    const tag = `"${createHash('sha1').update(body).digest('hex')}"`;
    const served = { changed: info.mtimeMs, body, tag, packed: {} };
    this.cache.set(file, served);
    return served;
  }
}

async function pack(found: Served, request: IncomingMessage, response: ServerResponse): Promise<Buffer> {
  // Set even if the plain body goes out, so that caches keep the answers for different encodings
  // apart.
  response.setHeader('Vary', 'Accept-Encoding');
  const accepted = String(request.headers['accept-encoding'] ?? '');
  // The order of this list decides, not the browser's: "gzip, deflate, br" gives br.
  const way = (['br', 'gzip'] as const).find((name) => accepted.includes(name));
  if (!way) return found.body;
  response.setHeader('Content-Encoding', way);
  return (found.packed[way] ??= compress[way](found.body));
}
