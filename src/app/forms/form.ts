import { computed, signal, TemplateRef } from '@angular/core';
import { chosen } from '@core/backend/query';
import { focusField, showFirstFault } from '@core/values/page';
import { findFaults, focusOf, isLocked, sectionsOf, shownFields } from './faults';
import {
  Fault,
  Field,
  FormDefinition,
  idOf,
  isSelect,
  namesOf,
  Section,
  SelectField,
  ValueName,
  Wording,
} from './field';
import { isSame, Proposals } from './proposals';

/** The state of a form that `form-fields` draws: its values, its faults, and where the focus goes. */
export class Form<V extends object> {
  readonly sections: readonly Section<V>[];
  private readonly fields: readonly Field<V>[];
  private readonly entered = signal({} as V);
  /**
   * The fields that were visible when a save or search was last refused. Only these show their faults, each until it is mended.
   */
  readonly refused = signal<readonly (Field<V> | undefined)[]>([]);
  /** Messages of selects in which a text was typed but no option chosen, by the name of the value. */
  private readonly open = signal<Readonly<Record<string, Wording | null>>>({});
  /**
   * Fields whose only option was chosen by itself and then removed by the user, each with its list at that time. When the list
   * is loaded again, its only option is chosen again.
   */
  private readonly declined = signal(new Map<Field<V>, unknown>());
  /** Whether the form shows a stored record. Then no option is chosen by itself, as the user must see what is really stored. */
  private readonly stored = signal(false);
  private readonly fillings = signal(0);
  /** The values that the backend has: those with which the form opened, or that were saved last. */
  readonly known = signal({} as V);
  /** The values that the user has entered since, in contrast to those that lists and answers have brought. */
  private readonly touched = signal<ReadonlySet<ValueName<V>>>(new Set());
  private readonly proposals = new Proposals<V>({
    entered: this.entered,
    set: (values) => this.set(values),
    isHis: (name) => this.isHis(name),
    isTyped: (name) => this.isTyped(name),
    follows: (name) => this.fieldOf(name)?.changed?.(this.values()) ?? {},
    shown: (name) => this.shown(name, this.values()),
  });
  private readonly spent = signal(false);
  /** True after a save until the user enters something: until then there is nothing to save. */
  readonly awaitsEntry = computed(() => this.spent() && !this.touched().size);
  /** The entries of the user that the backend doesn't have. */
  readonly changes = computed((): Partial<V> => {
    const names = [...this.touched()].filter((name) => this.shown(name) !== this.shown(name, this.known()));
    return Object.fromEntries(names.map((name) => [name, this.entered()[name]])) as Partial<V>;
  });
  readonly unsent = computed(() => Object.keys(this.changes()).length > 0);

  readonly values = computed((): V => this.withOnlyEntries(this.entered()));
  private readonly found = computed(() => [...this.openFaults(), ...findFaults(this.definition, this.values())]);
  /** The faults that are shown at the moment. */
  readonly faults = computed((): readonly Fault<V>[] =>
    this.found().filter(({ at, atOnce }) => atOnce || this.refused().includes(this.fieldOf(at))),
  );
  /** Goes up whenever all values are replaced, as by `reset` or `fill`. */
  readonly generation = this.fillings.asReadonly();
  /** The templates for fields of the kind "own", by the field's id. */
  readonly ownFields = signal<Readonly<Record<string, TemplateRef<unknown>>>>({});

  constructor(readonly definition: FormDefinition<V>) {
    this.sections = sectionsOf(definition);
    this.fields = this.sections.flatMap(({ fields }) => fields);
    this.entered.set(this.start());
    this.saved();
  }

  start(): V {
    const { start } = this.definition;
    return typeof start === 'function' ? start() : start;
  }

  /**
   * Sets values that the screen knows or calculates, such as a total. Unlike `enter`, it doesn't call the fields' `changed`;
   * unlike `propose`, it replaces what the user has entered.
   */
  set(values: Partial<V>): void {
    this.entered.update((before) => ({ ...before, ...values }));
  }

  /** Sets a value that the user has entered, and proposes what the field's `changed` returns. */
  enter<N extends ValueName<V>>(name: N, value: V[N]): void {
    // A select with several choices also emits the value that the form has just given it.
    if (isSame(value, this.values()[name])) return;
    // The same row of a list that was loaded again is no other choice.
    if (this.holdsRow(name) && this.shown(name, { [name]: value } as V) === this.shown(name, this.values()))
      return this.take(name, value);
    this.touch(name);
    this.proposals.answer(name, () => this.take(name, value));
  }

  /** Notes that the user has entered a value, after all others. */
  private touch(name: ValueName<V>): void {
    this.touched.update((names) => new Set([...names].filter((other) => other !== name).concat(name)));
  }

  /**
   * What the user has entered, in this order, to be put on top of a record that somebody else has saved since. What he has left as
   * it was belongs to it too, unless it is another value there.
   */
  answersOn(newest: V): Partial<V> {
    const isOld = (name: ValueName<V>) => this.shown(name, newest) === this.shown(name, this.known());
    const names = [...this.touched()].filter((name) => isOld(name) || name in this.changes());
    return Object.fromEntries(names.map((name) => [name, this.entered()[name]])) as Partial<V>;
  }

  /** Enters these answers again, after the form was filled anew. */
  enterAgain(answers: Partial<V>): void {
    for (const name of Object.keys(answers) as ValueName<V>[]) {
      this.enter(name, answers[name] as V[typeof name]);
      this.touch(name);
      this.proposals.leaveEmpty(name);
    }
    this.set(answers);
  }

  /** Proposes a choice like `propose`, and calls the field's `changed` if it was taken. */
  choose<N extends ValueName<V>>(name: N, value: V[N]): void {
    if (this.proposals.isAnswered(name)) return;
    this.take(name, value);
    this.proposals.follow(name);
  }

  /**
   * Fills in what the user hasn't answered. An empty value empties the field all the same: what stands there is no longer
   * possible.
   */
  propose(values: Partial<V>): void {
    this.proposals.make(values);
  }

  private take<N extends ValueName<V>>(name: N, value: V[N]): void {
    this.leaveOpen(name, null);
    const field = this.fieldOf(name);
    if (field && isSelect(field) && field.onlyEntry) this.decline([field]);
    this.set({ [name]: value } as unknown as Partial<V>);
  }

  /**
   * Whether the user has entered a value himself, or has saved it with the record. A choice that its list doesn't offer any more
   * doesn't count.
   */
  private isHis(name: ValueName<V>): boolean {
    const field = this.fieldOf(name);
    if (field && isSelect(field) && field.options.rows().length && !this.isOffered(field)) return false;
    return this.touched().has(name) || (this.stored() && !(field && isLocked(field, this.values())));
  }

  /**
   * Shows a message at a select in which the user has typed a text without choosing an option. `check` refuses the form as long
   * as it is there; null removes it.
   */
  leaveOpen(name: ValueName<V>, message: Wording | null): void {
    this.open.update((open) => ({ ...open, [name]: message }));
  }

  /** Replaces all values, by default with the initial ones, and hides all messages. */
  reset(values: V = this.start()): void {
    this.replace(values, false);
  }

  /**
   * Resets the form after a save. Until the user enters something `check` returns false, also after Cancel, so that a second press
   * of Save doesn't store the initial values.
   */
  restart(values?: V): void {
    this.reset(values);
    this.spent.set(true);
  }

  /** Like `reset`, but fields with `clearsOnlyEntry` stay empty even if their list has only one option. */
  clear(values: V = this.start()): void {
    this.reset(values);
    this.decline(this.fields.filter(isSelect).filter(({ clearsOnlyEntry }) => clearsOnlyEntry));
  }

  /** Shows a stored record, exactly as it is: no option is chosen by itself. */
  fill(values: V): void {
    this.replace(values, true);
  }

  /**
   * Empties native selects whose stored choice is no longer on offer. They can't show such a choice, so it would be saved
   * without anybody seeing it.
   */
  dropUnlisted(): void {
    const unlisted = this.fields.filter(isSelect).filter((field) => !this.isOffered(field));
    this.set(Object.fromEntries(unlisted.map(({ of }) => [of, null])) as Partial<V>);
  }

  /** Whether the list of a native select has its choice. The others also hold choices that come from a search. */
  private isOffered({ kind, of, holdsRow, options: { rows, id } }: SelectField<V>): boolean {
    const value: unknown = this.entered()[of as ValueName<V>];
    const choice = holdsRow ? (value as Record<string, unknown> | null)?.[id] : value;
    return kind !== 'native' || !chosen(choice) || rows().some((row) => String(row[id]) === String(choice));
  }

  /** Shows what is wrong and moves the focus there, or at least scrolls. Returns true when nothing is wrong. */
  check({ moveFocus = true } = {}): boolean {
    if (this.awaitsEntry()) return false;
    const faults = this.found();
    if (!faults.length) this.goOn();
    // `undefined` stands for messages of rules that belong to no field of the form.
    this.refused.set(faults.length ? [...shownFields(this.definition, this.values()), undefined] : []);
    if (!moveFocus || !faults.length) return !faults.length;
    // An open select comes first: leaving it again removes its message, so that a second press goes on without a choice.
    const name = this.openFaults()[0]?.at ?? focusOf(this.definition, this.values(), faults);
    if (name) this.focus(name);
    else showFirstFault();
    return false;
  }

  focus(name: ValueName<V>): void {
    const field = this.fieldOf(name);
    if (field) focusField(field.rowId ?? idOf(field));
  }

  /** The message that is shown for a value. */
  message(name: ValueName<V>): Wording | undefined {
    return this.faults().find(({ at }) => at === name)?.message;
  }

  private openFaults(): Fault<V>[] {
    const open = this.open();
    const fields = shownFields(this.definition, this.values()).filter((field) => !isLocked(field, this.values()));
    return fields.flatMap(namesOf).flatMap((at) => (open[at] ? { at, message: open[at], atOnce: true } : []));
  }

  /** The field that edits a value. When two fields share one value and are shown by turns, it is the visible one. */
  private fieldOf(name: ValueName<V>): Field<V> | undefined {
    const fields = [...shownFields(this.definition, this.values()), ...this.fields];
    return fields.find((field) => namesOf(field).includes(name));
  }

  private isTyped(name: ValueName<V>): boolean {
    const field = this.fieldOf(name);
    return !!field && !isSelect(field) && field.kind !== 'check' && field.kind !== 'yesNo';
  }

  private holdsRow(name: ValueName<V>): boolean {
    const field = this.fieldOf(name);
    return !!field && isSelect(field) && !!field.holdsRow;
  }

  private shown(name: ValueName<V>, values = this.entered()): string {
    return asShown(values[name], this.fieldOf(name));
  }

  /**
   * Call this where the form goes on with something else, such as another address. The user's last choice is final then: putting it
   * back doesn't bring back what stood beside it. Searching and saving do so by themselves.
   */
  goOn(): void {
    this.proposals.forget();
  }

  /** Call this when the backend has the values, and the form stays open. */
  saved(): void {
    this.goOn();
    this.known.set(this.entered());
    this.touched.set(new Set());
  }

  private replace(values: V, stored: boolean): void {
    if (stored) this.spent.set(false);
    this.refused.set([]);
    this.open.set({});
    this.stored.set(stored);
    this.declined.set(new Map());
    this.proposals.clear();
    this.entered.set(values);
    this.saved();
    this.fillings.update((count) => count + 1);
  }

  private decline(fields: readonly SelectField<V>[]): void {
    const lists = fields.map((field) => [field, field.options.rows()] as const);
    this.declined.update((declined) => new Map([...declined, ...lists]));
  }

  private withOnlyEntries(values: V): V {
    if (this.stored()) return values;
    const entries = this.fields.filter(isSelect).flatMap((field) => {
      const rows = field.onlyEntry ? field.options.rows() : [];
      const value: unknown = values[field.of as ValueName<V>];
      const empty = Array.isArray(value) ? !value.length : !chosen(value);
      if (rows.length !== 1 || !empty || this.declined().get(field) === rows) return [];
      const choice = choiceOf(field, rows[0][field.options.id]);
      return [[field.of, field.kind === 'multiple' ? [choice] : choice]];
    });
    return entries.length ? { ...values, ...Object.fromEntries(entries) } : values;
  }
}

/** Converts the id that a select emits into what the form holds. For an emptied select the id is "null", "" or undefined. */
export function choiceOf<V>({ options, holdsRow, holdsNumber }: SelectField<V>, id: unknown): unknown {
  // An empty id can also be a real option of the list, such as "All".
  const offered = id === '' && options.rows().some((row) => row[options.id] === id);
  if (!chosen(id) && !offered) return null;
  if (holdsRow) return options.rows().find((row) => String(row[options.id]) === String(id)) ?? null;
  return holdsNumber ? Number(id) : String(id);
}

/**
 * A value as the user sees it: an emptied field is null or "", blanks around a text don't count, nor does the time of a day or
 * the seconds of a time. Of a row, a stored record often has only the id and the text.
 */
function asShown<V>(value: unknown, field: Field<V> | undefined): string {
  if (value && field && isSelect(field) && field.holdsRow) {
    const { id, text } = field.options;
    return JSON.stringify([id, text].map((name) => (value as Record<string, unknown>)[name]));
  }
  if (value instanceof Date) return String(value).slice(0, field?.kind === 'dateTime' ? 21 : 15);
  return Object(value) === value ? JSON.stringify(value) : String(value ?? '').trim();
}
