import { createRequire } from 'node:module';
import type { Row } from './area';
import { type Language, spoken } from './engine/texts';

/** Turns rows into the lines of a table. The first line has the names of the fields. */
const tableOf = (rows: Row[]): unknown[][] => [Object.keys(rows[0] ?? {}), ...rows.map((row) => Object.values(row))];

/** Creates a CSV file from rows, as the backend does for downloads. */
export function csvFile(name: string, rows: Row[], language: Language = 'en_US'): Row {
  const cell = (value: unknown) => `"${String(spoken(value, language) ?? '').replaceAll('"', '""')}"`;
  const text = tableOf(rows)
    .map((line) => line.map(cell).join(';'))
    .join('\r\n');
  return { File_Name: `${name}.csv`, File_Content: Buffer.from(`\ufeff${text}`).toString('base64') };
}

// The two libraries are large and most runs never need them, so they are loaded only when such a file is requested.
const load = createRequire(import.meta.url);

/** Creates a PDF with these lines, the first as its heading. Long lines wrap, and pages are added as needed. */
export function pdfFile(name: string, lines: unknown[], language: Language = 'en_US'): Row {
  const { jsPDF } = load('jspdf') as typeof import('jspdf');
  const pdf = new jsPDF();
  let y = 25;
  lines.forEach((line, index) => {
    pdf.setFontSize(index ? 11 : 16);
    for (const part of pdf.splitTextToSize(String(spoken(line, language) ?? ''), 170)) {
      if (y > 275) {
        pdf.addPage();
        y = 25;
      }
      pdf.text(part, 20, y);
      y += index ? 6 : 10;
    }
  });
  return { File_Name: `${name}.pdf`, File_Content: Buffer.from(pdf.output('arraybuffer')).toString('base64') };
}

/** Creates a spreadsheet with a single sheet from these lines of cells. Numbers stay numbers. */
export function xlsxFile(name: string, lines: unknown[][], language: Language = 'en_US', sheetName = 'data'): Row {
  const { utils, write } = load('@e965/xlsx') as typeof import('@e965/xlsx');
  const sheet = utils.aoa_to_sheet(lines.map((cells) => cells.map((cell) => spoken(cell, language))));
  const content = write(utils.book_new(sheet, sheetName), { type: 'base64', bookType: 'xlsx' });
  return { File_Name: `${name}.xlsx`, File_Content: content };
}

/** Creates a spreadsheet from rows, as the backend does for downloads. */
export const sheetFile = (name: string, rows: Row[], language: Language): Row =>
  xlsxFile(name, tableOf(rows), language);
