/*
 * Measures the built-in texts of each language against the English ones, then checks how texts
 * from the server are laid over them. For the comparison the nested dictionaries are flattened
 * into maps with dotted keys. The checks collect the keys that break a rule and expect none, so a
 * failure names the texts to correct.
 */
import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { builtIn, type Dictionary, type Language, type TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';

type Entry = [key: string, text: string | null];

/**
 * Walks down the groups: `{ APP: { TITLE: 'Hi' } }` becomes `['APP.TITLE', 'Hi']`. The test for a
 * value comes first because `typeof null` is 'object' too, and a text may be null.
 */
const flat = (dictionary: Dictionary, path = ''): Entry[] =>
  Object.entries(dictionary).flatMap(([name, value]): Entry[] =>
    value && typeof value === 'object' ? flat(value, `${path}${name}.`) : [[path + name, value]],
  );
/**
 * Where several dictionaries of a language have the same key, the last one wins.
 */
const textsOf = (language: Language) => new Map(builtIn(language).flatMap((dictionary) => flat(dictionary)));
const english = textsOf('en_US');

/**
 * Sorted, since a translation may put its placeholders in another order. One used twice must also
 * appear twice in the translation.
 */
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
/**
 * Reduces a text to its shape: ' to ' becomes '_text_'. A second blank at an end gives another
 * shape and fails, as does a missing text.
 */
const ends = (text?: string | null) => text?.replace(/\S(.*\S)?/s, 'text').replaceAll(' ', '_');

describe.each<Language>(['en_US', 'pt_BR', 'es_CO'])('texts in %s', (language) => {
  const texts = textsOf(language);
  const keysWhere = (wrong: (text: string | null | undefined, inEnglish: string | null) => boolean) =>
    [...english].filter(([key, inEnglish]) => wrong(texts.get(key), inEnglish)).map(([key]) => key);

  it('lack none, and are empty only where the English text is', () => {
    // The two negations differ when just one of the texts is empty. Blanks alone count as empty in
    // the translation.
    expect(keysWhere((text, inEnglish) => text == null || !text.trim() !== !inEnglish)).toEqual([]);
  });

  it('hold the placeholders of the English text', () => {
    expect(keysWhere((text, inEnglish) => placeholders(text) !== placeholders(inEnglish))).toEqual([]);
  });

  it.each(Object.entries(joined))('keep the blanks of joined texts: %s', (shape, keys) => {
    expect(keys.filter((key) => ends(texts.get(key)) !== shape)).toEqual([]);
  });
});

describe('texts of the server', () => {
  // Keeps the expected message out of the test output and records it for the comparison below.
  const parseErrors = vi.spyOn(console, 'error').mockReturnValue();
  const key: TextKey = 'APP.MESSAGES.ERROR_NO_DATA';
  // JSON leaves out an undefined `OWN`, so the custom result replaces one text and leaves the
  // other alone.
  const result = (ERROR_NO_DATA: string, OWN?: string) => JSON.stringify({ APP: { MESSAGES: { ERROR_NO_DATA, OWN } } });
  const builtInText = english.get(key)!;

  // The results are in the order of merging, custom ones last. In the third case nothing supplies
  // `OWN`, so its lookup gives the key itself.
  it.each([
    ['custom ones over the others', [result('Server', 'Own'), result('Custom')], ['Custom', 'Own'], []],
    ['without custom ones', [result('Server', 'Own'), null], ['Server', 'Own'], []],
    ['one that cannot be read', ['{', result('Custom')], ['Custom', 'APP.MESSAGES.OWN'], ['AppTranslations']],
  ])('win over built-in ones until the language changes: %s', (_, results, shown, unread) => {
    const texts = TestBed.inject(TextsService);
    const shownNow = () => [texts.translateLabel(key), texts.lookup('APP.MESSAGES.OWN')];
    texts.use('en_US');
    texts.mergeFromServer(
      'en_US',
      results.map((text) => ({ value: { result: text } })),
    );
    expect(shownNow()).toEqual(shown);
    expect(parseErrors.mock.calls.flat()).toEqual(unread.map((name) => `Error parsing ${name}`));
    // After a reload of the page, its start and the first screen both choose the same language.
    texts.use('en_US');
    expect(shownNow()).toEqual(shown);
    texts.use('pt_BR');
    texts.use('en_US');
    // The change of language brings back the built-in text, but a key that only the server knows
    // keeps its text.
    expect(shownNow()).toEqual([builtInText, shown[1]]);
  });
});
