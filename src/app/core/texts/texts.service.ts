import { computed, inject, Injectable, signal } from '@angular/core';
import type { Answer } from '../backend/answer';
import { builtIn, Dictionary, Language, TextKey } from './dictionaries';

/** The texts of the portal by their keys, in the current language. */
@Injectable({ providedIn: 'root' })
export class TextsService {
  private readonly merged: Record<Language, Map<string, string>> = {
    en_US: new Map(),
    pt_BR: new Map(),
    es_CO: new Map(),
  };
  private readonly merges = signal(0);
  private readonly selected = signal<Language>('en_US');

  /** The current language. */
  readonly language = this.selected.asReadonly();
  /** The current language as dates and numbers need it, such as "pt-BR". */
  readonly locale = computed(() => this.selected().replace('_', '-'));

  /** Changes the language. Only then do its built-in texts replace merged ones with the same key, such as the backend's. */
  use(language: Language): void {
    if (language !== this.selected() || !this.merged[language].size) this.mergeBuiltIn(language);
    this.selected.set(language);
  }

  private mergeBuiltIn(language: Language): void {
    builtIn(language).forEach((dictionary) => this.merge(language, dictionary));
  }

  /** Adds a dictionary to a language. It replaces texts with the same key; all others stay. */
  merge(language: Language, dictionary: Dictionary): void {
    flatten(dictionary, '', this.merged[language]);
    this.merges.update((n) => n + 1);
  }

  /** Adds the backend's texts: the answers for its own dictionary and for the custom one, which takes precedence. */
  mergeFromServer(language: Language, answers: readonly Answer<{ result?: string | null } | null>[]): void {
    answers.forEach(({ value }, i) => {
      if (!value?.result) return;
      try {
        this.merge(language, JSON.parse(value.result));
      } catch {
        console.error(`Error parsing ${['AppTranslations', 'AppCustomTranslations'][i]}`);
      }
    });
  }

  /**
   * The text for a key, or the key itself if there is none. In a template or a `computed` it is updated when the language
   * changes.
   */
  translateLabel(key: TextKey, ...values: unknown[]): string {
    return this.lookup(key, ...values);
  }

  /** The text for a key in a particular language, such as that of a report. */
  translateIn(language: Language, key: TextKey): string {
    if (!this.merged[language].size) this.mergeBuiltIn(language);
    return this.merged[language].get(key) ?? key;
  }

  /** Like `translateLabel`, for keys that aren't known at compile time, such as those from a widget's input or the server. */
  lookup(key: string, ...values: unknown[]): string {
    this.merges();
    const text = this.merged[this.selected()].get(key);
    return text === undefined ? key : fill(text, ...values);
  }
}

/** Inserts values into a text at {{0}}, {{1}} … or {0}, {1} …. Placeholders inside a value aren't replaced. */
function fill(text: string, ...values: unknown[]): string {
  if (!values.length) return text;
  return text.replace(/\{\{(\d)\}\}|\{(\d)\}/g, (place, double, single) => {
    const value = values[Number(double ?? single)];
    return value === undefined ? place : String(value);
  });
}

/**
 * Turns a nested dictionary into keys like "APP.CLOSE". Entries that are neither text nor object are skipped, as the backend's
 * dictionaries may contain anything.
 */
function flatten(dictionary: Dictionary, path: string, into: Map<string, string>): void {
  for (const [name, entry] of Object.entries(dictionary)) {
    if (typeof entry === 'string') into.set(path + name, entry);
    else if (entry && typeof entry === 'object' && !Array.isArray(entry)) flatten(entry, `${path}${name}.`, into);
  }
}

export type Translate = (key: TextKey) => string;

/**
 * Gives plain functions access to the texts. In a template or a `computed`, the result is updated when the language changes.
 */
export function injectTranslate(): Translate {
  const texts = inject(TextsService);
  return (key) => texts.translateLabel(key);
}
