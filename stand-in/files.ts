import type { Row } from './area';
import { type Language, spoken } from './engine/texts';

/** The file that the backend builds of some rows. */
export function csvFile(name: string, rows: Row[], language: Language = 'en_US'): Row {
  const cell = (value: unknown) => `"${String(spoken(value, language) ?? '').replaceAll('"', '""')}"`;
  const lines = [Object.keys(rows[0] ?? {}), ...rows.map((row) => Object.values(row))];
  const text = lines.map((line) => line.map(cell).join(';')).join('\r\n');
  return { File_Name: `${name}.csv`, File_Content: Buffer.from(`\ufeff${text}`).toString('base64') };
}
