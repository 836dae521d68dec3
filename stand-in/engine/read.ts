/*
 * Finds the rows that answer a query and shapes them for sending, without changing the stored
 * ones. `seenBy` comes first, then `findPage` filters, sorts and cuts out a page, and `shape`
 * picks the fields. For an expanded link, `shape` runs `findPage` and itself again on the linked
 * rows. A filter may also carry parameters, paging and sorting, so its names are looked up in
 * several steps.
 */
import { evaluate, holds, order } from './compare';
import type { Call, Page, Row } from './entity';
import type { Condition, Literal, Operand, Operator } from './filter';
import { type Query, readOrder } from './query';
import { badQuery } from './refusals';
import type { Table } from './store';
import { spoken } from './texts';

/** Returns the table with only the rows that exist for this caller. */
export function seenBy(call: Call, table: Table): Table {
  const { own, list } = table.entity;
  // Rows of other owners are dropped before `list` runs, so its computations can't include them.
  const rows = own ? table.rows.filter((row) => row[own] === call.user.id) : table.rows;
  return { ...table, rows: list ? list(rows, call) : rows };
}

export function findPage(table: Table, call: Call): Page {
  const { filter } = call.query;
  const columns = call.query.order.length ? call.query.order : orderInFilter(table, call);
  const test = filter && condition(filter, table, call);
  // `sort` works in place, so without a filter the rows are copied first. Otherwise a read would
  // reorder the stored table.
  const all = test ? table.rows.filter(test) : [...table.rows];
  const sorts = columns.map(({ field, descending }) => ({ valueOf: sortValue(field, table, call), descending }));
  all.sort((a, b) => {
    // The first column with a difference decides. If none has one, the rows keep their stored
    // order.
    for (const { valueOf, descending } of sorts) {
      const result = order(valueOf(a), valueOf(b));
      if (result) return descending ? -result : result;
    }
    return 0;
  });
  return cut(all, table, call);
}

function sortValue(name: string, table: Table, call: Call): (row: Row) => unknown {
  const by = table.entity.sorts?.[name] ?? name;
  if (typeof by === 'function') return (row) => spoken(by(row), call.language);
  requireField(table, by);
  return (row) => read(row, by, call);
}

/** Returns the value of a paging or sorting option that stands in the filter like a field: `Top`, `skip`, `Filter_OrderBy`. */
function pseudo(name: string, table: Table, { named }: Call): Literal | null {
  // `name` must be in lower case. If the entity has a real field of the name found, the condition
  // is about that field, and the result is null.
  const found = Object.keys(named).find((key) => key.toLowerCase().replace(/^filter_/, '') === name);
  return found && !hasField(table, found) ? named[found][0] : null;
}

function orderInFilter(table: Table, call: Call): Query['order'] {
  // `SortField eq 'letters' and SortDir eq 'asc'` becomes "letters asc". The usual order of the
  // entity applies only if the request names none.
  const text = pseudo('orderby', table, call) ?? pseudo('sortfield', table, call) ?? table.entity.usualOrder;
  const direction = pseudo('sortdir', table, call);
  return text ? readOrder(`${text} ${direction ?? ''}`.trim()) : [];
}

/**
 * Returns one page of the rows. Requests choose it with `$top` and `$skip`, or with the names `top` and `skip` inside the
 * filter.
 */
function cut(all: Row[], table: Table, call: Call): Page {
  const size = call.query.top ?? Number(pseudo('top', table, call) ?? all.length);
  const skipInFilter = pseudo('skip', table, call);
  const skip = Number(skipInFilter ?? call.query.skip);
  // `$skip` counts rows, but `skip` in the filter counts pages from 1, unless the entity says
  // otherwise.
  const counts = table.entity.skip ?? (skipInFilter === null ? 'rows' : 'pages from 1');
  // With `top` 3 and `skip` 2 in the filter, the page starts at row (2 - 1) * 3 = 3. Page 0 is
  // treated like page 1.
  const start = counts === 'rows' ? skip : Math.max(0, counts === 'pages from 1' ? skip - 1 : skip) * size;
  // The size is 0 if nothing was found and no `top` was given. Page 1 of 1 is reported then, as a
  // division by 0 would give NaN.
  return {
    rows: all.slice(start, start + size),
    all,
    page: size ? Math.floor(start / size) + 1 : 1,
    pages: size ? Math.ceil(all.length / size) : 1,
  };
}

/** Whether the entity has a field of this name, which it has if any row does. If there are no rows, this can't be known. */
function hasField({ entity, rows }: Table, name: string): boolean {
  const [first] = name.split('/');
  return rows.some((row) => first in row) || first in (entity.links ?? {});
}

function requireField(table: Table, name: string) {
  // An empty table accepts any name, so a query on it gives an empty list and not an error.
  if (table.rows.length && !hasField(table, name))
    throw badQuery(`${table.name} has no field "${name}". If the name means something else, explain it in "params".`);
}

const read = (row: Row, path: string, { language }: Call): unknown =>
  spoken(
    path.split('/').reduce<any>((value, name) => value?.[name], row),
    language,
  );

type Test = (row: Row) => boolean;

/**
 * Builds the test once, before any row is looked at. Names are resolved here, so an unknown field
 * is refused even if an earlier part of an `or` would already be true.
 */
function condition(node: Condition, table: Table, call: Call): Test {
  if (node.kind === 'not') {
    const part = condition(node.part, table, call);
    return (row) => !part(row);
  }
  if (node.kind === 'and' || node.kind === 'or') {
    const parts = node.parts.map((part) => condition(part, table, call));
    return node.kind === 'and' ? (row) => parts.every((part) => part(row)) : (row) => parts.some((part) => part(row));
  }
  const { left, operator, right } = node;
  if (left.kind === 'field' && right.kind === 'value') return compared(left.name, operator, right.value, table, call);
  const [first, second] = [operand(left, table, call), operand(right, table, call)];
  return (row) => holds(first(row), operator, second(row) as Literal);
}

/**
 * Creates the test for a comparison in the filter. Its name may be a declared parameter, a field, or a name that stands for a
 * field, such as `Filter_X`.
 */
function compared(name: string, operator: Operator, value: Literal, table: Table, call: Call): Test {
  const parameter = table.entity.params?.[name];
  if (typeof parameter === 'function') return (row) => parameter(row, value, operator, call);
  const field = parameter ?? name;
  if (hasField(table, field)) return (row) => holds(read(row, field, call), operator, value);
  // These names steer paging and sorting, so they must not exclude rows. They come after the check
  // for a field, so a real field called `Top` is still compared.
  if (/^(filter_)?(top|skip|orderby|sortfield|sortdir)$/i.test(name)) return () => true;
  const plain = field.replace(/^filter_/i, '');
  const bound = /^(.+)_(From|To)$/.exec(plain);
  // `Since_To` finds the field `Since` and compares with 'le'. The operator in the filter is
  // ignored, as the name already tells the direction.
  if (bound && hasField(table, bound[1])) {
    return (row) => holds(read(row, bound[1], call), bound[2] === 'From' ? 'ge' : 'le', value);
  }
  requireField(table, plain);
  return (row) => holds(read(row, plain, call), operator, value);
}

function operand(node: Operand, table: Table, call: Call): (row: Row) => unknown {
  if (node.kind === 'value') return () => node.value;
  if (node.kind === 'function') {
    const args = node.args.map((arg) => operand(arg, table, call));
    return (row) =>
      evaluate(
        node.name,
        args.map((arg) => arg(row)),
      );
  }
  const parameter = table.entity.params?.[node.name];
  // A parameter that is a function gives a verdict and not a value, so it can't serve as an
  // operand. Then the name itself must be a field.
  const field = typeof parameter === 'string' ? parameter : node.name;
  requireField(table, field);
  return (row) => read(row, field, call);
}

/** Returns the row as it is sent: only the selected fields, and links only if they were expanded. */
export function shape(row: Row, table: Table, call: Call, query: Query = call.query): Row {
  const links = table.entity.links ?? {};
  const { select, expand } = query;
  select.forEach((name) => requireField(table, name));
  // Links stay out even if the stored row holds them or `$select` names them. They come in only
  // through `$expand`.
  const fields = Object.entries(row).filter(
    ([name]) => !(name in links) && !name.endsWith('_Ex') && (!select.length || select.includes(name)),
  );
  const shaped: Row = Object.fromEntries(fields);
  for (const { name, query: inner } of expand) shaped[name] = expanded(row, name, inner, table, call);
  return shaped;
}

function expanded(row: Row, name: string, query: Query, table: Table, call: Call): unknown {
  const link = table.entity.links?.[name];
  const target = typeof link === 'string' ? call.store.tableNamed(link) : undefined;
  // The rows are joined by the first key field of the target table, which must have the same name
  // in this row.
  const found = target
    ? (target.rows.find((other) => other[target.keys[0]] === row[target.keys[0]]) ?? null)
    : typeof link === 'function'
      ? link(row, call)
      : row[name];
  // Neither a link nor a value was found. If other rows have the field, it is merely absent here
  // and gives null; otherwise the name is refused.
  if (found === undefined) {
    requireField(table, name);
    return null;
  }
  if (found === null) return null;
  const rows = [found].flat() as Row[];
  // `rows` stands last, so it replaces all rows of the target table with the linked ones.
  const inner: Table = { name: `${table.name}/${name}`, entity: {}, keys: [], ...target, rows };
  // `named` is emptied because it comes from the outer filter, whose `top` or `skip` would
  // otherwise also cut the linked rows.
  const page = findPage(inner, { ...call, query, named: {} });
  const shaped = page.rows.map((each) => shape(each, inner, call, query));
  // A single record stays a single one. If the inner filter excludes it, the result is null.
  return Array.isArray(found) ? shaped : (shaped[0] ?? null);
}
