/** Flattens nested rows: each row is followed by those nested in it. `accountDaugthers` is spelt as the backend spells it. */
export const withNested = <R extends { accountDaugthers?: readonly R[] | null }>(rows: readonly R[]): R[] =>
  rows.flatMap((row) => [row, ...withNested(row.accountDaugthers ?? [])]);
