import { answer, breaksRule, type Call, noRight, notFound, type RoleName, type Row, t } from '../../../area';

/** The roles that administer accounts. `admin` may see all of them, `customerAdmin` only those of his own business partner. */
export const administrators: readonly RoleName[] = ['admin', 'customerAdmin'];

export const isLimited = ({ role }: Call): boolean => role.name === 'customerAdmin';

export const saved = (row: Row) => answer(row, t('Record saved.', 'Registro salvo.', 'Registro guardado.'));
export const deleted = () => answer(null, t('Record deleted.', 'Registro excluído.', 'Registro eliminado.'));

/** Returns the stored row of an entity by its key, whether or not the caller may see it. */
export function rowOf({ store }: Pick<Call, 'store'>, entity: string, id: unknown): Row | undefined {
  const { rows, keys } = store.tableNamed(entity);
  return rows.find((row) => row[keys[0]] === id);
}

/** Id of the caller's business partner, as his account has it now. */
export const ownPartner = (call: Call): unknown => rowOf(call, 'BusinessPartnerUsers', call.user.id)?.['C_BPartner_ID'];

/** Keeps the rows whose partner the caller may see. */
export function ofOwnPartner(rows: Row[], call: Call): Row[] {
  if (!isLimited(call)) return rows;
  const partner = ownPartner(call);
  return rows.filter((row) => row['C_BPartner_ID'] === partner);
}

/** Keeps the rows whose user the caller may see. */
export function ofOwnUsers(rows: Row[], call: Call): Row[] {
  if (!isLimited(call)) return rows;
  const own = new Set(ofOwnPartner(call.store.rows('BusinessPartnerUsers'), call).map((row) => row['AD_User_ID']));
  return rows.filter((row) => own.has(row['AD_User_ID']));
}

/** Keeps only the active rows for a customer's administrator. The firm's own gets all. */
export const inUse = (rows: Row[], call: Call): Row[] =>
  isLimited(call) ? rows.filter((row) => row['IsActive']) : rows;

const linkedAlready = t(
  'The user has this assignment already.',
  'O usuário já tem esta atribuição.',
  'El usuario ya tiene esta asignación.',
);

/**
 * Checks a new link between a user and a row of `others`, such as a role. It is refused if the caller may not see one of them,
 * or if they are linked already.
 */
export function checkLink(call: Call, links: string, others: string): void {
  const [key] = call.store.tableNamed(others).keys;
  const { AD_User_ID: user, [key]: id } = call.body;
  if (!ofOwnUsers([call.body], call).length) throw noRight("assign another partner's user");
  if (!rowOf(call, 'InternalUsers', user) && !rowOf(call, 'BusinessPartnerUsers', user)) throw notFound(`User ${user}`);
  if (!inUse(call.store.rows(others), call).some((row) => row[key] === id)) throw notFound(`${others} ${id}`);
  if (call.store.rows(links).some((row) => row['AD_User_ID'] === user && row[key] === id))
    throw breaksRule(linkedAlready);
}

export function removeRows({ store }: Call, entity: string, gone: (row: Row) => boolean): void {
  const rows = store.rows(entity);
  rows.splice(0, rows.length, ...rows.filter((row) => !gone(row)));
}
