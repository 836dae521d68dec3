import { inject } from '@angular/core';
import { bare, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { local } from '@core/storage/storage';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { formatDateFilterWithZone } from '@core/values/dates';
import { FactField, Fault, Field, holds, ValueName } from '@forms/field';
import { factsOf } from '@forms/field-texts';
import { CurrencyFormatPipe } from '@shared/format/currency-format.pipe';
import { writeDate } from '@shared/date-fields/date-text';
import { DocumentContext } from './document-form';

// Small things that the definitions of several documents need.

/** A document by its key, with further options. */
export const byKey =
  <R>(entity: string, key: string, ...options: string[]) =>
  (id: number): Read<R[]> => ({ entity, query: [...filter(bare(key, id)), ...options] });

export const zoned = (date: Date | null): string | null => date && formatDateFilterWithZone(date);

/** "31/01/2024" in every language, for texts that are stored. */
export const storedDay = (date: Date): string => writeDate(date, true);

/** Makes "Vacation Request: Ada Lima", and with `dated` adds " em 31/01/2024". */
export function injectDescription(kind: TextKey, { dated = false } = {}): () => string {
  const texts = inject(TextsService);
  return () => `${texts.translateLabel(kind)}: ${local.get('userName')}${dated ? ` em ${storedDay(new Date())}` : ''}`;
}

/** Writes an amount in the user's format. Documents name no currency. */
export function injectMoney(): (amount: number | null) => string {
  const money = inject(CurrencyFormatPipe);
  return (amount) => money.transform(amount, null, false) ?? '';
}

/** Fields that only a new document can fill in. Beside the open fields of a stored one they stand as text. */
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

/** For a form's `focus`: the last of these values that has a fault. */
export const lastOf =
  <V>(...order: ValueName<V>[]) =>
  (faults: readonly Fault<V>[]): Fault<V> | undefined =>
    order.flatMap((name) => faults.find(({ at }) => at === name) ?? []).at(-1);
