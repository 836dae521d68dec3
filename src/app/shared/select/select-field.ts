import { Signal, TemplateRef } from '@angular/core';
import { Choice } from './choices';

/** What `tes-select` hands to the part of it that draws its type. */
export interface SelectField {
  readonly id: Signal<string>;
  readonly name: Signal<string>;
  /** For a field that no label names. */
  readonly ariaLabel: Signal<string | null | undefined>;
  readonly size: Signal<string>;
  readonly customStyle: Signal<string | undefined>;
  readonly choices: Signal<Choice[]>;
  readonly selected: Signal<any>;
  /** Disabled, or waiting for its rows. */
  readonly off: Signal<boolean>;
  readonly loading: Signal<boolean>;
  /** What an empty field reads: a prompt, or the loading text. */
  readonly prompt: Signal<string>;
  readonly container: Signal<string | undefined>;
  choose(value: unknown): void;
  /** Shows again what the screen holds. */
  restore(): void;
  /** The user has left the field: what he had typed without choosing an entry, or an empty text. */
  leaveUntaken(text: string): void;
}

/** Whether a blur means that the user has left the field. Another window or tab in front of it means nothing. */
export const hasLeft = ({ target }: FocusEvent): boolean => document.activeElement !== target;

export interface SearchSettings {
  multiple: boolean;
  grouped: boolean;
  allowClear: boolean;
  allowNewOptions: boolean;
  selectionFormat?: 'counter' | 'summary' | null;
}

export interface SuggestionSettings {
  minlength: number;
  icon?: string;
  /** Draws one suggestion; its context is the row. */
  itemTemplate?: TemplateRef<{ $implicit: any }> | null;
}
