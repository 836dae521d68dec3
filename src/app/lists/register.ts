import { computed, inject, signal } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { CallOptions, HttpClientService } from '@core/backend/http-client.service';
import { Clause, filter, plain, text } from '@core/backend/query';
import { CreateOnce } from '@core/screen/create-once';
import { isDone, isRefused, Outcome, sendEach } from '@core/screen/send-each';
import type { TextKey } from '@core/texts/dictionaries';
import { FormDefinition, Wording } from '@forms/field';
import { Form } from '@forms/form';
import { ListDefinition } from './definition';
import { List } from './list';

/** The records behind the rows of an administration list. R: a row. E: a record as the form holds it; `start` is a new one. */
export interface RecordDefinition<R extends object, E extends object> extends FormDefinition<E> {
  entity: string;
  system?: CallOptions['system'];
  key: keyof R & keyof E & string;
  /** Names a record when it is to be deleted, and in the form's title. */
  code: keyof R & keyof E & string;
  /** Another text for the title. The row is there at once; the record when it is read, and it follows the typing. */
  title?: (row: R, record: E | null) => string;
  /** What a new one is called: "External System". */
  caption: Wording;
  /** On the button that stores a new record; "Send" unless given. */
  createButton?: TextKey;
  /** A row opens without a request, as this record. */
  fromRow?: (row: R) => E;
  /** The form's values for a record that was read, where the two differ. */
  fromRecord?: (record: never) => E;
  /** The bodies that are sent. Without `created` a step of the screen's own stores a new record, and the form completes it. */
  created?: (record: E) => object;
  changed: (record: E) => object;
  /**
   * What the form takes over when a change of the record may have been stored without an answer: the keys of what was new in it,
   * which the next Save would otherwise create again.
   */
  recovered?: (form: E, sent: E, stored: E) => Partial<E>;
  /** The conditions under which a new record is found again when the answer to it got lost; unless given, its code. */
  sameAs?: (record: E) => Clause[];
  /** Values that Save puts right in the form before it checks them, such as a name with blanks around it. */
  tidied?: (record: E) => Partial<E>;
  /** A form has opened: for a row, or for a new record. */
  opened?: (row: R | null) => void;
  /** Cancel has put the form back. */
  cancelled?: () => void;
  /** The record of a row has arrived, and fills the form. */
  arrived?: (record: E) => void;
  /** A save or a deletion has changed something, or may have. */
  ended?: () => void;
}

/** One opening of the form. An answer closes only the form that it belongs to. */
interface Opening<R> {
  row: R | null;
}

/** The list of an administration screen, and the form behind its rows. They are defined together, as they share option lists. */
export interface RegisterDefinition<F extends object, R extends object, E extends object> extends ListDefinition<F, R> {
  record: (register: Register<F, R, E>) => RecordDefinition<R, E>;
}

/** A tab beside the form that stores something of the same record. */
export interface RecordTab {
  /** It holds work that closing the form would lose. A save then leaves the form open. */
  unsaved(): boolean;
  /** It is being saved. */
  busy(): boolean;
}

/** The state of an administration screen: a list whose rows can be ticked and deleted, and open a form in its place. */
export class Register<F extends object, R extends object, E extends object> {
  private readonly http = inject(HttpClientService);
  /** The record before the user changed it; null while it is read, and for a new one. */
  private readonly before = signal<E | null>(null);
  /** The form from which a new record was sent last. */
  private lastCreation: Opening<R> | null = null;
  /** A save whose answer doesn't tell whether it was stored, until another one is accepted. */
  private unclear: { opening: Opening<R> | null; sent: E } | null = null;

  readonly list: List<F, R>;
  readonly definition: RecordDefinition<R, E>;
  readonly form: Form<E>;
  readonly creation: CreateOnce<E, R>;
  /** The other tabs of the open record; a screen that has some sets them once. */
  readonly tabs = signal<readonly RecordTab[]>([]);
  readonly opening = computed(() => this.list.opened() as Opening<R> | null);
  /** Which form stands in place of the list. */
  readonly purpose = computed(() => this.opening() && (this.opening()!.row ? 'change' : 'create'));
  /** The records whose deletion the user is asked to confirm. */
  readonly toDelete = signal<readonly (R | E)[]>([]);
  /** What the user has to answer: whether to delete, or whether a stored record is the one whose answer got lost. */
  readonly questions = new Subject<'deletion' | 'found'>();
  readonly reading = computed(() => this.list.screen.sending('record'));
  /** The form is being saved, or something deleted. */
  readonly busy = computed(
    () => this.creation.looking() || ['save', 'recovery', 'delete'].some((name) => this.list.screen.sending(name)),
  );
  /** Nothing may close the form: a refusal has to find what was typed. */
  readonly held = computed(() => this.busy() || this.tabs().some((tab) => tab.busy()));
  /** The open record as it is stored, whatever has been typed since. */
  readonly stored = this.before.asReadonly();
  /** A save would change the stored record. */
  readonly edited = computed(() => {
    const body = (record: E) => JSON.stringify(this.definition.changed(record));
    return !!this.before() && body(this.form.values()) !== body(this.before()!);
  });
  /** What stands behind "Changing". */
  readonly title = computed(() => {
    const { code, title } = this.definition;
    const [row, record] = [this.opening()?.row, this.before() && this.form.values()];
    return !row ? '' : title ? title(row, record) : String((record ?? row)[code] ?? '');
  });

  constructor(define: (list: List<F, R>) => RegisterDefinition<F, R, E>) {
    this.list = new List((list) => ({ ...define(list), ticks: true, open: (row) => this.change(row) }));
    this.definition = (this.list.definition as RegisterDefinition<F, R, E>).record(this);
    this.list.definition.rowKey = this.definition.key;
    this.form = new Form(this.definition);
    const { entity, system, created } = this.definition;
    this.creation = new CreateOnce<E, R>(this.list.screen, {
      create: (record) => this.http.odataPost(entity, created?.(record), { system }),
      latest: (record) => this.http.odata<R[]>(entity, { system, query: filter(this.sameAs(record)) }),
      isSame: () => true,
      warning: 'CRUD.UNCONFIRMED.CREATE',
    });
  }

  create(): void {
    this.show(null);
    this.definition.opened?.(null);
  }

  private change(row: R): void {
    const { fromRow, opened } = this.definition;
    this.show(row);
    if (fromRow) this.fill(fromRow(row));
    else this.read(row);
    opened?.(row);
  }

  /** The form comes into view, also from another tab. */
  reveal(): void {
    this.list.screen.clear();
    // The message about a failed list has just gone, and the form may need that list.
    this.list.screen.retryFailed();
  }

  private show(row: R | null): void {
    this.reveal();
    // A record asked for earlier would overwrite what is typed into this form.
    this.list.screen.drop('record');
    this.before.set(null);
    this.form.reset();
    this.list.opened.set({ row });
  }

  private read(row: R): void {
    const { key, system, fromRecord } = this.definition;
    const { screen } = this.list;
    const use = ({ value }: Answer<E | null>) => {
      if (value) return this.fill(fromRecord ? fromRecord(value as never) : value);
      this.close();
      screen.tell('warning', 'CRUD.MESSAGES.RECORD_MISSING');
    };
    // A form that is only read again holds work in its other tabs.
    const failed = () => this.before() || this.close();
    screen.run('record', this.http.odata<E | null>(this.address(row[key]), { system }), use, { failed });
  }

  private fill(record: E): void {
    this.before.set(record);
    this.form.fill(record);
    this.definition.arrived?.(record);
  }

  /** Takes back what the user has changed; the form stays open. */
  cancel(): void {
    const before = this.before();
    if (before) this.form.fill(before);
    else this.form.reset();
    this.definition.cancelled?.();
  }

  back(): void {
    const unclear = this.unclear && this.unclear.opening === this.opening();
    this.list.screen.clear();
    this.close();
    // The list tells what has become of it.
    if (unclear) this.refresh();
  }

  private close(): void {
    this.list.screen.drop('record');
    this.list.untick();
    this.list.opened.set(null);
  }

  save(): void {
    const { screen } = this.list;
    if (this.busy()) return;
    if (this.definition.tidied) this.form.set(this.definition.tidied(this.form.values()));
    const sound = this.form.check();
    if (screen.retryFailed() || sound) screen.clear();
    if (!sound) return;
    const [opening, record] = [this.opening(), this.form.values()];
    if (opening?.row || !this.definition.created) return this.recover(() => this.update(opening));
    // Another record in another form has nothing to do with the one in doubt.
    if (opening !== this.lastCreation && !this.isInDoubt(record)) this.creation.forget();
    this.lastCreation = opening;
    this.creation.check(
      () => this.send(opening, record, this.creation.create(record), () => this.creation.warn()),
      // The answer to the question acts on the form that is open.
      () => (opening === this.opening() ? this.questions.next('found') : this.list.reload()),
    );
  }

  private update(opening: Opening<R> | null): void {
    const { key, system, changed } = this.definition;
    const record = this.form.values();
    this.send(opening, record, this.http.put(this.address(record[key]), changed(record), { system }));
  }

  private send(opening: Opening<R> | null, sent: E, request: Observable<Answer>, failed?: () => void): void {
    const done = () => {
      this.unclear = null;
      if (opening?.row && opening === this.opening() && sent === this.form.values()) this.before.set(sent);
      this.finish(opening);
    };
    this.list.screen.send('save', request, done, {
      failed: (reason) => {
        if (mayHaveHappened(reason)) this.unclear = { opening, sent };
        failed?.();
      },
    });
  }

  /** Reads the record before it is sent again, when the last change may be stored. */
  private recover(then: () => void): void {
    const { unclear, definition, before } = this;
    const { key, system, fromRecord, recovered } = definition;
    if (!recovered || !unclear || unclear.opening !== this.opening()) return then();
    const use = ({ value }: Answer<E | null>) => {
      const stored = value && (fromRecord ? fromRecord(value as never) : value);
      if (stored) {
        before.set(stored);
        this.form.set(recovered(this.form.values(), unclear.sent, stored));
      }
      then();
    };
    this.list.screen.send('recovery', this.http.odata<E | null>(this.address(unclear.sent[key]), { system }), use);
  }

  /** The user says whether the record that was found is the one that he sent. */
  recognise(his: boolean): void {
    const sameValues = this.isInDoubt(this.form.values());
    this.creation.forget();
    if (!his) this.save();
    // What he has changed since stays in the form.
    else if (sameValues) this.finish(this.opening());
    else this.list.reload();
  }

  private sameAs(record: E): Clause[] {
    const { sameAs, code } = this.definition;
    return sameAs?.(record) ?? [text(code, record[code])];
  }

  private isInDoubt(record: E): boolean {
    const sent = this.creation.inDoubt();
    return !!sent && String(this.sameAs(sent)) === String(this.sameAs(record));
  }

  /**
   * Something of this opening is stored, by the form or by another tab. The list loads anew, and the form closes unless it holds
   * unsaved work; a form that the user has opened meanwhile stays.
   */
  finish(opening: Opening<R> | null, unsaved = this.holdsUnsavedTab()): void {
    if (opening === this.opening() && !(unsaved && opening?.row)) this.close();
    else if (opening?.row && opening === this.opening() && !this.edited()) this.read(opening.row);
    this.refresh();
  }

  /** Another tab holds work that isn't stored. */
  holdsUnsavedTab(): boolean {
    return this.tabs().some((tab) => tab.unsaved());
  }

  private refresh(): void {
    this.list.reload();
    this.definition.ended?.();
  }

  askToDelete(records: readonly (R | E)[]): void {
    this.toDelete.set(records);
    this.questions.next('deletion');
  }

  /** Deletes what the user has confirmed. */
  delete(): void {
    const { key, system } = this.definition;
    const opening = this.opening();
    this.list.screen.clear();
    const request = sendEach(this.toDelete(), (record) =>
      this.http.delete(this.address((record as R)[key]), { system }),
    );
    const ended = (answer: Answer<Outcome<R | E>[]>) => this.afterDeletion(answer, opening);
    this.list.screen.send('delete', request, ended, { failed: (answer) => ended(answer as Answer<Outcome<R | E>[]>) });
  }

  private afterDeletion({ value: outcomes, errors }: Answer<Outcome<R | E>[]>, opening: Opening<R> | null): void {
    const { key } = this.definition;
    outcomes.forEach(({ failure }) => failure && this.list.screen.buildHttpError(failure));
    const gone = outcomes.filter(isDone).map(({ item }) => (item as R)[key]);
    this.list.remove((row) => gone.includes(row[key]));
    // Errors that several deletions share are told once; the list then shows which records they left.
    const allTold = outcomes.every(isRefused) && errors?.length === outcomes.length;
    // A form whose record may still be there keeps what was typed.
    if (gone.length) this.finish(opening, false);
    else if (!allTold) this.refresh();
  }

  private address(key: unknown): string {
    return `${this.definition.entity}(${plain(key)})`;
  }
}
