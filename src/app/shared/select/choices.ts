import { sortArray } from '@core/values/lists';

/** A row as an entry of the list. */
export interface Choice {
  /** What picking it gives: the row's value field, or the row itself when no such field is named. */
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

/** The kinds with a list of our own, which leaves out rows without a value or a text. */
export const isSearchable = (type: SelectType): boolean => type === 'single' || type === 'multiple';

/** The entries of a list: the default rows first, or all sorted by their text. The rows themselves stay as they are. */
export function buildChoices(rows: readonly any[], defaults: readonly any[], settings: ChoiceSettings): Choice[] {
  const choice = (row: any) => toChoice(row, settings);
  const offered = ({ row, value, text }: Choice) =>
    !isSearchable(settings.type) || (row !== null && !absent(value) && text !== '');
  const empty: Choice[] = settings.type === 'single' ? [{ value: '', text: '', row: null }] : [];
  const all = [...defaults.map(choice).filter(offered), ...empty, ...rows.map(choice).filter(offered)];
  // Plain values without a field to show keep their order.
  if (!settings.alphabeticalSort || !settings.optionDisplay) return all;
  return settings.optionGroup ? sortArray(all, 'group') : sortArray(all, 'text');
}

function toChoice(row: any, { type, optionValue, optionDisplay, optionGroup }: ChoiceSettings): Choice {
  const value = optionValue ? row?.[optionValue] : row;
  const group = optionGroup?.trim() ? row?.[optionGroup] : undefined;
  return {
    // A type-ahead gives the field as the row holds it, all others as text.
    value: type === 'autocomplete' || !optionValue || absent(value) ? value : String(value),
    text: (optionDisplay ? row?.[optionDisplay] : row) ?? '',
    ...(absent(group) ? {} : { group: String(group) }),
    row,
  };
}

const absent = (value: unknown): boolean => value === null || value === undefined;

/** Neighbouring groups for drop-downs that draw headings; entries without a group stand alone. */
export function inGroups(choices: readonly Choice[]): { label?: string; choices: Choice[] }[] {
  const groups = new Map<string | undefined, { label?: string; choices: Choice[] }>();
  for (const choice of choices) {
    const group = groups.get(choice.group) ?? { label: choice.group, choices: [] };
    group.choices.push(choice);
    groups.set(choice.group, group);
  }
  return [...groups.values()];
}

/** Whether a screen's value means this entry. Ids count as equal when they read the same, rows when they are the same. */
export const means = (model: unknown, { value }: Choice): boolean =>
  model === value || (typeof value !== 'object' && typeof model !== 'object' && String(model) === String(value));
