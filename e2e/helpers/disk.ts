import { test } from '@playwright/test';
import { utimesSync, writeFileSync } from 'node:fs';

let seconds = 1_700_000_000;

/** Writes a real file, so that browsers notice when it is changed after it was picked. Returns its path. */
export function writeToDisk(name: string, content: string | Buffer): string {
  const path = test.info().outputPath(name);
  writeFileSync(path, content);
  // Browsers compare the times of changes in whole seconds.
  utimesSync(path, ++seconds, seconds);
  return path;
}
