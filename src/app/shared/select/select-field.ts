import { Signal, TemplateRef } from '@angular/core';
import { Choice } from './choices';

/** What `tes-select` provides to the components that draw its types. */
export interface SelectField {
  readonly id: Signal<string>;
  readonly name: Signal<string>;
  /** Name for screen readers, if the field has no label. */
  readonly ariaLabel: Signal<string | null | undefined>;
  readonly size: Signal<string>;
  readonly customStyle: Signal<string | undefined>;
  readonly choices: Signal<Choice[]>;
  readonly selected: Signal<any>;
  /** Goes up when the host has replaced all values, as after Cancel. */
  readonly generation: Signal<number>;
  readonly disabled: Signal<boolean>;
  /** Whether the field waits for its rows. Tab doesn't skip it then, and what is typed is looked up when they are there. */
  readonly loading: Signal<boolean>;
  /** Text of an empty field: a prompt, or the loading text. */
  readonly prompt: Signal<string>;
  readonly container: Signal<string | undefined>;
  choose(value: unknown): void;
  /** Resets the field to the screen's value. */
  restore(): void;
  /** Reports that the user has left the field, with the text that he had typed without choosing an option, or an empty text. */
  leaveUntaken(text: string): void;
}

/**
 * Whether the user has left the field. A `blur` event also fires when he switches to another window or tab, which doesn't
 * count.
 */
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
  /** Template for a suggestion; its context is the row. */
  itemTemplate?: TemplateRef<{ $implicit: any }> | null;
}
