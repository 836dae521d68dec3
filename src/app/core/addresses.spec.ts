/*
 * Checks that each address in addresses.ts is followed by a comment naming an existing path. Paths
 * are relative, so it must run from the project root.
 */
import { existsSync, readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { ADDRESS } from './addresses';

it('tells behind each address where its code is', () => {
  const lines = readFileSync('src/app/core/addresses.ts', 'utf8').split('\n');
  const lost = Object.entries(ADDRESS).filter(([, address]) => {
    const place = lines.find((line) => line.includes(address))?.split(' // ')[1];
    return !place || !existsSync(`src/app/${place.trim()}`);
  });
  expect(lost).toEqual([]);
});
