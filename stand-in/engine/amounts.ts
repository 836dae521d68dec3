import type { Row } from './entity';

/** Rounds an amount to two decimals. */
export const cents = (amount: number): number => Math.round(amount * 100) / 100;

export const sum = (numbers: readonly number[]): number => numbers.reduce((total, each) => total + each, 0);

/** The sum of one field over all rows, rounded to two decimals. */
export const sumOf = (rows: readonly Row[], field: string): number => cents(sum(rows.map((row) => row[field])));
