import { type Call, idOf, type Row, type RoleName } from '../../area';

/** Who reads the firm's money. */
export const directors: readonly RoleName[] = ['director', 'admin'];

export const cents = (amount: number) => Math.round(amount * 100) / 100;
export const sumOf = (rows: readonly Row[], field: string) => cents(rows.reduce((total, row) => total + row[field], 0));
export const percent = (part: number, whole: number) => (whole ? cents((part * 100) / whole) : 0);

/** A number between two others that is always the same for the same things: for figures that are worked out when asked for. */
export const about = (low: number, high: number, ...things: unknown[]) =>
  low + ((idOf(things.join('|')) % 10_000) / 10_000) * (high - low);

/** The value that the filter gives a name. */
export const asked = ({ named }: Call, name: string) => named[name]?.[0];
