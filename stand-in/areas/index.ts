import { readdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import type { Area } from '../area';

const files = readdirSync(fileURLToPath(new URL('.', import.meta.url)), { recursive: true, encoding: 'utf8' })
  .map((file) => file.replaceAll('\\', '/'))
  .filter((file) => file.includes('/') && file.endsWith('.ts') && !file.endsWith('.spec.ts'))
  .sort();

/** All areas, by the path of their file. Every file in the folders below this one that exports an `area` is found by itself. */
export const areas: Record<string, Area> = {};
for (const file of files) {
  const { area } = (await import(/* @vite-ignore */ `./${file}`)) as { area?: Area };
  if (area) areas[file] = area;
}
