import { answer, breaksRule, type Call, type Entity, type Make, noRight, notFound, type Row, t } from '../../../area';
import { requestsFor } from '../life';
import { type Sample, samplesOf } from '../samples';

/** What the documents of all request types have in common: who sees and changes them, and their rows. */

interface Kind {
  table: string;
  /** Creates the document of a sample request, without key and status. */
  sample: (sample: Sample, make: Make) => Row;
  /** Whether the documents have a status of their own, apart from that of their request. */
  workflow?: boolean;
  required: string[];
  /** Throws a refusal if the document breaks a rule. */
  check?: (document: Row, call: Call) => void;
  /** Fields that can be changed even if the document isn't a draft any more. */
  alwaysOpen?: string[];
  links?: Entity['links'];
}

const fixed = t(
  'Only a draft can be changed.',
  'Só um rascunho pode ser alterado.',
  'Solo se puede modificar un borrador.',
);
const saved = t('The document was saved.', 'O documento foi salvo.', 'El documento fue guardado.');

/**
 * Keeps times as the user's clock showed them. The portal sends them with the offset of his time zone, which is dropped here.
 */
const asShown = (body: Row): Row =>
  Object.fromEntries(
    Object.entries(body).map(([name, value]) => [
      name,
      typeof value === 'string' ? value.replace(/^(\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d)[+-]\d\d:\d\d$/, '$1Z') : value,
    ]),
  );

export function requireCaller(id: unknown, { user }: Call): void {
  if (id !== user.id) throw noRight('act for somebody else');
}

/** Creates an entry for an entity's `links`: the person whose id the row has in `field`. */
export const personIn =
  (field: string) =>
  (row: Row, { store }: Call): Row | null =>
    store.rows('AD_User').find(({ AD_User_ID }) => AD_User_ID === row[field]) ?? null;

/** The ids of a table's documents that the caller may read: his own, and those of the requests that he sees. */
function readable(table: string, call: Call): Set<number> {
  const own = call.store.rows(table).filter(({ CreatedBy }) => CreatedBy === call.user.id);
  const requests = requestsFor(call).filter(({ TableName }) => TableName === table);
  return new Set([...own.map((row) => row[`${table}_ID`]), ...requests.map(({ Record_ID }) => Record_ID)]);
}

function ownDocument(table: string, id: unknown, call: Call): Row {
  const document = call.store.rows(table).find((row) => row[`${table}_ID`] === id);
  if (!document) throw notFound(`${table} ${id}`);
  requireCaller(document['CreatedBy'], call);
  return document;
}

/**
 * Whether a document can still be changed. If it has a status, it can while that is "draft", otherwise until its request is
 * filed.
 */
function isDraft(table: string, document: Row, { store }: Call): boolean {
  if ('DocStatus' in document) return document['DocStatus'] === 'DR';
  return !store
    .rows('Request')
    .some(({ TableName, Record_ID }) => TableName === table && Record_ID === document[`${table}_ID`]);
}

export const newDocument = (body: Row, { user }: Call): Row => ({
  ...asShown(body),
  CreatedBy: user.id,
  IsActive: true,
});

export function documentEntity({ table, sample, workflow, required, check, alwaysOpen = [], links }: Kind): Entity {
  const key = `${table}_ID`;
  return {
    key,
    links,
    rows: (make) =>
      samplesOf(table).map((one) => ({
        [key]: one.id,
        CreatedBy: one.author,
        DateDoc: make.daysAgo(one.age, 9),
        IsActive: !workflow || one.state !== 'CL',
        ...(workflow ? { DocStatus: one.state === 'CL' ? 'IP' : one.state } : {}),
        ...sample(one, make),
      })),
    list: (rows, call) => {
      const ids = readable(table, call);
      return rows.filter((row) => ids.has(row[key]));
    },
    create: {
      required,
      run: (call, save) => {
        check?.(call.body, call);
        return save(newDocument(call.body, call));
      },
    },
    update: {
      run: (call, save) => {
        const document = call.store.rows(table).find((row) => row[key] === call.key[key]);
        if (!document) throw notFound(`${table} ${call.key[key]}`);
        const body = asShown(call.body);
        const differing = Object.keys(body).filter((name) => (body[name] ?? '') !== (document[name] ?? ''));
        // With each post on a timesheet adjustment, the portal saves the document unchanged, even if the approver writes the
        // post. So only real changes are reserved for the author.
        if (differing.length) requireCaller(document['CreatedBy'], call);
        const changed = differing.filter((name) => name !== 'IsActive');
        if (changed.some((name) => !alwaysOpen.includes(name)) && !isDraft(table, document, call))
          throw breaksRule(fixed);
        if (changed.some((name) => name !== 'DocStatus')) check?.({ ...document, ...body }, call);
        return answer(save(body), saved);
      },
    },
  };
}

/** Creates the entities of a table that has further names for reading, inserting and changing its documents. */
export function underThreeNames(
  table: string,
  { key, rows, links, list, create, update }: Entity,
): Record<string, Entity> {
  return {
    [table]: { key, rows, list },
    [`${table}_Read`]: { rowsOf: table, list, links },
    [`${table}_Insert`]: { rowsOf: table, list, create },
    [`${table}_Update`]: { rowsOf: table, list, update },
  };
}

interface Rows {
  entity: string;
  /** The table of the documents that the rows belong to. */
  of: string;
  sample: (sample: Sample, make: Make) => Row[];
  required: string[];
  links?: Entity['links'];
  /** A field that is stored, but never sent to the portal. */
  secret?: string;
}

export function rowsEntity({ entity, of, sample, required, links, secret }: Rows): Entity {
  const [key, parent] = [`${entity}_ID`, `${of}_ID`];
  const told = (row: Row): Row => Object.fromEntries(Object.entries(row).filter(([name]) => name !== secret));
  const requireDraft = (row: Row | undefined, call: Call) => {
    if (!isDraft(of, ownDocument(of, row?.[parent], call), call)) throw breaksRule(fixed);
  };
  return {
    key,
    links,
    rows: (make) =>
      samplesOf(of).flatMap((one) =>
        sample(one, make).map((row, at) => ({
          [key]: one.id + 1000 * (at + 1),
          [parent]: one.id,
          IsActive: true,
          ...row,
        })),
      ),
    list: (rows, call) => {
      const ids = readable(of, call);
      return rows.filter((row) => ids.has(row[parent])).map(told);
    },
    create: {
      required: [parent, ...required],
      run: (call, save) => {
        requireDraft(call.body, call);
        return told(save({ IsActive: true }));
      },
    },
    remove: {
      run: (call, remove) => {
        requireDraft(
          call.store.rows(entity).find((row) => row[key] === call.key[key]),
          call,
        );
        remove();
      },
    },
  };
}

/** Creates an entity with a plain list of active rows, numbered from 1. */
export const listEntity = (key: string, rows: Row[]): Entity => ({
  key,
  rows: rows.map((row, at) => ({ [key]: at + 1, IsActive: true, ...row })),
});
