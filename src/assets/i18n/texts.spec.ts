import { describe, expect, it } from 'vitest';
import { builtIn, type Dictionary, type Language, type TextKey } from '@core/texts/dictionaries';

type Entry = [key: string, text: string | null];

const flat = (dictionary: Dictionary, path = ''): Entry[] =>
  Object.entries(dictionary).flatMap(([name, value]): Entry[] =>
    value && typeof value === 'object' ? flat(value, `${path}${name}.`) : [[path + name, value]],
  );
const textsOf = (language: Language) => new Map(builtIn(language).flatMap((dictionary) => flat(dictionary)));
const english = textsOf('en_US');

const placeholders = (text?: string | null) =>
  (text?.match(/\{\{\d\}\}|\{\d\}|:(adminName|userName|groupName|role)\b/g) ?? []).sort().join(' ');

/** Screens join these texts with a value or with each other: the blanks at their ends keep the words apart. */
const joined: Record<string, TextKey[]> = {
  text_: [
    'APP.SELECTION_ADD_NEW',
    'SYSTEM.EXCLUDING',
    'NOTIFICATION.YOU_HAVE',
    'NOTIFICATION.PROCESS_WORKFLOW',
    'CRUD.APPROVERS.EDIT',
    'REPORT.HUMAN_RESOURCES.EMPLOYEE.SITUATION_BIGGER',
    'REPORT.HUMAN_RESOURCES.EMPLOYEE.SITUATION_SMALLER',
    'DOCUMENT.HUMAN_RESOURCES.HOURS_CLOSURE.APPROVED_BY',
    'DOCUMENT.HUMAN_RESOURCES.HOURS_CLOSURE.BLOCK_PROCESSED',
    'DOCUMENT.HUMAN_RESOURCES.HOURS_CLOSURE.DETAIL_PERIOD',
  ],
  _text: ['SYSTEM.OBJECT', 'SYSTEM.OBJECTS', 'DOCUMENT.HUMAN_RESOURCES.HOURS_CLOSURE.AT_PROCESSED'],
  _text_: [
    'SYSTEM.TO',
    'SYSTEM.OF',
    'DOCUMENT.HUMAN_RESOURCES.HOURS_CLOSURE.IN_DAY',
    'DOCUMENT.HUMAN_RESOURCES.HOURS_CLOSURE.AT',
  ],
};
const ends = (text?: string | null) => text?.replace(/\S(.*\S)?/s, 'text').replaceAll(' ', '_');

describe.each<Language>(['en_US', 'pt_BR', 'es_CO'])('texts in %s', (language) => {
  const texts = textsOf(language);
  const keysWhere = (wrong: (text: string | null | undefined, inEnglish: string | null) => boolean) =>
    [...english].filter(([key, inEnglish]) => wrong(texts.get(key), inEnglish)).map(([key]) => key);

  it('lack none, and are empty only where the English text is', () => {
    expect(keysWhere((text, inEnglish) => text == null || !text.trim() !== !inEnglish)).toEqual([]);
  });

  it('hold the placeholders of the English text', () => {
    expect(keysWhere((text, inEnglish) => placeholders(text) !== placeholders(inEnglish))).toEqual([]);
  });

  it.each(Object.entries(joined))('keep the blanks of joined texts: %s', (shape, keys) => {
    expect(keys.filter((key) => ends(texts.get(key)) !== shape)).toEqual([]);
  });
});
