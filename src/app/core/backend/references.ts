import { filter, text } from './query';
import { Read } from './read';

/** One of the codes that a column of the backend can hold. */
export interface Reference {
  Value: string;
  Name: string;
}

export const getReferences = (table: string, column: string): Read<Reference[]> => ({
  entity: 'CReferenceLists',
  system: 'system',
  query: filter(text('ColumnName', column), text('TableName', table)),
});

/** The same, asking for nothing but codes and names. */
export function getReferenceNames(table: string, column: string): Read<Reference[]> {
  const read = getReferences(table, column);
  return { ...read, query: [...(read.query ?? []), '$select=Value,Name'] };
}
