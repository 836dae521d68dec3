import { mapRead } from '@core/backend/read';
import { getReferences } from '@core/backend/references';
import { removeExtraWhiteSpaces } from '@core/values/lists';
import { lookup } from '@forms/option-list';

/** The codes that a column of the backend can hold, with their names: `codes('C_Order', 'DocStatus')(screen)`. */
export const codes = (table: string, column: string) =>
  lookup(() => mapRead(getReferences(table, column), (rows) => removeExtraWhiteSpaces(rows)), {
    id: 'Value',
    text: 'Name',
  });
