import { chosen, given } from '@core/backend/query';
import { isValidDate, lateFrom } from '@core/values/dates';
import { isEmail } from '@core/values/email';
import {
  Fault,
  Field,
  FormDefinition,
  holds,
  isSelect,
  namesOf,
  Section,
  TextField,
  ValueName,
  Wording,
} from './field';

export const sectionsOf = <V>({ sections, fields = [] }: FormDefinition<V>): readonly Section<V>[] =>
  sections ?? [{ fields }];

const onlyEntry = <V>(field: Field<V>) => isSelect(field) && field.options.rows().length === 1 && field.onlyEntry;

export const isShown = <V>(field: Field<V>, values: V): boolean =>
  (holds(field.shown, values) ?? true) && onlyEntry(field) !== 'hidden';

export const isLocked = <V>(field: Field<V>, values: V): boolean =>
  !!holds(field.locked, values) || onlyEntry(field) === 'locked';

export const isRequired = <V>({ required }: Field<V>, values: V): boolean =>
  typeof required === 'string' || !!holds(required, values);

/** The fields that are visible, in the order of the page. */
export const shownFields = <V>(definition: FormDefinition<V>, values: V): Field<V>[] =>
  sectionsOf(definition)
    .filter(({ shown }) => holds(shown, values) ?? true)
    .flatMap(({ fields }) => fields.filter((field) => isShown(field, values)));

/** Everything that is missing, unreadable or against a rule: first the faults of the fields, then those of the form's rules. */
export function findFaults<V>(definition: FormDefinition<V>, values: V): Fault<V>[] {
  const faults: Fault<V>[] = [];
  for (const field of shownFields(definition, values)) {
    const message = (!isLocked(field, values) || field.checkedWhenLocked) && faultOf(field, values);
    if (message) faults.push({ at: namesOf(field)[0], message });
  }
  for (const rule of definition.rules ?? []) {
    const fault = rule(values);
    // A field shows only one fault. But one that shows at once is kept in addition to an earlier one that doesn't yet, and
    // stands in for it until that one shows too.
    if (fault && !faults.some(({ at, atOnce }) => at === fault.at && (atOnce || !fault.atOnce))) faults.push(fault);
  }
  return faults;
}

function faultOf<V>(field: Field<V>, values: V): Wording | null {
  const entries: unknown[] = namesOf(field).map((name) => values[name]);
  const needed = field.required === 'from' ? entries.slice(0, 1) : entries;
  if (entries.some((entry) => isUnreadable(entry, field))) return 'APP.FIELD_INVALID';
  if (isRequired(field, values) && needed.some((entry) => isMissing(entry, field)))
    return typeof field.required === 'string' && field.required !== 'from'
      ? field.required
      : (field.whenMissing ?? 'APP.FIELD_REQUIRED');
  const { max = Infinity } = field as TextField<V>;
  if (entries.some((entry) => typeof entry === 'string' && entry.length > max))
    return (texts) => texts.translateLabel('APP.TEXT_TOO_LONG', max);
  const [from, to] = entries as (Date | null)[];
  return field.kind === 'dates' && !field.anyOrder && lateFrom(from, to) ? 'SYSTEM.FROM_DATE_TO_DATE' : null;
}

function isUnreadable<V>(entry: unknown, field: Field<V>): boolean {
  if (field.kind === 'email') return !isMissing(entry, field) && !isEmail(String(entry));
  return entry instanceof Date ? !isValidDate(entry) : Number.isNaN(entry);
}

function isMissing<V>(entry: unknown, field: Field<V>): boolean {
  if (Array.isArray(entry)) return !entry.length;
  if (isSelect(field)) return !chosen(entry);
  return 'noBlanks' in field && field.noBlanks ? !String(entry ?? '').trim() : !given(entry);
}

/** The value whose field takes the focus after a refused save or search; undefined if the form leaves the focus alone. */
export function focusOf<V>(
  definition: FormDefinition<V>,
  values: V,
  faults: readonly Fault<V>[],
): ValueName<V> | undefined {
  const { focus = 'first' } = definition;
  const target = (fault: Fault<V> | undefined) => fault?.focus ?? fault?.at;
  if (focus === 'none') return undefined;
  if (typeof focus === 'function') return target(focus(faults));
  const ofPage = shownFields(definition, values).flatMap(namesOf);
  const order = typeof focus === 'string' ? ofPage : [...focus, ...ofPage];
  const failing = order.filter((name) => faults.some((fault) => target(fault) === name));
  return failing.at(focus === 'last' ? -1 : 0);
}
