import { computed, inject, Injectable, signal } from '@angular/core';
import { builtIn, Dictionary, Language, TextKey } from './dictionaries';

/** The texts of the portal by key, in the language in use. */
@Injectable({ providedIn: 'root' })
export class TextsService {
  private readonly merged: Record<Language, Map<string, string>> = {
    en_US: new Map(),
    pt_BR: new Map(),
    es_CO: new Map(),
  };
  private readonly merges = signal(0);
  private readonly selected = signal<Language>('en_US');

  /** The language whose texts are shown. */
  readonly language = this.selected.asReadonly();
  /** For dates and numbers: "pt-BR". */
  readonly locale = computed(() => this.selected().replace('_', '-'));

  /** Makes a language current, with its built-in texts merged over what is there. */
  use(language: Language): void {
    this.mergeBuiltIn(language);
    this.selected.set(language);
  }

  mergeBuiltIn(language: Language): void {
    builtIn(language).forEach((dictionary) => this.merge(language, dictionary));
  }

  /** Lays a dictionary over the texts of a language: a text replaces the one under the same key, all others stay. */
  merge(language: Language, dictionary: Dictionary): void {
    flatten(dictionary, '', this.merged[language]);
    this.merges.update((n) => n + 1);
  }

  /** The text of a key, or the key itself when there is none. Read in a template or a computed it follows the language. */
  translateLabel(key: TextKey, ...values: unknown[]): string {
    return this.lookup(key, ...values);
  }

  /** The text of a key in a language that need not be the one in use, such as that of a report. */
  translateIn(language: Language, key: TextKey): string {
    if (!this.merged[language].size) this.mergeBuiltIn(language);
    return this.merged[language].get(key) ?? key;
  }

  /** For keys that come from elsewhere: from a widget's input or from the server. */
  lookup(key: string, ...values: unknown[]): string {
    this.merges();
    const text = this.merged[this.selected()].get(key);
    return text === undefined ? key : fill(text, ...values);
  }
}

/** Puts values in the places {{0}}, {{1}} … or {0}, {1} … of a text, as they are: a place inside a value stays. */
function fill(text: string, ...values: unknown[]): string {
  if (!values.length) return text;
  return text.replace(/\{\{(\d)\}\}|\{(\d)\}/g, (place, double, single) => {
    const value = values[Number(double ?? single)];
    return value === undefined ? place : String(value);
  });
}

/** Server dictionaries are outside data: what is neither a text nor an object is skipped. */
function flatten(dictionary: Dictionary, path: string, into: Map<string, string>): void {
  for (const [name, entry] of Object.entries(dictionary)) {
    if (typeof entry === 'string') into.set(path + name, entry);
    else if (entry && typeof entry === 'object' && !Array.isArray(entry)) flatten(entry, `${path}${name}.`, into);
  }
}

export type Translate = (key: TextKey) => string;

/** For plain functions that need texts. Called in a template or a computed, it follows the language. */
export function injectTranslate(): Translate {
  const texts = inject(TextsService);
  return (key) => texts.translateLabel(key);
}
