import { type Call, directors, type Employee, leaders, type MenuEntry, type Row, t } from '../../../area';
import { sheetFile } from '../../../files';

// What the reports about people have in common.

/** Who sees what people are paid, corrects balances, and sees everybody's adjustments. */
export const hasAccess = ({ role }: Call): boolean => directors.includes(role.name);

const contracts = [
  t('Permanent', 'Efetivo', 'Indefinido'),
  t('Fixed term', 'Prazo determinado', 'Término fijo'),
  t('Contractor', 'Prestador', 'Contratista'),
];
export const contractOf = ({ id }: Employee) => contracts[Math.max(0, (id % 7) - 4)];

/** Birthday as a number of days before today; everybody was between 20 and 45 when he was hired. */
export const bornOf = ({ id, hired }: Employee): number => hired + 7300 + ((id * 977) % 9000);

/** -750 is "-12:30". */
export function hoursText(minutes: number): string {
  const two = (n: number) => String(n).padStart(2, '0');
  return `${minutes < 0 ? '-' : ''}${two(Math.floor(Math.abs(minutes) / 60))}:${two(Math.abs(minutes) % 60)}`;
}

export const without = (row: Row, fields: readonly string[]): Row =>
  Object.fromEntries(Object.entries(row).filter(([name]) => !fields.includes(name)));

/** The answer of a download: a spreadsheet with a column for each field. */
export const sheet = (name: string, rows: Row[], { language }: Call): Row[] => [sheetFile(name, rows, language)];

/** The lines of each person's rows, followed by their subtotal. */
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

/** A page in its record. Subtotals count as lines, so it is cut after they have been added. */
export function pageOf(name: string, lines: Row[], top: unknown, skip: unknown): Row {
  const [size, page] = [Number(top) || lines.length || 1, Number(skip) || 1];
  const rows = lines.slice((page - 1) * size, page * size);
  return { Page: page, Count: lines.length, Pages: Math.ceil(lines.length / size), [name]: rows };
}

export const peopleReport = (title: MenuEntry['title'], route: string, icon: string, roles = leaders): MenuEntry[] => [
  { folder: 'Reports/People', title, route, icon, roles },
];
