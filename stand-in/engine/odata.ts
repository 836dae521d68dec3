/*
 * Answers a request for one entity, from the text of its address to the body of the answer.
 * `serve` checks the right to read and then picks the way by the method. Reads narrow the table to
 * what the caller sees, then shape the rows and let the entity's `value` wrap them. Writes pass
 * the checks in `write` before anything is saved, and they change the `rows` array of the table in
 * place.
 */
import type { RoleName } from '../firm';
import { Answer, type Call, type Row, type Write } from './entity';
import { type Literal, literal, tokens } from './filter';
import { findPage, seenBy, shape } from './read';
import { badQuery, missingFields, noRight, notFound, Refusal } from './refusals';
import type { Table } from './store';

/**
 * Splits an address such as "Notes(5)" or "Images(AD_Image_ID=5,Height=80)" into the entity's name and the text of its key. In
 * "Types('A')/Categories", `members` is "Categories": the rows wanted are those that belong to the type A.
 */
export function readAddress(text: string): { name: string; key: string | null; members: string | null } {
  // The key runs to the last bracket that fits, so it may contain brackets itself: "Notes('a(b)')"
  // gives the key "'a(b)'".
  const match = /^(\w+)(?:\((.*)\)(?:\/(\w+))?)?$/s.exec(text);
  if (!match) throw badQuery(`"${text}" is no entity.`);
  return { name: match[1], key: match[2] ?? null, members: match[3] ?? null };
}

/** Returns the table with only the rows that belong to a record, which are those that carry its key. */
export const belonging = (table: Table, owner: Record<string, Literal>): Table => ({
  ...table,
  rows: table.rows.filter((row) => matches(row, owner)),
});

/**
 * Values are compared as text, so a key 5 finds a row with '5'. An empty key matches every row,
 * which is why `findRow` refuses it first.
 */
const matches = (row: Row, key: Record<string, Literal>) =>
  Object.entries(key).every(([field, value]) => String(row[field]) === String(value));

export function readKey(text: string | null, { name, keys }: Table): Record<string, Literal> {
  if (text === null) return {};
  const list = tokens(text);
  if (list.length === 1 && keys.length === 1) return { [keys[0]]: literal(list[0]) };
  const key: Record<string, Literal> = {};
  // Each part takes four tokens, the last being the comma: "AD_Image_ID=5,Height=80" is read as
  // one group of four and one of three, where `comma` is undefined.
  for (let at = 0; at < list.length; at += 4) {
    const [field, sign, value, comma] = list.slice(at, at + 4);
    if (sign?.text !== '=' || !value || (comma && comma.text !== ',')) throw badQuery(`Can't read the key "${text}".`);
    key[field.text] = literal(value);
  }
  const same = keys.length === Object.keys(key).length && keys.every((field) => field in key);
  if (!same) throw badQuery(`The key of ${name} is ${keys.join(', ') || 'not known'}, not "${text}".`);
  return key;
}

/** Reads or writes one entity and returns the body of the answer. */
export function serve(method: string, table: Table, call: Call): Row {
  const { entity, name } = table;
  // This comes before the choice of method, so a write needs the right to read as well as its own.
  allow(entity.read, call, `read ${name}`);
  switch (method) {
    case 'GET':
      return Object.keys(call.key).length ? readOne(table, call) : readList(table, call);
    case 'POST':
      return write(entity.create, `create ${name}`, table, call, (more) => insert(table, call, more));
    case 'PUT':
      return write(entity.update, `change ${name}`, table, call, (more) => change(table, call, more));
    case 'DELETE':
      return write(entity.remove, `delete ${name}`, table, call, () => remove(table, call));
    default:
      throw new Refusal(405, 'com.zv.tessera.odata', '405', `${method} isn't possible here.`);
  }
}

function allow(roles: readonly RoleName[] | undefined, { role }: Call, what: string) {
  if (roles && !roles.includes(role.name)) throw noRight(what);
}

function readList(table: Table, call: Call): Row {
  const seen = seenBy(call, table);
  const page = findPage(seen, call);
  // Only the rows of the page are shaped. `page.all` keeps all rows that passed the filter, so the
  // count below doesn't depend on the page size.
  page.rows = page.rows.map((row) => shape(row, seen, call));
  const read = withMessages(table.entity.value?.(page, call) ?? page.rows);
  return call.query.count ? { '@odata.count': page.all.length, ...read } : read;
}

function readOne(table: Table, call: Call): Row {
  const seen = seenBy(call, table);
  const row = findRow(seen, call);
  const page = { rows: [shape(row, seen, call)], all: [row], page: 1, pages: 1 };
  return withMessages(table.entity.value?.(page, call) ?? page.rows[0]);
}

const withMessages = (value: unknown): Row => (value instanceof Answer ? value.body() : { value });

function findRow({ name, rows, entity: { alsoFoundBy } }: Table, { key }: Call): Row {
  const [value] = Object.values(key);
  if (value === undefined) throw badQuery(`${name} needs a key here.`);
  // The second field is tried only if no row has the key, so a real key wins over an equal value
  // in that field.
  const other = alsoFoundBy ? { [alsoFoundBy]: value } : null;
  const row = rows.find((each) => matches(each, key)) ?? (other && rows.find((each) => matches(each, other)));
  if (!row) throw notFound(`${name} ${Object.values(key).join(', ')}`);
  return row;
}

/** Finds the stored row to change. The row that the caller sees may be a computed copy of it. */
function findStored(table: Table, call: Call): Row {
  // This first search is only a check: it throws if the caller doesn't see the row. Without it, he
  // could change or delete rows of others by their keys.
  findRow(seenBy(call, table), call);
  return findRow(table, call);
}

/** The values of a new or changed row. A row that has an owner can be written only by him. */
function values({ entity: { own } }: Table, { body, user }: Call, more?: Row): Row {
  const row = { ...body, ...more };
  if (!own) return row;
  if (row[own] !== undefined && row[own] !== user.id) throw noRight('write for somebody else');
  // The owner is filled in even if the body leaves it out. Otherwise `seenBy` would hide the new
  // row from the caller who created it.
  return { ...row, [own]: user.id };
}

function insert(table: Table, call: Call, more?: Row): Row {
  const row = values(table, call, more);
  // An id is created only for a single key field that the caller left out or sent as null. The
  // fields of a composite key must come from the body or from `more`.
  if (table.keys.length === 1) row[table.keys[0]] ??= call.store.newId();
  table.rows.push(row);
  return row;
}

function change(table: Table, call: Call, more?: Row): Row {
  const row = findStored(table, call);
  // The key is copied before the new values are assigned and goes in last, so a body can't move
  // the row to another key. Fields that the body doesn't mention keep their values.
  const key = Object.fromEntries(table.keys.map((field) => [field, row[field]]));
  return Object.assign(row, values(table, call, more), key);
}

function remove(table: Table, call: Call): Row {
  const row = findStored(table, call);
  table.rows.splice(table.rows.indexOf(row), 1);
  return row;
}

function write(rule: Write | undefined, what: string, table: Table, call: Call, save: (more?: Row) => Row): Row {
  if (!rule) throw noRight(what);
  allow(rule.by, call, what);
  const missing = (rule.required ?? []).filter((field) => isEmpty(call.body[field]));
  if (missing.length) throw missingFields(missing);
  // An entity with `run` decides itself whether and when to call `save`, and what it returns
  // becomes the answer. Otherwise the saved row is the answer.
  const result = rule.run ? rule.run(call, save) : shape(save(), table, call);
  return { ...(result instanceof Answer ? result : new Answer(result ?? null)).body(), errors: [] };
}

/**
 * 0 and false count as filled in, so they satisfy a required field.
 */
const isEmpty = (value: unknown) => value === undefined || value === null || value === '';
