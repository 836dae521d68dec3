import type { Row } from './area';

const cell = (value: unknown) => `"${String(value ?? '').replaceAll('"', '""')}"`;

/** The file that the backend builds of some rows. */
export function csvFile(name: string, rows: Row[]): Row {
  const lines = [Object.keys(rows[0] ?? {}), ...rows.map((row) => Object.values(row))];
  const text = lines.map((line) => line.map(cell).join(';')).join('\r\n');
  return { File_Name: `${name}.csv`, File_Content: Buffer.from(`\ufeff${text}`).toString('base64') };
}
