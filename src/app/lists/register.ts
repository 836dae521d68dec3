import { computed, inject, signal } from '@angular/core';
import { of, tap } from 'rxjs';
import { Answer, Failure } from '@core/backend/answer';
import { isGone, mayHaveHappened } from '@core/backend/failure';
import { CallOptions, HttpClientService } from '@core/backend/http-client.service';
import { Clause, filter, plain, text } from '@core/backend/query';
import { mapRead, Read, send } from '@core/backend/read';
import { CreateOnce } from '@core/screen/create-once';
import { Changed, injectSaveChanges } from '@core/screen/save-changes';
import { isDone, isRefused, Outcome, sendEach } from '@core/screen/send-each';
import { holdUnsent, UnsentForms } from '@core/screen/unsent';
import type { TextKey } from '@core/texts/dictionaries';
import { KeyOf, onNewest } from '@core/values/on-newest';
import { FormDefinition, Wording } from '@forms/field';
import { Form } from '@forms/form';
import { ListDefinition } from './definition';
import { List } from './list';

/**
 * Describes the records that an administration screen lists, creates, changes and deletes. `R` is the type of a row, `E` that
 * of a record in the form; `start` is a new record.
 */
export interface RecordDefinition<R extends object, E extends object> extends FormDefinition<E> {
  entity: string;
  system?: CallOptions['system'];
  key: keyof R & keyof E & string;
  /** The field that names a record for the user, in the form's title and when it is about to be deleted. */
  code: keyof R & keyof E & string;
  /** Another field for the title. Unlike the `code`, it doesn't follow what the user types. */
  title?: keyof R & keyof E & string;
  /** What a new record is called, such as "External System". */
  caption: Wording;
  /** Text of the button that creates the record; "Send" by default. */
  createButton?: TextKey;
  /** Reads all records, if the backend can't be asked for a single one. The form then opens with what the row holds. */
  all?: () => Read<R[]>;
  /** Converts a record of the backend into the form's values, if they differ. */
  fromRecord?: (record: never) => E;
  /**
   * The request bodies for creating and changing a record. Leave out `created` if the screen creates records in a step of its
   * own; the form then only changes them.
   */
  created?: (record: E) => object;
  changed: (record: E) => object;
  /** Identifies the rows of lists inside a record. Without it, a list that two people change is saved as the later one has it. */
  rowKey?: KeyOf;
  /**
   * For a change that may have been saved though its answer got lost. Returns what the form must take over from the stored
   * record: the keys of entries that were new, as the next save would otherwise create them again.
   */
  recovered?: (form: E, sent: E, stored: E) => Partial<E>;
  /** Conditions that find a new record again if the answer to its creation got lost; by default its code. */
  sameAs?: (record: E) => Clause[];
  /** Values that are corrected in the form before it is checked and saved, such as a name with surrounding blanks. */
  tidied?: (record: E) => Partial<E>;
  /** Called when the form opens, with the row, or with null for a new record. */
  opened?: (row: R | null) => void;
  /** Called when Cancel has reset the form. */
  cancelled?: () => void;
  /** Called when the record of a row has arrived and fills the form. */
  arrived?: (record: E) => void;
  /** Called after a save or deletion that has changed something, or may have. */
  ended?: () => void;
}

/** Identifies one opening of the form, so that a late answer doesn't close a form that was opened since. */
interface Opening<R> {
  row: R | null;
}

/** The list of an administration screen, and the form behind its rows. They are defined together, as they share option lists. */
export interface RegisterDefinition<F extends object, R extends object, E extends object> extends ListDefinition<F, R> {
  record: (register: Register<F, R, E>) => RecordDefinition<R, E>;
}

/** A tab beside the form that stores something of the same record. */
export interface RecordTab {
  /** Whether the tab holds work that closing the form would lose. A save then leaves the form open. */
  unsaved(): boolean;
  /** Whether the tab is being saved. */
  busy(): boolean;
}

/** What a record is called, beside its code. */
const nameOf = (record: { Name?: string; Description?: string | null }) =>
  (record.Name ?? record.Description ?? '').trim();

/** The state of an administration screen: a list whose rows can be ticked and deleted, and a form that opens in its place. */
export class Register<F extends object, R extends object, E extends object> {
  private readonly http = inject(HttpClientService);
  private readonly saveChanges = injectSaveChanges();
  private readonly unsent = inject(UnsentForms);
  /** The record as stored, without the user's changes; null for a new record, and while the record is being read. */
  private readonly before = signal<E | null>(null);
  /** The changes for which it isn't certain whether the backend has stored them. A later successful save clears them. */
  private unclear: { opening: Opening<R> | null; sent: readonly E[] } | null = null;

  readonly list: List<F, R>;
  readonly definition: RecordDefinition<R, E>;
  readonly form: Form<E>;
  readonly creation: CreateOnce<E, R>;
  /** The other tabs of the open record; a screen that has some sets them once. */
  readonly tabs = signal<readonly RecordTab[]>([]);
  readonly opening = computed(() => this.list.opened() as Opening<R> | null);
  /** Whether the open form changes a record or creates one; null when the list is shown. */
  readonly purpose = computed(() => this.opening() && (this.opening()!.row ? 'change' : 'create'));
  /** The records that the user is asked to delete. */
  readonly toDelete = signal<readonly (R | E)[]>([]);
  readonly reading = computed(() => this.list.screen.sending('record'));
  /** Whether the form is being saved or something is being deleted. */
  readonly busy = computed(() => ['save', 'delete'].some((name) => this.list.screen.sending(name)));
  /** Whether the form has to stay open, because its save may still be refused and the user must then find what he typed. */
  readonly held = computed(() => this.busy() || this.tabs().some((tab) => tab.busy()));
  /** The open record as it is stored, without what the user has typed since. */
  readonly stored = this.before.asReadonly();
  /** Whether the user has changed something that a save would store. */
  readonly edited = computed(() => {
    const body = (record: E) => JSON.stringify(this.definition.changed(record));
    return !!this.before() && body(this.form.values()) !== body(this.before()!);
  });
  /** The name of the open record, which the title shows after "Changing". */
  readonly title = computed(() => {
    const { code, title } = this.definition;
    const [row, before] = [this.opening()?.row, this.before()];
    const record = before && !title ? this.form.values() : (before ?? row);
    return row ? String(record?.[title ?? code] ?? '') : '';
  });

  constructor(define: (list: List<F, R>) => RegisterDefinition<F, R, E>) {
    this.list = new List((list) => ({ ticks: true, ...define(list), open: (row) => this.change(row) }));
    this.definition = (this.list.definition as RegisterDefinition<F, R, E>).record(this);
    this.list.definition.rowKey = this.definition.key;
    this.form = new Form(this.definition);
    const { entity, system, created, code } = this.definition;
    this.creation = new CreateOnce<E, R>(this.list.screen, {
      create: (record) => this.http.odataPost(entity, created?.(record), { system }),
      find: (record) => send(this.http, this.candidates(record)),
      nameOf: (row) => [row[code], nameOf(row)],
    });
    holdUnsent(() => !!this.opening() && !this.list.screen.sending('save') && this.form.unsent());
  }

  /** Opens the form for a new record. One that is open already is only left with the user's consent, and not during its save. */
  create(): void {
    if (this.opening() && this.held()) return;
    this.unsent.leave(() => {
      if (this.opening()) this.back();
      this.show(null);
      this.definition.opened?.(null);
    });
  }

  private change(row: R): void {
    const { all, opened } = this.definition;
    this.show(row);
    if (all) this.fill(this.toForm(row));
    else this.read(row);
    opened?.(row);
  }

  /** Call this when the form comes into view, also from another tab. */
  reveal(): void {
    this.list.screen.clear();
    // This cleared the message about lists of options that failed. As the form may need them, they are loaded again.
    this.list.screen.retryFailed();
  }

  private show(row: R | null): void {
    this.reveal();
    this.creation.forget();
    // The answer for a record opened earlier would overwrite what the user types into this form.
    this.list.screen.drop('record');
    this.before.set(null);
    this.form.reset();
    this.list.untick();
    this.list.opened.set({ row });
  }

  private read(row: R): void {
    const { screen } = this.list;
    const use = ({ value }: Answer<R | E | null | undefined>) => {
      if (value) return this.fill(this.toForm(value));
      this.close();
      screen.tell('warning', 'CRUD.MESSAGES.RECORD_MISSING');
    };
    // When the record is only read again, the form stays open, as other tabs may hold unsaved work.
    const failed = () => this.before() || this.close();
    screen.run('record', send(this.http, this.newest(row[this.definition.key])), use, { failed });
  }

  /** The request for a record as it is stored now. */
  private newest(id: unknown): Read<R | E | null | undefined> {
    const { all, key, system = 'system' } = this.definition;
    return all ? mapRead(all(), (rows) => rows.find((row) => row[key] === id)) : { entity: this.address(id), system };
  }

  /** The request for the stored records that may be a new one whose answer got lost. */
  private candidates(record: E): Read<R[]> {
    const { all, code, entity, key, sameAs, system = 'system' } = this.definition;
    if (!all) return { entity, system, query: filter(sameAs ? sameAs(record) : [text(code, record[code])]) };
    const listed = this.list.found()?.rows.map((row) => row[key]);
    return mapRead(all(), (rows) =>
      rows.filter((row) => nameOf(row) === nameOf(record) && !listed?.includes(row[key])),
    );
  }

  /** Shows a record as it is stored; also a new one that the screen has created in a step of its own. */
  fill(record: E): void {
    this.before.set(record);
    this.form.fill(record);
    this.definition.arrived?.(record);
  }

  /**
   * Discards the user's changes; the form stays open. If it creates records, it goes on with another one, even if the screen has
   * stored the last in a step of its own.
   */
  cancel(): void {
    if (!this.opening()?.row) this.before.set(null);
    const before = this.before();
    if (before) this.form.fill(before);
    else this.form.reset();
    // The next entries are another record, so the list has to show whether the last one was stored.
    if (this.creation.isInDoubt()) this.list.reload();
    this.creation.forget();
    this.definition.cancelled?.();
  }

  back(): void {
    const unclear = this.unclear?.opening === this.opening() || this.creation.isInDoubt();
    this.list.screen.clear();
    this.close();
    // It isn't known whether the save succeeded, so the list is reloaded to show it.
    if (unclear) this.refresh();
  }

  private close(): void {
    this.list.screen.drop('record');
    this.list.opened.set(null);
  }

  save(): void {
    const { screen } = this.list;
    if (this.busy()) return;
    screen.clearOutcome();
    if (this.definition.tidied) this.form.set(this.definition.tidied(this.form.values()));
    screen.retryFailed();
    if (!this.form.check()) return;
    const opening = this.opening();
    if (opening?.row || !this.definition.created) return this.update(opening);
    const ended = (outcome: string) => (outcome === 'stored' ? this.finish(opening) : this.list.reload());
    this.creation.save(of(this.form.values()), ended);
  }

  private update(opening: Opening<R> | null): void {
    const { system, changed, rowKey: keyOf, recovered } = this.definition;
    const [known, unclear] = [this.before(), this.unclear?.opening === opening ? this.unclear.sent : []];
    const key = this.form.values()[this.definition.key];
    const write = (newest: E) => {
      if (unclear.length && recovered) this.form.set(recovered(this.form.values(), unclear.at(-1)!, newest));
      const sent = this.form.values();
      const [before, his, now] = [known ? changed(known) : {}, changed(sent), changed(newest)];
      const body = onNewest(before, his, now, { keyOf, sent: unclear.map(changed) });
      const note = (reason: Failure) =>
        mayHaveHappened(reason) && (this.unclear = { opening, sent: [...unclear, sent] });
      return this.http.put(this.address(key), body, { system }).pipe(tap({ error: note }));
    };
    const saved = () => {
      this.unclear = null;
      if (opening === this.opening()) this.before.set(this.form.values());
      this.finish(opening);
    };
    const failed = (answer: Answer | Failure) => {
      if (!(answer as Changed).gone) return;
      if (opening === this.opening()) this.close();
      this.refresh();
    };
    // Nobody else has changed a record that the screen has just created in a step of its own.
    const request = opening?.row
      ? this.saveChanges(send(this.http, this.newest(key)), (record) => write(this.toForm(record)))
      : write(this.form.values());
    this.list.screen.send('save', request, saved, { failed });
  }

  private toForm(record: R | E): E {
    const { fromRecord } = this.definition;
    return fromRecord ? fromRecord(record as never) : (record as E);
  }

  /**
   * Call this when something of an opening has been stored, by the form or by another tab. It reloads the list and closes the
   * form, unless that holds unsaved work. A form that the user has opened since stays open.
   */
  finish(opening: Opening<R> | null, unsaved = this.holdsUnsavedTab()): void {
    if (opening === this.opening() && !(unsaved && opening?.row)) this.close();
    else if (opening?.row && opening === this.opening() && !this.edited()) this.read(opening.row);
    this.refresh(opening);
  }

  /**
   * Call this when a save of another tab met something that is gone. If that is the record itself, the form closes, and the user
   * learns why unless an error has told it.
   */
  verify(opening: Opening<R>): void {
    const { key, system } = this.definition;
    const { screen } = this.list;
    const failed = (reason: Failure) => {
      if (!isGone(reason)) return;
      this.finish(opening, false);
      if (!screen.httpErrors().length) screen.tell('warning', 'CRUD.MESSAGES.RECORD_MISSING');
    };
    this.http.odata(this.address(opening.row?.[key]), { system }).subscribe({ error: failed });
  }

  /** Another tab holds work that isn't stored. */
  holdsUnsavedTab(): boolean {
    return this.tabs().some((tab) => tab.unsaved());
  }

  private refresh(opening: Opening<R> | null = null): void {
    if (opening && !opening.row) this.list.showCreated();
    else this.list.reload();
    this.definition.ended?.();
  }

  /** Asks the user before these records are deleted. */
  askToDelete(records: readonly (R | E)[]): void {
    this.toDelete.set([...records]);
  }

  /** Deletes the records that the user has confirmed. */
  delete(): void {
    const { key, system } = this.definition;
    const opening = this.opening();
    const request = sendEach(this.toDelete(), (record) =>
      this.http.delete(this.address((record as R)[key]), { system }),
    );
    const ended = (answer: Answer<Outcome<R | E>[]>) => this.afterDeletion(answer, opening);
    this.list.screen.send('delete', request, ended, { failed: (answer) => ended(answer as Answer<Outcome<R | E>[]>) });
  }

  private afterDeletion({ value: outcomes, errors }: Answer<Outcome<R | E>[]>, opening: Opening<R> | null): void {
    const { key } = this.definition;
    outcomes.forEach(({ failure }) => failure && this.list.screen.buildHttpError(failure));
    // What a colleague has deleted before is gone as well.
    const gone = outcomes
      .filter((outcome) => isDone(outcome) || isGone(outcome.failure))
      .map(({ item }) => (item as R)[key]);
    this.list.remove((row) => gone.includes(row[key]));
    // When every deletion was refused with an error of its own, the user knows everything. An error that several deletions
    // share is shown only once, so the reloaded list has to show which records are left.
    const allTold = outcomes.every(isRefused) && errors?.length === outcomes.length;
    // If no record is known to be deleted, the form stays open with what the user typed.
    if (gone.length) this.finish(opening, false);
    else if (!allTold) this.refresh();
  }

  private address(key: unknown): string {
    return `${this.definition.entity}(${plain(key)})`;
  }
}
