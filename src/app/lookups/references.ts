import { tidied } from '@core/backend/read';
import { getReferences } from '@core/backend/references';
import { lookup } from '@forms/option-list';

/** The codes that a column of the backend can contain, with their names: `codes('C_Order', 'DocStatus')(screen)`. */
export const codes = (table: string, column: string) =>
  lookup(() => tidied(getReferences(table, column)), {
    id: 'Value',
    text: 'Name',
  });
