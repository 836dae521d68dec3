/*
 * Goes through the field definitions of a form, either to fill in forced choices or to collect
 * messages by field name. Neither function changes the form that it gets. `faults` records at most
 * one message for a field: a missing value comes before an invalid date, and that before a wrong
 * order.
 */
import { isValidDate, lateFrom } from '@core/values/dates';
import { chosen } from '@core/backend/query';
import { Field, Messages } from './definition';

/** The form with the entries that a list leaves no choice about. */
export function withOnlyEntries<F extends object>(form: F, fields: readonly Field<F>[]): F {
  // Each hit is a pair within an array, because `flatMap` removes one level and `fromEntries`
  // needs the pairs intact. The entry replaces whatever the form held in that field.
  const preset = fields.flatMap((field) => {
    if (!('presetOnly' in field) || !field.presetOnly) return [];
    const rows = field.options.rows();
    return rows.length === 1 ? [[field.of, String(rows[0][field.options.id])]] : [];
  });
  return preset.length ? { ...form, ...Object.fromEntries(preset) } : form;
}

/** What is missing, no date or in the wrong order, among the fields that the user can fill. */
export function faults<F extends object>(form: F, fields: readonly Field<F>[]): Messages<F> {
  const found: [string, string][] = [];
  for (const field of fields) {
    if (field.shown?.(form) === false || field.disabled?.(form)) continue;
    const names = field.kind === 'dates' ? [field.from, field.to] : [field.of];
    const values = names.map((name) => form[name]);
    // With 'from' the range may stay open at its end, so only the first value has to be filled.
    const needed = field.required === 'from' ? values.slice(0, 1) : values;
    const missing = isRequired(field, form) && needed.some((value) => !filled(value));
    if (missing) found.push([names[0], messageOf(field)]);
    else if (field.kind === 'dates') {
      const [from, to] = values as (Date | null)[];
      if ([from, to].some((date) => date && !isValidDate(date))) found.push([names[0], 'APP.FIELD_INVALID']);
      else if (lateFrom(from, to)) found.push([names[0], 'SYSTEM.FROM_DATE_TO_DATE']);
    }
  }
  return Object.fromEntries(found) as Messages<F>;
}

/**
 * 'from' is a mode of `required`, not the key of a text, so it gets the general message.
 */
const messageOf = ({ required }: Field<any>): string =>
  typeof required === 'string' && required !== 'from' ? required : 'APP.FIELD_REQUIRED';

export const isRequired = <F extends object>({ required }: Field<F>, form: F): boolean =>
  typeof required === 'function' ? required(form) : !!required;

/**
 * An empty array counts as missing.
 */
const filled = (value: unknown): boolean => (Array.isArray(value) ? value.length > 0 : chosen(value));
