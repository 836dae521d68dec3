// Functions that all commands of this folder share. They may use only Node's own modules, as nothing else may be installed yet.
import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, readdirSync, statSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:net';
import { join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));

/** The output folder of each build configuration in angular.json. */
export const builds = { production: join(root, 'dist'), gallery: join(root, '.angular/gallery') };

export const say = (text = '') => console.log(text);

/** An error whose message tells the user everything, so that it is shown without a stack. */
export class Stop extends Error {}

/** Runs a command's main function. If that fails, it shows the error and ends with exit code 1. */
export async function main(command) {
  try {
    checkNode();
    await command();
  } catch (error) {
    console.error(error instanceof Stop ? `\n${error.message}` : error);
    process.exit(1);
  }
}

function checkNode() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  const tooOld = major < 20 || (major === 20 && minor < 19) || (major === 22 && minor < 12);
  if (tooOld)
    throw new Stop(`This needs Node 20.19 or later (of version 22: 22.12). You have ${process.versions.node}.`);
}

/**
 * Runs npm and returns its output; with `show`, the output is printed at once instead. It uses the same npm that has started
 * this command, because a plain "npm" can't be started as a program on every system.
 */
export function npm(args, { show = false, env = {} } = {}) {
  const self = process.env.npm_execpath;
  const [program, first] = self ? [process.execPath, [self]] : ['npm', []];
  return run(program, [...first, ...args], { show, env, shell: !self && process.platform === 'win32' });
}

export function run(program, args, { show = false, env = {}, shell = false, folder = root } = {}) {
  return new Promise((resolve, reject) => {
    const started = Date.now();
    const stdio = show ? 'inherit' : ['ignore', 'pipe', 'pipe'];
    const child = spawn(program, args, { cwd: folder, env: { ...process.env, ...env }, shell, stdio });
    let output = '';
    for (const stream of [child.stdout, child.stderr]) stream?.on('data', (data) => (output += data));
    child.on('error', reject);
    child.on('close', (code) => resolve({ ok: code === 0, output: output.trim(), time: seconds(started) }));
  });
}

export const seconds = (since) => `${((Date.now() - since) / 1000).toFixed(1)} s`;

/** Installs the dependencies, unless those of the lock file are installed already. */
export async function install() {
  if (installed()) return;
  say('Installing the dependencies, once, for about half a minute …');
  const result = await npm(['ci', '--include=dev', '--no-audit', '--no-fund', '--loglevel=error']);
  if (!result.ok) throw new Stop(`${result.output}\n\nThe dependencies could not be installed (npm ci); see above.`);
  say(`Dependencies installed (${result.time}).`);
}

function installed() {
  const packages = (file) => JSON.parse(readFileSync(join(root, file), 'utf8')).packages;
  if (!existsSync(join(root, 'node_modules/.package-lock.json'))) return false;
  const present = packages('node_modules/.package-lock.json');
  // Optional packages may be missing, because they contain programs for other systems.
  return Object.entries(packages('package-lock.json')).every(
    ([path, wanted]) => !path || wanted.optional || present[path]?.version === wanted.version,
  );
}

/** Builds the portal, unless its sources haven't changed since the last build. Returns the output folder. */
export async function build(configuration = 'production') {
  const folder = builds[configuration];
  const stamp = join(folder, '.sources');
  const sources = fingerprint();
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === sources) return folder;
  const name = configuration === 'gallery' ? 'the gallery of widgets' : 'the portal';
  say(`Building ${name} …`);
  const result = await npm(['run', 'build', '--', '--configuration', configuration]);
  if (!result.ok) throw new Stop(`${result.output}\n\n${name} could not be built; see above.`);
  writeFileSync(stamp, sources);
  say(`Built ${name} (${result.time}).`);
  return folder;
}

function fingerprint() {
  const hash = createHash('sha256');
  for (const path of [
    'package-lock.json',
    '.browserslistrc',
    'angular.json',
    'tsconfig.json',
    'tsconfig.app.json',
    'public',
    'src',
  ]) {
    for (const file of files(join(root, path))) {
      if (!file.endsWith('.spec.ts')) hash.update(relative(root, file)).update('\0').update(readFileSync(file));
    }
  }
  return hash.digest('hex');
}

/** Returns all files in a folder and its subfolders. The path may also be that of a single file. */
export function files(path) {
  if (statSync(path).isFile()) return [path];
  return readdirSync(path, { withFileTypes: true, recursive: true })
    .filter((entry) => entry.isFile())
    .map((entry) => join(entry.parentPath, entry.name))
    .sort();
}

/** Returns the first free port, starting with the wanted one. Prints a note if it is another one. */
export async function freePort(wanted) {
  for (let port = wanted; port < wanted + 100; port++) {
    if (!(await isFree(port))) continue;
    if (port !== wanted) say(`Port ${wanted} is taken by another program; taking ${port}.`);
    return port;
  }
  throw new Stop(`No free port between ${wanted} and ${wanted + 99}. Name another one: PORT=9000 npm start`);
}

// Another program may use the port on all of the machine's addresses, or only on "localhost". Both have to be free.
const isFree = async (port) => (await canListen(port)) && (await canListen(port, 'localhost'));

function canListen(port, host) {
  return new Promise((resolve) => {
    const probe = createServer().once('error', () => resolve(false));
    probe.listen(port, host, () => probe.close(() => resolve(true)));
  });
}
