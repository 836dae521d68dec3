// Finds the browser for the tests, and installs one where there is none.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { Stop, root, run, say } from './workspace.mjs';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

/** Returns the path of a browser for the tests. If the machine has none, one is installed first. */
export async function findBrowser() {
  const wanted = process.env.PORTAL_BROWSER;
  if (wanted && !starts(wanted)) throw new Stop(`PORTAL_BROWSER names "${wanted}", but that does not start.`);
  return wanted || onPath() || (await downloaded()) || (await install());
}

function onPath() {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const paths = names.flatMap((name) => folders.map((folder) => join(folder, name)));
  return paths.find((path) => existsSync(path) && starts(path));
}

// On some systems, the command "chromium" only tells how to install the browser.
const starts = (path) => spawnSync(path, ['--version'], { stdio: 'ignore', timeout: 30_000 }).status === 0;

async function downloaded() {
  const { chromium } = await import('@playwright/test');
  return existsSync(chromium.executablePath()) ? chromium.executablePath() : undefined;
}

async function install() {
  say('No Chromium or Chrome found; installing one …');
  const tries = [];
  if (existsSync('/etc/debian_version') && process.getuid?.() === 0) {
    const command = 'apt-get update && apt-get install -y chromium';
    tries.push(await run('sh', ['-c', command], { env: { DEBIAN_FRONTEND: 'noninteractive' } }));
    if (onPath()) return onPath();
  }
  const playwright = join(root, 'node_modules/@playwright/test/cli.js');
  tries.push(await run(process.execPath, [playwright, 'install', 'chromium']));
  const path = await downloaded();
  if (path) return path;
  const output = tries.map((attempt) => attempt.output).join('\n\n');
  throw new Stop(
    `${output}\n\nThe browser tests need Chromium or Chrome, and it could not be installed; see above.\n` +
      'Install one so that it is on PATH, or name it: PORTAL_BROWSER=/path/to/chrome npm test',
  );
}
