import { ACTIVE, bare, Clause, filter, orderBy } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { OptionList } from '@forms/option-list';
import { Ask } from './document-definition';

// Lists that the forms of several documents offer. Each form asks for them in its own words.

/** A record as a select offers it. */
export interface Named {
  id: number;
  name: string;
}

interface Wording {
  /** Beyond being active. */
  where?: Clause;
  order?: string;
  /** The field that holds the name. */
  name?: string;
  /** The filter stands before the selection. */
  filterFirst?: boolean;
}

/** The active records of an entity whose key is its name with "_ID". */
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

/** The active people under the names by which the firm knows them. */
export const peopleList = (screen: Screen, wording: Wording = {}): OptionList<Named> =>
  namedRows(screen, 'AD_User', { name: 'Description', ...wording });

/** Somebody whom a stored document names. He may have left, so that no list has him. */
export async function askPerson(ask: Ask, id: number): Promise<Named> {
  const query = [...filter(bare('AD_User_ID', id, () => true)), '$select=AD_User_ID,Description'];
  const found = await ask<{ Description: string | null }[]>({ entity: 'AD_User', query });
  return { id, name: found?.[0]?.Description ?? String(id) };
}
