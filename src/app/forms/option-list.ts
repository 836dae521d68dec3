import { computed, inject, Signal, signal } from '@angular/core';
import { defaultIfEmpty, forkJoin, map, Observable } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { chosen } from '@core/backend/query';
import { Read, send } from '@core/backend/read';
import { mergeAnswers } from '@core/screen/merge-answers';
import { Screen } from '@core/screen/screen';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';

/** What a select offers: the rows, and which of their fields are the value and the text. */
export interface Options<T = any> {
  readonly rows: Signal<readonly T[]>;
  readonly loading: Signal<boolean>;
  readonly id: string;
  readonly text: string;
}

/** The fields of a row that are a select's value and its text. */
export interface OptionNames<T> {
  id: keyof T & string;
  text: keyof T & string;
}

/** What a screen may want of a list. A: what the list is asked with. */
export interface OptionListSettings<T, A extends unknown[] = []> {
  /** After a sound answer: chooses something, or starts a list that depends on this one. */
  loaded?: (rows: readonly T[], ...asked: A) => void;
  /** The last rows stay until new ones have come. */
  keepsRows?: boolean;
  /** The messages of a sound answer are shown. */
  messages?: boolean;
}

type Rows<T> = readonly T[] | null | undefined;

let lists = 0;

/**
 * A list that the backend fills. Only the answer to its latest request counts. A failure is shown and leaves the list empty
 * until `screen.retryFailed()` asks again, as Search and Clear do.
 */
export class OptionList<T, A extends unknown[] = []> implements Options<T> {
  private readonly http = inject(HttpClientService);
  private readonly name = `options ${++lists}`;
  private readonly found = signal<readonly T[]>([]);
  private readonly state = signal<'resting' | 'loading' | 'failed'>('resting');
  private readonly byId = computed(
    () =>
      new Map(
        this.found()
          .map((row) => [String(row[this.id]), row] as const)
          .reverse(),
      ),
  );
  private waiting: (() => void)[] = [];

  readonly rows = this.found.asReadonly();
  readonly loading = computed(() => this.state() === 'loading');
  readonly failed = computed(() => this.state() === 'failed');
  readonly id: keyof T & string;
  readonly text: keyof T & string;

  constructor(
    private readonly screen: Screen,
    /** Several reads go out at once, and their rows are joined in their order. */
    private readonly read: (...asked: A) => Read<Rows<T>> | Read<Rows<T>>[],
    private readonly settings: NoInfer<OptionNames<T> & OptionListSettings<T, A>>,
  ) {
    this.id = settings.id;
    this.text = settings.text;
  }

  load(...asked: A): this {
    const { loaded, keepsRows, messages = false } = this.settings;
    if (!keepsRows) this.found.set([]);
    this.state.set('loading');
    const use = ({ value }: Answer<Rows<T>>) => {
      this.found.set(value ?? []);
      this.state.set('resting');
      loaded?.(this.found(), ...asked);
      this.release();
    };
    const failed = () => {
      this.state.set('failed');
      this.release();
    };
    const retry = () => this.load(...asked);
    this.screen.run(this.name, this.request(this.read(...asked)), use, { messages, quiet: true, failed, retry });
    return this;
  }

  /** Follows the choice that it depends on: without one it is empty. */
  loadFor(choice: A[0] | null | undefined): void {
    if (chosen(choice)) this.load(...([choice] as unknown as A));
    else this.empty();
  }

  /** Looks as if it were loading, while the request that it depends on is under way. */
  expect(): void {
    this.state.set('loading');
  }

  /** Nothing to choose from; an answer on its way is dropped. */
  empty(): void {
    this.screen.drop(this.name);
    this.found.set([]);
    this.state.set('resting');
    this.release();
  }

  /** Calls back once when the list is no longer loading, however that ended. */
  whenEnded(then: () => void): void {
    if (this.loading()) this.waiting.push(then);
    else then();
  }

  /** The row that a select's value stands for. */
  find(id: unknown): T | undefined {
    return this.byId().get(String(id));
  }

  /** The text for an id, as soon as the list has it. */
  textOf(id: unknown): string | undefined {
    const row = this.find(id);
    return row && String(row[this.text] ?? '');
  }

  private request(reads: Read<Rows<T>> | Read<Rows<T>>[]): Observable<Answer<Rows<T>>> {
    if (!Array.isArray(reads)) return send(this.http, reads);
    return forkJoin(reads.map((read) => send(this.http, read))).pipe(
      defaultIfEmpty([]),
      map((answers) => ({ ...mergeAnswers(answers), value: answers.flatMap((answer) => answer?.value ?? []) })),
    );
  }

  private release(): void {
    this.waiting.splice(0).forEach((then) => then());
  }
}

type Awaitable = Pick<OptionList<unknown>, 'whenEnded'>;

/** Goes on when all these lists have answered or failed. */
export function afterLists([first, ...rest]: readonly Awaitable[], then: () => void): void {
  if (first) first.whenEnded(() => afterLists(rest, then));
  else then();
}

/** Asks for lists strictly one after the other; a failure does not stop the chain. */
export function loadInTurn(
  lists: readonly (Awaitable & { load(): unknown; expect(): void })[],
  then?: () => void,
): void {
  const [first, ...rest] = lists;
  if (!first) return then?.();
  rest.forEach((list) => list.expect());
  first.load();
  first.whenEnded(() => loadInTurn(rest, then));
}

/**
 * Declares a list that needs no choice to be asked for, so that a screen says `salesTypes(screen)`. It loads at once, unless
 * the screen wants it `later`, as for `loadInTurn`.
 */
export const lookup =
  <T>(read: () => Read<Rows<T>>, names: NoInfer<OptionNames<T>>) =>
  (screen: Screen, { later, ...settings }: OptionListSettings<T> & { later?: boolean } = {}): OptionList<T> => {
    const list = new OptionList(screen, read, { ...names, ...settings });
    return later ? list : list.load();
  };

/** Some of a list's rows; the function may read signals. */
export const someOf = <T>(
  { rows, loading, id, text }: Options<T>,
  pick: (rows: readonly T[]) => readonly T[],
): Options<T> => ({
  rows: computed(() => pick(rows())),
  loading,
  id,
  text,
});

/**
 * A list that the screen knows by itself: values with their texts, which follow the language. Keys that are whole numbers come
 * out of a record in rising order; give pairs where their order counts.
 */
export function fixedOptions(
  entries: Record<string, TextKey> | readonly (readonly [string, TextKey])[],
): Options<{ id: string; text: string }> {
  const texts = inject(TextsService);
  const pairs: readonly (readonly [string, TextKey])[] = Array.isArray(entries) ? entries : Object.entries(entries);
  const rows = computed(() => pairs.map(([id, key]) => ({ id, text: texts.translateLabel(key) })));
  return { rows, loading: signal(false), id: 'id', text: 'text' };
}

/** Values that are their own texts, such as numbers. */
export const plainOptions = (values: readonly (string | number)[]): Options<{ value: string | number }> => ({
  rows: signal(values.map((value) => ({ value }))),
  loading: signal(false),
  id: 'value',
  text: 'value',
});

/** Yes and No, with the values "true" and "false". */
export const yesOrNo = () => fixedOptions({ true: 'SYSTEM.YES', false: 'SYSTEM.NO' });
