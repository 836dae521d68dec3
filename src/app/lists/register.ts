import { computed, inject, signal } from '@angular/core';
import { Answer } from '@core/backend/answer';
import { CallOptions, HttpClientService } from '@core/backend/http-client.service';
import { given, plain } from '@core/backend/query';
import { isRefused, Outcome, sendEach } from '@core/screen/send-each';
import type { TextKey } from '@core/texts/dictionaries';
import { Define } from './definition';
import { List } from './list';

/** The records behind the rows of an administration list. E: a record as the form edits it. */
export interface RecordDefinition<R extends object, E extends object> {
  entity: string;
  system?: CallOptions['system'];
  key: keyof R & keyof E & string;
  /** What a record is called: in the form's title, and when it is to be deleted. */
  code: keyof R & keyof E & string;
  /** What a new one is called: "External System". */
  caption: TextKey;
  fresh: E;
  required: (keyof E & string)[];
  /** The bodies that are sent. */
  created: (record: E) => object;
  changed: (record: E) => object;
}

/** The state of an administration screen: a list whose rows can be ticked and deleted, and open a form in its place. */
export class Register<F extends object, R extends object, E extends object> {
  private readonly http = inject(HttpClientService);

  readonly list: List<F, R>;
  readonly record = signal({} as E);
  /** The record before the user changed it. */
  private readonly before = signal({} as E);
  private readonly purpose = signal<'create' | 'change'>('create');
  /** Which form stands in place of the list. */
  readonly form = computed(() => this.list.opened() && this.purpose());
  /** Somebody tried to save: from now on the form shows which required values are missing. */
  private readonly tried = signal(false);
  readonly missing = computed((): readonly string[] =>
    this.tried() ? this.definition.required.filter((name) => !given(this.record()[name])) : [],
  );
  /** The records whose deletion the user is asked to confirm. */
  readonly doomed = signal<readonly (R | E)[]>([]);
  readonly reading = computed(() => this.list.screen.sending('record'));
  /** The form is being saved, or something deleted. */
  readonly busy = computed(() => this.list.screen.sending('save') || this.list.screen.sending('delete'));

  constructor(
    define: Define<F, R>,
    readonly definition: RecordDefinition<R, E>,
  ) {
    this.list = new List((list) => ({ ...define(list), ticks: true, open: (row) => this.change(row) }));
  }

  create(): void {
    this.show('create', this.definition.fresh);
  }

  /** Opens the record of a row, read anew. */
  private change(row: R): void {
    const { key, fresh } = this.definition;
    this.show('change', fresh);
    const read = this.http.odata<E>(this.address(row[key]), this.options());
    this.list.screen.run('record', read, ({ value }) => this.fill(value), { failed: () => this.back() });
  }

  private show(purpose: 'create' | 'change', record: E): void {
    this.list.screen.clear();
    // A record asked for earlier would overwrite what is typed into this form.
    this.list.screen.drop('record');
    this.purpose.set(purpose);
    this.fill(record);
    this.list.opened.set({ ...record });
  }

  private fill(record: E): void {
    this.before.set(record);
    this.cancel();
  }

  edit(values: Partial<E>): void {
    this.record.update((record) => ({ ...record, ...values }));
  }

  /** Takes back what the user has changed; the form stays open. */
  cancel(): void {
    this.tried.set(false);
    this.record.set(this.before());
  }

  back(): void {
    this.list.opened.set(null);
  }

  save(): void {
    const { entity, key, created, changed } = this.definition;
    const record = this.record();
    this.tried.set(true);
    if (this.missing().length) return;
    this.list.screen.clear();
    const request =
      this.purpose() === 'create'
        ? this.http.odataPost(entity, created(record), this.options())
        : this.http.put(this.address(record[key]), changed(record), this.options());
    const form = this.list.opened();
    this.list.screen.send('save', request, () => this.finish(form));
  }

  /** Lists the records anew. The form that is done closes; one that the user has opened meanwhile stays. */
  private finish(form: object | null): void {
    if (this.list.opened() === form) this.back();
    this.list.reload();
  }

  /** Deletes what the user has confirmed. */
  delete(): void {
    const records = this.doomed();
    this.list.screen.clear();
    const request = sendEach(records, (record) =>
      this.http.delete(this.address((record as R)[this.definition.key]), this.options()),
    );
    const form = this.list.opened();
    const ended = (answer: Answer<Outcome<R | E>[]>) => this.afterDeletion(answer, form);
    this.list.screen.send('delete', request, ended, { failed: (answer) => ended(answer as typeof answer & Answer) });
  }

  private afterDeletion({ value: outcomes, errors }: Answer<Outcome<R | E>[]>, form: object | null): void {
    for (const { failure } of outcomes) if (failure) this.list.screen.buildHttpError(failure);
    // Errors that several deletions share are told once; the list then shows which records they left.
    const allTold = outcomes.every(isRefused) && errors?.length === outcomes.length;
    if (!allTold) this.finish(form);
  }

  private address(key: unknown): string {
    return `${this.definition.entity}(${plain(key)})`;
  }

  private options(): CallOptions {
    return { system: this.definition.system };
  }
}
