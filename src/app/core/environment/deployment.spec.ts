/*
 * Keeps the deployment page in step with the longest call and the browser list that the code uses.
 * Paths are relative, so the tests must run from the project's root.
 */
import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { LONGEST_CALL } from '../backend/http-client.service';

const read = (file: string) => readFileSync(file, 'utf8');
const page = read('docs/deployment.md');

it('tells operators to let the web server wait as long as the portal does', () => {
  expect(page).toContain(`proxy_read_timeout ${LONGEST_CALL / 1000}s;`);
  expect(page).toContain(`up to ${LONGEST_CALL / 60_000} minutes (${LONGEST_CALL / 1000} seconds)`);
});

it('promises the browsers that the portal is built for', () => {
  const promised = page.match(/## Browsers\n\n(.*)/)![1];
  const versions = [...read('.browserslistrc').matchAll(/^(\w+) >= ([\d.]+)/gm)];
  // Without a match the loop would check nothing and the test would pass.
  expect(versions).not.toEqual([]);
  for (const [, browser, version] of versions) {
    const name = browser.replace(/^(Chrome|Firefox)Android$/, '$1');
    expect(promised).toMatch(new RegExp(`${name}( and \\w+)? ${version}\\b`));
  }
});
