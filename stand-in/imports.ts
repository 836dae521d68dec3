import { createRequire } from 'node:module';
import { answer, breaksRule, phrase, type Row, t, type Texts } from './area';
import { xlsxFile } from './files';

const load = createRequire(import.meta.url);

/**
 * A spreadsheet that users download, fill in and upload. It is stored as an attachment with this `id`, which the backend's
 * `setting` refers to.
 */
export interface Template {
  setting: string;
  id: number;
  /** The template's file name without ".xlsx". */
  name: string;
  headings: string[];
}

/** Creates the rows that store a template, for an area's `adds`. `example` returns its first lines below the headings. */
export const keptTemplate = ({ setting, id, name, headings }: Template, example: (today: Date) => unknown[][]) => ({
  AD_SysConfig: [{ Name: setting, Value: String(id) }],
  Attachments: ({ today }: { today: Date }): Row[] => [
    {
      AD_Attachment_ID: id,
      Attachment_Name: `${name}.xlsx`,
      // This is a getter, so that the file is created only when somebody downloads it.
      get Attachment_Data() {
        return xlsxFile(name, [headings, ...example(today)])['File_Content'];
      },
      AD_Table_ID: null,
      Record_ID: null,
    },
  ],
});

function cellsOf(content: string): unknown[][] {
  const { read, utils } = load('@e965/xlsx') as typeof import('@e965/xlsx');
  const bytes = Buffer.from(content, 'base64');
  try {
    // The library would accept any text as a table. A real spreadsheet is a zip archive, which begins with "PK".
    const book = bytes.subarray(0, 2).toString() === 'PK' ? read(bytes) : null;
    if (book) return utils.sheet_to_json(book.Sheets[book.SheetNames[0]], { header: 1, blankrows: true });
  } catch {
    // A broken archive is refused like any other file.
  }
  throw breaksRule(
    t('The file is no spreadsheet.', 'O arquivo não é uma planilha.', 'El archivo no es una hoja de cálculo.'),
  );
}

/**
 * Reads an uploaded template and returns what `convert` makes of each line. If a cell is wrong, `convert` returns that column's
 * heading instead, and the whole file is refused.
 */
export function readLines(content: string, { headings }: Template, convert: (cells: unknown[]) => Row | string): Row[] {
  const [first = [], ...lines] = cellsOf(content);
  if (first.join() !== headings.join()) {
    throw breaksRule(
      t('Use the headings of the template.', 'Use os cabeçalhos do modelo.', 'Use los encabezados de la plantilla.'),
    );
  }
  return lines.flatMap((cells, index) => {
    const row = cells.length ? convert(cells) : [];
    if (typeof row !== 'string') return row;
    const wrong = t(
      'is not valid. Nothing was imported.',
      'não é válido. Nada foi importado.',
      'no es válido. No se importó nada.',
    );
    throw breaksRule(phrase`${t('Line', 'Linha', 'Línea')} ${index + 2}: "${row}" ${wrong}`);
  });
}

const taken: Texts = t('Lines imported', 'Linhas importadas', 'Líneas importadas');

export const imported = (lines: readonly Row[]) => answer({ Lines: lines.length }, phrase`${taken}: ${lines.length}`);

/** Whether a cell holds a whole number within these bounds. */
export const isBetween = (cell: unknown, least: number, most: number): boolean =>
  Number.isInteger(cell) && Number(cell) >= least && Number(cell) <= most;
