/*
 * Turns wordings and form fields into plain text for display. `factsOf` yields two facts for a
 * range of dates, none for an own field without a text, and otherwise one. A field's `text`
 * function takes precedence over the default for its kind.
 */
import { TextsService } from '@core/texts/texts.service';
import { isValidDate } from '@core/values/dates';
import { writeDate, writeTime } from '@shared/date-fields/date-text';
import { Fact } from '@shared/facts/facts.component';
import { writeNumber } from '@shared/format/numbers';
import { Field, isSelect, SelectField, Wording } from './field';

export const say = (wording: Wording | undefined, texts: TextsService): string =>
  typeof wording === 'function' ? wording(texts) : wording ? texts.translateLabel(wording) : '';

/** The label and text of a field for a form that can only be read. */
export function factsOf(field: Field<any>, values: Record<string, any>, texts: TextsService): Fact[] {
  // Null and invalid dates become an empty text.
  const day = (date: unknown) => (isValidDate(date) ? writeDate(date, texts.language() !== 'en_US') : '');
  if (field.kind === 'dates')
    return [field.from, field.to].map((name, at) => ({ label: field.labels[at], text: day(values[name]) }));
  const value = field.of && values[field.of];
  const usual = (): string | null => {
    // Wraps a single choice in an array and leaves a multiple one flat, so both are joined alike;
    // null gives an empty text.
    if (isSelect(field))
      return [value ?? []]
        .flat()
        .map((choice) => choiceText(field, choice))
        .join(', ');
    switch (field.kind) {
      case 'check':
        return texts.translateLabel(value ? 'SYSTEM.YES' : 'SYSTEM.NO');
      case 'yesNo':
        // Unlike a check box, an unanswered question (null) stays empty instead of reading as no.
        return typeof value === 'boolean' ? texts.translateLabel(value ? 'SYSTEM.YES' : 'SYSTEM.NO') : '';
      case 'date':
        return day(value);
      case 'dateTime':
        return isValidDate(value) ? `${day(value)} ${writeTime(value)}` : '';
      case 'number':
        // Leaves both null and NaN empty, but writes 0.
        return Number.isFinite(value) ? writeNumber(value, texts.language()) : '';
      case 'password':
        // The fixed number of dots doesn't reveal the password's length.
        return '••••••••';
      default:
        return value;
    }
  };
  if (field.kind === 'own' && !field.text) return [];
  const long = field.kind === 'area' || field.wide;
  return [{ label: say(field.label, texts), text: field.text ? field.text(values) : usual(), long }];
}

/** The text of a choice. A stored choice that is no longer on offer is shown as its id. */
function choiceText({ options: { rows, id, text }, holdsRow }: SelectField<any>, choice: any): string {
  // Compares as strings, so a held number 7 finds a row whose id is "7".
  return holdsRow ? choice[text] : (rows().find((row) => String(row[id]) === String(choice))?.[text] ?? choice);
}
