import { inject } from '@angular/core';
import { bare, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { currentUserId, local } from '@core/storage/storage';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { formatDateFilterWithZone } from '@core/values/dates';
import { FactField, Fault, Field, holds, ValueName } from '@forms/field';
import { factsOf } from '@forms/field-texts';
import { CurrencyFormatPipe } from '@shared/format/currency-format.pipe';
import { writeDate } from '@shared/date-fields/date-text';
import { DocumentContext } from './document-form';

// Small helpers for the definitions of several documents

/** Creates the request for a document by its key. `options` are added to the query. */
export const byKey =
  <R>(entity: string, key: string, ...options: string[]) =>
  (id: number): Read<R[]> => ({ entity, query: [...filter(bare(key, id)), ...options] });

/**
 * For values that are stored as they are entered: `names` has the backend's name for each. `write` puts them into a request body,
 * and `read` takes them out of a record. Missing ones are those of a new form.
 */
export function storedAs<V extends object, Name extends ValueName<V>>(start: V, names: Record<Name, string>) {
  const pairs = Object.entries(names) as [Name, string][];
  return {
    write: (values: V): object => Object.fromEntries(pairs.map(([name, stored]) => [stored, values[name]])),
    read: (record: object) =>
      Object.fromEntries(
        pairs.map(([name, stored]) => [name, (record as Record<string, unknown>)[stored] ?? start[name]]),
      ) as Pick<V, Name>,
  };
}

export const zoned = (date: Date | null): string | null => date && formatDateFilterWithZone(date);

/** Formats a date as "31/01/2024" in every language, for texts that are stored. */
export const storedDay = (date: Date): string => writeDate(date, true);

/**
 * Returns a function that creates a document's description, such as "Vacation Request: Ada Lima". `dated` adds today's date.
 */
export function injectDescription(kind: TextKey, { dated = false } = {}): () => string {
  const texts = inject(TextsService);
  return () => `${texts.translateLabel(kind)}: ${local.get('userName')}${dated ? ` em ${storedDay(new Date())}` : ''}`;
}

/** Returns a function that formats an amount without a currency, because documents have none. */
export function injectMoney(): (amount: number | null) => string {
  const money = inject(CurrencyFormatPipe);
  return (amount) => money.transform(amount, null, false) ?? '';
}

/** Fields that can only be filled in when the document is created. Later they are shown as text beside the other fields. */
export function fixedOnceStored<V extends object>(
  { creating }: DocumentContext<V>,
  fields: readonly Exclude<Field<V>, { kind: 'dates' | 'own' }>[],
): Field<V>[] {
  const texts = inject(TextsService);
  return fields.flatMap((field): Field<V>[] => {
    const shown = (values: V) => holds(field.shown, values) ?? true;
    const fact: FactField<V> = {
      kind: 'fact',
      id: field.id,
      label: field.label,
      wide: field.wide ?? field.kind === 'area',
      shown: (values) => !creating() && shown(values),
      text: (values) => String(factsOf(field, values, texts)[0].text ?? ''),
    };
    return [{ ...field, shown: (values: V) => creating() && shown(values) }, fact];
  });
}

/** A rule for documents that are filed in the user's own name. It refuses them if another system has opened the portal. */
export const ownName =
  <V>(at: ValueName<V>) =>
  (): Fault<V> | false =>
    !currentUserId() && { at, message: 'REQUEST.UNKNOWN_USER', atOnce: true };

/** For the `focus` of a form: finds the last of these values that has an error, or else the first error on the page. */
export const lastOf =
  <V>(...order: ValueName<V>[]) =>
  (faults: readonly Fault<V>[]): Fault<V> | undefined =>
    order.flatMap((name) => faults.find(({ at }) => at === name) ?? []).at(-1) ?? faults[0];
