// npm test: runs all checks and tests. With --browser-only it runs only the browser tests. Other arguments go to Playwright.
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { findBrowser } from './browser.mjs';
import { Stop, build, files, install, main, npm, root, run, say, seconds } from './workspace.mjs';

const tests = files(join(root, 'e2e')).filter((file) => file.endsWith('.e2e.ts'));
const results = { unit: join(root, 'test-results/unit.json'), browser: join(root, 'test-results/browser.json') };
const browserOnly = process.argv.includes('--browser-only');
const forPlaywright = process.argv.slice(2).filter((argument) => argument !== '--browser-only');

main(async () => {
  await install();
  for (const file of Object.values(results)) rmSync(file, { force: true });
  const builds = step('Builds', buildPages);
  const checks = browserOnly ? [] : [step('Types', types), step('Lint', lint), step('Unit tests', unitTests)];
  const passed = await Promise.all([builds, ...checks]);
  const counts = [unitCounts()];
  if (await builds) {
    passed.push(await step('Browser tests', browserTests));
    counts.push(browserCounts());
  }
  const sum = (name) => counts.reduce((total, count) => total + count[name], 0);
  say(`\n${sum('passed')} passed, ${sum('failed')} failed`);
  process.exitCode = passed.every(Boolean) ? 0 : 1;
});

/**
 * Runs one step of the command, and prints a line with its result. If the step has failed, its output is printed before that.
 */
async function step(name, work) {
  const started = Date.now();
  let output = '';
  let ok = true;
  try {
    ({ ok = true, output = '' } = (await work()) ?? {});
  } catch (error) {
    if (!(error instanceof Stop)) throw error;
    [ok, output] = [false, error.message];
  }
  if (!ok && output) say(`\n${output}\n`);
  say(`${ok ? '✔' : '✖'} ${name} (${seconds(started)})`);
  return ok;
}

const types = () => npm(['run', 'types']);
const lint = () => npm(['run', 'lint']);
const unitTests = () =>
  npm(['run', 'unit', '--', '--reporter=default', '--reporter=json', `--outputFile.json=${results.unit}`]);

async function buildPages() {
  const chosen = chosenTests().map((file) => readFileSync(file, 'utf8'));
  const ofGallery = chosen.filter((test) => /\bgallery: true\b/.test(test)).length;
  const wanted = [ofGallery < chosen.length && 'production', ofGallery > 0 && 'gallery'].filter(Boolean);
  await Promise.all((browserOnly ? wanted : ['production', 'gallery']).map((configuration) => build(configuration)));
}

/** The browser tests that the arguments name by the beginning of their path in e2e/. Without such an argument, all of them. */
function chosenTests() {
  const named = tests.filter((file) => forPlaywright.some((argument) => names(argument, file)));
  return named.length ? named : tests;
}

function names(argument, file) {
  return file.startsWith(join(root, 'e2e', argument.replace(/:\d+$/, '')));
}

/**
 * Adds "e2e." to an argument that names a path; the dot fits the slash of any system. Playwright searches whole paths, so the
 * argument alone could match the name of the repository's own folder.
 */
function withFolder(argument) {
  return tests.some((file) => names(argument, file)) ? `e2e.${argument}` : argument;
}

async function browserTests() {
  const playwright = [join(root, 'node_modules/@playwright/test/cli.js'), 'test'];
  const reporter = `--reporter=${browserOnly ? 'list' : 'dot'},json`;
  const env = { PORTAL_BROWSER: await findBrowser(), PLAYWRIGHT_JSON_OUTPUT_FILE: results.browser };
  const result = await run(process.execPath, [...playwright, reporter, ...forPlaywright.map(withFolder)], {
    show: true,
    env,
  });
  return { ...result, output: 'To see a test step by step, record it: npm run e2e -- FOLDER/FILE:LINE --trace on' };
}

function unitCounts() {
  const { numPassedTests = 0, numFailedTests = 0 } = report(results.unit);
  return { passed: numPassedTests, failed: numFailedTests };
}

function browserCounts() {
  const { expected = 0, flaky = 0, unexpected = 0 } = report(results.browser).stats ?? {};
  return { passed: expected + flaky, failed: unexpected };
}

const report = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {});
