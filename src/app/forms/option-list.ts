import { computed, inject, Signal, signal } from '@angular/core';
import { defaultIfEmpty, forkJoin, map, Observable } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { chosen } from '@core/backend/query';
import { Read, send, tidied } from '@core/backend/read';
import { mergeAnswers } from '@core/screen/merge-answers';
import { Screen } from '@core/screen/screen';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';

/** The options of a select: its rows, and the fields of a row that hold an option's value and its text. */
export interface Options<T = any> {
  readonly rows: Signal<readonly T[]>;
  readonly loading: Signal<boolean>;
  readonly id: string;
  readonly text: string;
}

/** Which fields of a row hold an option's value and its text. */
export interface OptionNames<T> {
  id: keyof T & string;
  text: keyof T & string;
}

/** Settings of a list of options. `A` are the arguments that the list is loaded with. */
export interface OptionListSettings<T, A extends unknown[] = []> {
  /** Called after each successful answer, for example to choose an option or to load a list that depends on this one. */
  loaded?: (rows: readonly T[], ...asked: A) => void;
  /** Keeps the old rows until new ones have arrived. */
  keepsRows?: boolean;
  /** Shows the messages that come with a successful answer. */
  messages?: boolean;
}

type Rows<T> = readonly T[] | null | undefined;

let lists = 0;

/**
 * Options that are loaded from the backend. When the list is loaded again, the answer to the earlier request is ignored. A
 * failure is shown and leaves the list empty, until `screen.retryFailed()` loads it again; the buttons Search and Clear do
 * that.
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
    /** One request, or several that are sent at once; their rows are joined in this order. */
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

  /** Loads the options for a choice in another field, or empties the list if nothing is chosen there. */
  loadFor(choice: A[0] | null | undefined): void {
    if (chosen(choice)) this.load(...([choice] as unknown as A));
    else this.empty();
  }

  /** Marks the list as loading already while it waits for another request, whose answer it depends on. */
  expect(): void {
    this.state.set('loading');
  }

  /** Empties the list and ignores an answer that is still under way. */
  empty(): void {
    this.screen.drop(this.name);
    this.found.set([]);
    this.state.set('resting');
    this.release();
  }

  /** Calls back once, as soon as the list isn't loading any more, whether it succeeded or failed. */
  whenEnded(then: () => void): void {
    if (this.loading()) this.waiting.push(then);
    else then();
  }

  /** The row with this id. */
  find(id: unknown): T | undefined {
    return this.byId().get(String(id));
  }

  /** The text for an id; undefined while the list doesn't have it. */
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

/** Calls back when all these lists have answered or failed. */
export function afterLists([first, ...rest]: readonly Awaitable[], then: () => void): void {
  if (first) first.whenEnded(() => afterLists(rest, then));
  else then();
}

/** Loads lists one after the other. A list that fails doesn't stop the others. */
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
 * Declares a list of options that needs no arguments, to be used as `salesTypes(screen)`. It is loaded at once, or with `later`
 * only when the screen does it, for example by `loadInTurn`.
 */
export const lookup =
  <T>(read: () => Read<Rows<T>>, names: NoInfer<OptionNames<T>>) =>
  (screen: Screen, { later, ...settings }: OptionListSettings<T> & { later?: boolean } = {}): OptionList<T> => {
    const list = new OptionList(screen, read, { ...names, ...settings });
    return later ? list : list.load();
  };

/**
 * Declares the list of all records of an entity: `entityList('FilterStatusBills', 'ID', 'STATUS')`. With `tidied` as the last
 * argument, repeated blanks in their texts become one.
 */
export const entityList = <Id extends string, Text extends string>(
  entity: string,
  id: Id,
  text: Text,
  change: typeof tidied = (read) => read,
) => lookup(() => change<Record<Id | Text, string | number>>({ entity }), { id, text });

/** A selection from a list's rows; the function may read signals. */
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
 * Options that the portal itself defines, with texts that follow the language. Note that JavaScript sorts whole-number keys of
 * an object; where the order matters, give pairs instead.
 */
export function fixedOptions(
  entries: Record<string, TextKey> | readonly (readonly [string, TextKey])[],
): Options<{ id: string; text: string }> & { textOf(id: unknown): string | undefined } {
  const texts = inject(TextsService);
  const pairs: readonly (readonly [string, TextKey])[] = Array.isArray(entries) ? entries : Object.entries(entries);
  const rows = computed(() => pairs.map(([id, key]) => ({ id, text: texts.translateLabel(key) })));
  const textOf = (id: unknown) => rows().find((row) => row.id === String(id))?.text;
  return { rows, loading: signal(false), id: 'id', text: 'text', textOf };
}

/** Options with the same texts in every language: values that are also their texts, such as numbers, or texts by value. */
export function plainOptions(values: readonly (string | number)[] | Record<string, string>): Options {
  const pairs = Array.isArray(values) ? values.map((value) => [value, value]) : Object.entries(values);
  return { rows: signal(pairs.map(([id, text]) => ({ id, text }))), loading: signal(false), id: 'id', text: 'text' };
}

/** The options Yes and No, with the values "true" and "false". */
export const yesOrNo = () => fixedOptions({ true: 'SYSTEM.YES', false: 'SYSTEM.NO' });
