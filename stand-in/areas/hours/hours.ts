import {
  breaksRule,
  type Call,
  type Choice,
  type Employee,
  employees,
  type Entity,
  ignored,
  leaders,
  type Row,
  t,
} from '../../area';
import { sheetFile } from '../../files';

// What the entities of the hours process share.

/** The employees who record hours on projects. */
export const workers = employees.filter(({ allocable }, i) => allocable || i % 3 === 0).slice(0, 400);

/** The kinds of work as which hours are sold. */
export const items = [
  { code: 'SRV-010', name: t('Functional consulting', 'Consultoria funcional', 'Consultoría funcional') },
  { code: 'SRV-020', name: t('Development', 'Desenvolvimento', 'Desarrollo') },
  { code: 'SRV-030', name: t('Project management', 'Gestão de projeto', 'Gestión de proyecto') },
  { code: 'SRV-040', name: t('Support on call', 'Suporte de sobreaviso', 'Soporte de guardia') },
];

export const costCenterOf = ({ id }: Pick<Employee, 'id'>) => `F${String(id).slice(1)}`;
export const codeAndName = ({ code, name }: Choice) =>
  typeof name === 'string' ? `${code} - ${name}` : name.map((text) => `${code} - ${text}`);

/** Returns the row of `FilterPeriodService` with this id. If there is none, the request is refused. */
export function timesheetPeriod({ store }: Call, id: unknown): Row {
  const period = store.rows('FilterPeriodService').find(({ periodId }) => periodId === id);
  if (!period) throw breaksRule(t('There is no such period.', 'Este período não existe.', 'Este período no existe.'));
  return period;
}

/**
 * Creates an entity that answers with a spreadsheet of the matching rows. The file is called `name`, unless the filter says
 * otherwise.
 */
export const download = (entity: Entity, name: string): Entity => ({
  read: leaders,
  ...entity,
  params: { ...entity.params, FileType: ignored, FileName: ignored },
  value: ({ rows }, { named, language }) => [sheetFile(String(named['FileName']?.[0] ?? name), rows, language)],
});
