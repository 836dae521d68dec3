import { isValidDate } from '@core/values/dates';
import { chosen } from '@core/backend/query';
import { Fault, FormSpec } from './form-spec';

/** What is missing, no date, or against the form's own rules, among the rows that show. */
export function findFaults<V extends object>({ sections, rules = [] }: FormSpec<V>, values: V): Fault[] {
  const found: Fault[] = [];
  for (const { id, of, required, shown } of sections.flatMap(({ fields }) => fields)) {
    const value = values[of as keyof V];
    if (shown?.(values) === false) continue;
    if (value instanceof Date && !isValidDate(value)) found.push({ at: id, message: 'APP.FIELD_INVALID' });
    else if (required && !chosen(value)) found.push({ at: id, message: 'APP.FIELD_REQUIRED' });
  }
  const broken = rules.map((rule) => rule(values)).filter((fault) => fault !== false);
  return [...found, ...broken.filter(({ at }) => !found.some((fault) => fault.at === at))];
}

/** The control that the user has to look at first. */
export function firstFocus({ sections, focus }: FormSpec<any>, faults: readonly Fault[]): string {
  const failing = faults.map((fault) => fault.focus ?? fault.at);
  const order = focus ?? sections.flatMap(({ fields }) => fields.map(({ id }) => id));
  return order.find((id) => failing.includes(id)) ?? failing[0];
}
