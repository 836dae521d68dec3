import { ACTIVE, bare, Clause, filter, orderBy } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { OptionList } from '@forms/option-list';
import { Ask } from './document-definition';

// Lists that several kinds of documents use. Each can request them with its own options.

/** An option with id and name. */
export interface Named {
  id: number;
  name: string;
}

interface Wording {
  /** Condition in addition to "active". */
  where?: Clause;
  order?: string;
  /** Name of the field that contains the text; "Name" by default. */
  name?: string;
  /** Puts the filter before the selection in the query. */
  filterFirst?: boolean;
}

/** Requests the active records of an entity whose key is its name with "_ID". */
function getNamed(
  entity: string,
  { where = null, order = 'Name', name = 'Name', filterFirst }: Wording = {},
): Read<Named[]> {
  const options = [`$select=${entity}_ID,${name}`, ...filter(ACTIVE, where)];
  const read: Read<Record<string, unknown>[]> = {
    entity,
    query: [...(filterFirst ? options.reverse() : options), ...orderBy(order)],
  };
  return mapRead(read, (rows) =>
    rows.map((row) => ({ id: Number(row[`${entity}_ID`]), name: String(row[name] ?? '') })),
  );
}

export const namedRows = (screen: Screen, entity: string, wording?: Wording): OptionList<Named> =>
  new OptionList(screen, () => getNamed(entity, wording), { id: 'id', text: 'name' });

/** The active employees, by the names under which they are known in the firm. */
export const peopleList = (screen: Screen, wording: Wording = {}): OptionList<Named> =>
  namedRows(screen, 'AD_User', { name: 'Description', ...wording });

/** Loads the person in a stored document. He may have left the firm, so that he isn't in the list any more. */
export async function askPerson(ask: Ask, id: number): Promise<Named> {
  const query = [...filter(bare('AD_User_ID', id, () => true)), '$select=AD_User_ID,Description'];
  const found = await ask<{ Description: string | null }[]>({ entity: 'AD_User', query });
  return { id, name: found?.[0]?.Description ?? String(id) };
}
