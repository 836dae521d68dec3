import { computed, inject, Signal, signal } from '@angular/core';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { Screen } from '@core/screen/screen';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { Read, send } from '@core/backend/read';

/** What a select offers: the rows, and which of their fields are the value and the text. */
export interface Options<T = any> {
  readonly rows: Signal<readonly T[]>;
  readonly loading: Signal<boolean>;
  readonly id: keyof T & string;
  readonly text: keyof T & string;
}

export interface OptionListSettings<T, A extends unknown[]> {
  id: keyof T & string;
  text: keyof T & string;
  /** The rows of an answer, when they aren't its plain value. */
  rows?: (answer: Answer, ...asked: A) => readonly T[] | undefined;
  /** Chooses something, or starts the next list. */
  loaded?: (rows: readonly T[], ...asked: A) => void;
}

let lists = 0;

/** A list that the backend fills. Only the answer to its latest request counts; a failure is shown and leaves it empty. */
export class OptionList<T, A extends unknown[] = []> implements Options<T> {
  private readonly http = inject(HttpClientService);
  private readonly name = `options ${++lists}`;
  private readonly found = signal<readonly T[]>([]);
  private readonly waiting = signal(false);

  readonly rows = this.found.asReadonly();
  readonly loading = this.waiting.asReadonly();
  readonly id: keyof T & string;
  readonly text: keyof T & string;

  constructor(
    private readonly screen: Screen,
    private readonly read: (...asked: A) => Read,
    private readonly settings: OptionListSettings<T, A>,
  ) {
    this.id = settings.id;
    this.text = settings.text;
  }

  load(...asked: A): this {
    this.found.set([]);
    this.waiting.set(true);
    const { rows = ({ value }: Answer) => value as T[], loaded } = this.settings;
    const use = (answer: Answer) => {
      this.found.set(rows(answer, ...asked) ?? []);
      this.waiting.set(false);
      loaded?.(this.found(), ...asked);
    };
    const failed = () => this.waiting.set(false);
    this.screen.run(this.name, send(this.http, this.read(...asked)), use, { messages: false, quiet: true, failed });
    return this;
  }

  /** Nothing to choose from; an answer on its way is dropped. */
  empty(): void {
    this.screen.drop(this.name);
    this.found.set([]);
    this.waiting.set(false);
  }

  /** The row that a select's value stands for. */
  find(id: unknown): T | undefined {
    return this.found().find((row) => String(row[this.id]) === String(id));
  }
}

/** A list that the screen knows by itself: values with their texts, which follow the language. */
export function fixedOptions(entries: Record<string, TextKey>): Options<{ id: string; text: string }> {
  const texts = inject(TextsService);
  const rows = computed(() => Object.entries(entries).map(([id, key]) => ({ id, text: texts.translateLabel(key) })));
  return { rows, loading: signal(false), id: 'id', text: 'text' };
}

/** Values that are their own texts, such as numbers. */
export const plainOptions = (values: readonly (string | number)[]): Options<{ value: string | number }> => ({
  rows: signal(values.map((value) => ({ value }))),
  loading: signal(false),
  id: 'value',
  text: 'value',
});
