import { computed, signal, TemplateRef } from '@angular/core';
import { chosen } from '@core/backend/query';
import { focusField } from '@core/values/page';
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

/** The state of a form, which `form-fields` draws: its values, what is wrong with them, and where the focus goes. */
export class Form<V extends object> {
  readonly sections: readonly Section<V>[];
  private readonly fields: readonly Field<V>[];
  private readonly entered = signal({} as V);
  /** The fields that stood in the page when it was last refused: their faults show, each until it is mended. */
  private readonly refused = signal<readonly (Field<V> | undefined)[]>([]);
  /** What selects say of typed texts that they couldn't take, by the name of their value. */
  private readonly open = signal<Readonly<Record<string, Wording | null>>>({});
  /** Only entries that were taken away, each with its list: the only entry of a later list is chosen again. */
  private readonly declined = signal(new Map<Field<V>, unknown>());
  /** A stored record shows what is stored, and no only entries. */
  private readonly stored = signal(false);
  private readonly fillings = signal(0);
  private readonly spent = signal(false);
  /** The values were stored, and the user has entered nothing since: there is nothing to save. */
  readonly awaitsEntry = this.spent.asReadonly();

  readonly values = computed((): V => this.withOnlyEntries(this.entered()));
  private readonly found = computed(() => [...this.openFaults(), ...findFaults(this.definition, this.values())]);
  /** The faults that show. */
  readonly faults = computed((): readonly Fault<V>[] =>
    this.found().filter(({ at, atOnce }) => atOnce || this.refused().includes(this.fieldOf(at))),
  );
  /** Counts how often all values were replaced. */
  readonly generation = this.fillings.asReadonly();
  /** What the screen draws itself, by the field's id. */
  readonly ownFields = signal<Readonly<Record<string, TemplateRef<unknown>>>>({});

  constructor(readonly definition: FormDefinition<V>) {
    this.sections = sectionsOf(definition);
    this.fields = this.sections.flatMap(({ fields }) => fields);
    this.entered.set(this.start());
  }

  start(): V {
    const { start } = this.definition;
    return typeof start === 'function' ? start() : start;
  }

  /** Values from an answer or from the screen. Nothing follows from them. */
  set(values: Partial<V>): void {
    this.entered.update((before) => ({ ...before, ...values }));
  }

  /** What the user has entered; the field's `changed` follows. */
  enter<N extends ValueName<V>>(name: N, value: V[N]): void {
    // A select of several reports back what the form itself has given it.
    if (isSame(value, this.values()[name])) return;
    this.spent.set(false);
    this.leaveOpen(name, null);
    const field = this.fieldOf(name);
    const entry = { [name]: value } as unknown as Partial<V>;
    if (field && isSelect(field) && field.onlyEntry) this.decline([field]);
    this.set(entry);
    // The entry itself stays as typed, or the field would be rewritten under the user's hands.
    const more = field?.changed?.(this.values());
    if (more) this.set({ ...more, ...entry });
  }

  /** A text was typed for a choice, and none was made: the message says so. Null when nothing is open any more. */
  leaveOpen(name: ValueName<V>, message: Wording | null): void {
    this.open.update((open) => ({ ...open, [name]: message }));
  }

  /** As it opened, or with the given values; no message shows. */
  reset(values: V = this.start()): void {
    this.replace(values, false);
  }

  /** As `reset`, after a save. A second press of Save must not store the start values, so `check` refuses until an entry. */
  restart(values?: V): void {
    this.reset(values);
    this.spent.set(true);
  }

  /** As `reset`, but only entries that Clear empties stay empty. */
  clear(values: V = this.start()): void {
    this.reset(values);
    this.decline(this.fields.filter(isSelect).filter(({ clearsOnlyEntry }) => clearsOnlyEntry));
  }

  /** The values of a stored record, exactly. */
  fill(values: V): void {
    this.replace(values, true);
  }

  /** Empties the plain selects whose stored choice is no longer on offer: they cannot show it, so it must not be saved unseen. */
  dropUnlisted(): void {
    for (const field of this.fields.filter(isSelect).filter(({ kind }) => kind === 'native')) {
      const { rows, id } = field.options;
      const value: unknown = this.entered()[field.of as ValueName<V>];
      const choice = field.holdsRow ? (value as Record<string, unknown> | null)?.[id] : value;
      if (chosen(choice) && !rows().some((row) => String(row[id]) === String(choice)))
        this.set({ [field.of]: null } as Partial<V>);
    }
  }

  /** Shows what is wrong and brings the focus there. True when nothing is. */
  check({ moveFocus = true } = {}): boolean {
    if (this.spent()) return false;
    const faults = this.found();
    // A rule's message may stand at no field of the form.
    this.refused.set(faults.length ? [...shownFields(this.definition, this.values()), undefined] : []);
    if (!moveFocus || !faults.length) return !faults.length;
    // Whoever then leaves a choice that was left open goes on without one.
    const name = this.openFaults()[0]?.at ?? focusOf(this.definition, this.values(), faults);
    if (name) this.focus(name);
    return !faults.length;
  }

  /** Nothing is wrong, unless that a range ends before it begins. */
  onlyDatesOutOfOrder(): boolean {
    return this.found().every(({ message }) => message === 'SYSTEM.FROM_DATE_TO_DATE');
  }

  focus(name: ValueName<V>): void {
    const field = this.fieldOf(name);
    if (field) focusField(field.rowId ?? idOf(field));
  }

  /** The message that shows for a value. */
  message(name: ValueName<V>): Wording | undefined {
    return this.faults().find(({ at }) => at === name)?.message;
  }

  private openFaults(): Fault<V>[] {
    const open = this.open();
    const fields = shownFields(this.definition, this.values()).filter((field) => !isLocked(field, this.values()));
    return fields.flatMap(namesOf).flatMap((at) => (open[at] ? { at, message: open[at], atOnce: true } : []));
  }

  /** Of two fields that hold one value by turns, the one that stands in the page. */
  private fieldOf(name: ValueName<V>): Field<V> | undefined {
    const fields = [...shownFields(this.definition, this.values()), ...this.fields];
    return fields.find((field) => namesOf(field).includes(name));
  }

  private replace(values: V, stored: boolean): void {
    this.spent.set(false);
    this.refused.set([]);
    this.open.set({});
    this.stored.set(stored);
    this.declined.set(new Map());
    this.entered.set(values);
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

/** What the form holds for the id that a select gives. An emptied select says "null", "" or nothing at all. */
export function choiceOf<V>({ options, holdsRow, holdsNumber }: SelectField<V>, id: unknown): unknown {
  // "All" may be an entry of the list, with an empty value.
  const offered = id === '' && options.rows().some((row) => row[options.id] === id);
  if (!chosen(id) && !offered) return null;
  if (holdsRow) return options.rows().find((row) => String(row[options.id]) === String(id)) ?? null;
  return holdsNumber ? Number(id) : String(id);
}

const isSame = (one: unknown, other: unknown): boolean =>
  Array.isArray(one) && Array.isArray(other)
    ? one.length === other.length && one.every((entry, at) => entry === other[at])
    : Object.is(one, other);
