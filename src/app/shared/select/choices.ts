import { sortArray } from '@core/values/lists';

/** An option of the list, made from a row. */
export interface Choice {
  /** The value when the option is selected: a field of the row, or the whole row if none is named. */
  value: unknown;
  text: string | number;
  group?: string;
  row: any;
}

export type SelectType = 'native' | 'single' | 'multiple' | 'autocomplete' | 'advanced';

export interface ChoiceSettings {
  type: SelectType;
  optionValue?: string;
  optionDisplay?: string;
  optionGroup?: string;
  alphabeticalSort: boolean;
}

/** The types with a search field. They leave out rows without a value or text. */
export const isSearchable = (type: SelectType): boolean => type === 'single' || type === 'multiple';

/** Builds the options: default rows first, or all sorted by their text. The rows aren't changed. */
export function buildChoices(rows: readonly any[], defaults: readonly any[], settings: ChoiceSettings): Choice[] {
  const choice = (row: any) => toChoice(row, settings);
  const offered = ({ row, value, text }: Choice) =>
    !isSearchable(settings.type) || (row !== null && !absent(value) && text !== '');
  const empty: Choice[] = settings.type === 'single' ? [{ value: '', text: '', row: null }] : [];
  const all = [...defaults.map(choice).filter(offered), ...empty, ...rows.map(choice).filter(offered)];
  // Plain values, for which no field is named, keep their order.
  if (!settings.alphabeticalSort || !settings.optionDisplay) return all;
  return settings.optionGroup ? sortArray(all, 'group') : sortArray(all, 'text');
}

function toChoice(row: any, { type, optionValue, optionDisplay, optionGroup }: ChoiceSettings): Choice {
  const value = optionValue ? row?.[optionValue] : row;
  const group = optionGroup?.trim() ? row?.[optionGroup] : undefined;
  return {
    // A type-ahead returns the value with its original type, the others as text.
    value: type === 'autocomplete' || !optionValue || absent(value) ? value : String(value),
    text: (optionDisplay ? row?.[optionDisplay] : row) ?? '',
    ...(absent(group) ? {} : { group: String(group) }),
    row,
  };
}

const absent = (value: unknown): boolean => value === null || value === undefined;

/** Groups the options for lists with headings. Options without a group have no heading. */
export function inGroups(choices: readonly Choice[]): { label?: string; choices: Choice[] }[] {
  const groups = new Map<string | undefined, { label?: string; choices: Choice[] }>();
  for (const choice of choices) {
    const group = groups.get(choice.group) ?? { label: choice.group, choices: [] };
    group.choices.push(choice);
    groups.set(choice.group, group);
  }
  return [...groups.values()];
}

/** Whether an option belongs to the screen's value. Ids are compared as text, rows by identity. */
export const means = (model: unknown, { value }: Choice): boolean =>
  model === value || (typeof value !== 'object' && typeof model !== 'object' && String(model) === String(value));
