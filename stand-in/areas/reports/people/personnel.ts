import { type Call, directors, type Employee, leaders, type MenuEntry, type Row, t } from '../../../area';
import { sheetFile } from '../../../files';

// What the reports about people have in common.

/** Whether the caller sees what people are paid and everybody's adjustments, and may correct balances. */
export const hasAccess = ({ role }: Call): boolean => directors.includes(role.name);

const contracts = [
  t('Permanent', 'Efetivo', 'Indefinido'),
  t('Fixed term', 'Prazo determinado', 'Término fijo'),
  t('Contractor', 'Prestador', 'Contratista'),
];
export const contractOf = ({ id }: Employee) => contracts[Math.max(0, (id % 7) - 4)];

/** Birthday of an employee, as a number of days before today. Everybody was between 20 and 45 when he was hired. */
export const bornOf = ({ id, hired }: Employee): number => hired + 7300 + ((id * 977) % 9000);

/** Formats minutes as hours: -750 becomes "-12:30". */
export function hoursText(minutes: number): string {
  const two = (n: number) => String(n).padStart(2, '0');
  return `${minutes < 0 ? '-' : ''}${two(Math.floor(Math.abs(minutes) / 60))}:${two(Math.abs(minutes) % 60)}`;
}

export const without = (row: Row, fields: readonly string[]): Row =>
  Object.fromEntries(Object.entries(row).filter(([name]) => !fields.includes(name)));

/** The answer of a download: a spreadsheet with a column for each field. */
export const sheet = (name: string, rows: Row[], { language }: Call): Row[] => [sheetFile(name, rows, language)];

/** Returns a line for each row, ordered by person. Each person's lines are followed by his subtotal. */
export function withSubtotals(
  rows: Row[],
  person: string,
  line: (row: Row) => Row,
  subtotal: (own: Row[]) => Row,
): Row[] {
  const byPerson = new Map<unknown, Row[]>(rows.map((row) => [row[person], []]));
  for (const row of rows) byPerson.get(row[person])!.push(row);
  return [...byPerson.values()].flatMap((own) => [
    ...own.map((row) => ({ ...line(row), SubTotal: false })),
    { ...subtotal(own), SubTotal: true },
  ]);
}

/** Returns a record with one page of lines. Subtotals count as lines, so they have to be added before. */
export function pageOf(name: string, lines: Row[], top: unknown, skip: unknown): Row {
  const [size, page] = [Number(top) || lines.length || 1, Number(skip) || 1];
  const rows = lines.slice((page - 1) * size, page * size);
  return { Page: page, Count: lines.length, Pages: Math.ceil(lines.length / size), [name]: rows };
}

export const peopleReport = (title: MenuEntry['title'], route: string, icon: string, roles = leaders): MenuEntry[] => [
  { folder: 'Reports/People', title, route, icon, roles },
];
