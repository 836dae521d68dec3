import { filter, text } from './query';
import { Read } from './read';

/** A code that a column of the backend can hold, with its name. */
export interface Reference {
  Value: string;
  Name: string;
}

export const getReferences = (table: string, column: string): Read<Reference[]> => ({
  entity: 'CReferenceLists',
  system: 'system',
  query: filter(text('ColumnName', column), text('TableName', table)),
});

/** Like `getReferences`, but requests only codes and names. */
export function getReferenceNames(table: string, column: string): Read<Reference[]> {
  const read = getReferences(table, column);
  return { ...read, query: [...(read.query ?? []), '$select=Value,Name'] };
}
