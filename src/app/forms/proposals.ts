import { chosen } from '@core/backend/query';
import { ValueName } from './field';

/** What `Proposals` needs of its form. */
interface Host<V> {
  /** The values as they are held, without the only entries of lists. */
  entered(): V;
  set(values: Partial<V>): void;
  /** Whether the user has entered a value, now or when he saved the record. */
  isHis(name: ValueName<V>): boolean;
  /** Whether a value is typed. Then it is one choice, however many keys it takes. */
  isTyped(name: ValueName<V>): boolean;
  /** What a field's `changed` returns. */
  follows(name: ValueName<V>): Partial<V>;
  /** A value as the user sees it. */
  shown(name: ValueName<V>): string;
}

/** Values that the form has filled in or emptied by itself: the field whose choice did it, and what to put back without it. */
type Made<V> = Map<ValueName<V>, { by?: ValueName<V>; before: unknown }>;

/**
 * Keeps apart what the user has answered and what his form has proposed. A proposal only fills what he hasn't answered, and goes
 * with its cause.
 *
 * Who puts a choice back at once finds the form as it was before. This is the only thing that ever comes back by itself, and only
 * as a whole: single answers would stand beside choices that they don't belong to.
 */
export class Proposals<V extends object> {
  private readonly made: Made<V> = new Map();
  /** The form before the user's last choice, and the names of all that has changed with it since. */
  private last: { name: ValueName<V>; shown: string; values: V; made: Made<V>; others: Set<ValueName<V>> } | null =
    null;
  /** What the user had left empty beside a choice that was entered again. A list that is loaded again doesn't fill it. */
  private readonly leftEmpty = new Set<ValueName<V>>();

  constructor(private readonly form: Host<V>) {}

  isAnswered(name: ValueName<V>): boolean {
    if (isEmpty(this.form.entered()[name])) return this.leftEmpty.has(name);
    return !this.made.has(name) && this.form.isHis(name);
  }

  /** Call this for an answer that was entered again. If it is empty, the lists that are still loading don't fill it. */
  leaveEmpty(name: ValueName<V>): void {
    if (isEmpty(this.form.entered()[name])) this.leftEmpty.add(name);
  }

  make(values: Partial<V>, by?: ValueName<V>): void {
    const entered = this.form.entered();
    const taken = entriesOf(values).filter(([name, value]) => isEmpty(value) || !this.isAnswered(name));
    for (const [name, value] of taken) {
      if (isEmpty(value)) this.made.set(name, { before: value });
      else this.made.set(name, { by, before: this.made.has(name) ? this.made.get(name)?.before : entered[name] });
    }
    this.form.set(valuesOf(taken));
  }

  /** Takes a proposal back, unless the user has changed it since. */
  private withdraw(name: ValueName<V>): void {
    const proposal = this.made.get(name);
    this.made.delete(name);
    if (proposal) this.form.set({ [name]: proposal.before } as Partial<V>);
  }

  /** Takes an answer of the user's: `change` changes the field, and the others follow. */
  answer(name: ValueName<V>, change: () => void): void {
    const { last } = this;
    const goesOn = last?.name === name;
    if (!goesOn || !this.form.isTyped(name)) {
      const [values, shown] = [this.form.entered(), this.form.shown(name)];
      this.last = { name, shown, values, made: new Map(this.made), others: new Set() };
    }
    this.made.delete(name);
    this.leftEmpty.delete(name);
    change();
    if (goesOn && last.shown === this.form.shown(name) && !this.isUnfinished(name)) this.bringBack(last);
    else this.follow(name);
  }

  /** Whether something is still to be typed into a field: it is empty, or can't be read. Lists don't follow that. */
  private isUnfinished(name: ValueName<V>): boolean {
    const value = this.form.entered()[name];
    return this.form.isTyped(name) && (isEmpty(value) || isUnreadable(value));
  }

  /** Lets the other values follow a field that has changed. */
  follow(name: ValueName<V>): void {
    const before = this.form.entered();
    const values = this.form.follows(name);
    entriesOf(values).forEach(([other]) => this.leftEmpty.delete(other));
    for (const [other, { by }] of this.made) if (by === name && !(other in values)) this.withdraw(other);
    // What `changed` returns for its own field would rewrite that while somebody types.
    this.make(valuesOf(entriesOf(values).filter(([other]) => other !== name)), name);
    if (this.last?.name !== name && !this.last?.others.has(name)) return;
    for (const [other, value] of entriesOf(this.form.entered()))
      if (other !== this.last.name && (other in values || !isSame(value, before[other]))) this.last.others.add(other);
  }

  /** Brings the form back that the user had before his last choice, with the lists that belong to it. */
  private bringBack({ name, values, made, others }: NonNullable<typeof this.last>): void {
    this.last = null;
    const entered = this.form.entered();
    const back = entriesOf(values).filter(([other]) => others.has(other));
    for (const [other, value] of back) {
      const proposal = made.get(other);
      if (proposal) this.made.set(other, proposal);
      else this.made.delete(other);
      if (isEmpty(value) && !proposal && this.form.isHis(other)) this.leftEmpty.add(other);
    }
    this.form.set(valuesOf(back));
    for (const other of [name, ...others])
      if (other === name || !isSame(entered[other], values[other])) this.form.follows(other);
    // Some fields also change values while they load their lists.
    this.form.set(valuesOf(back));
  }

  /** Forgets the form before the last choice, because it goes on with something else. */
  forget(): void {
    this.last = null;
  }

  clear(): void {
    this.made.clear();
    this.leftEmpty.clear();
    this.forget();
  }
}

type Entry<V> = [name: ValueName<V>, value: V[ValueName<V>]];
const entriesOf = <V extends object>(values: Partial<V>) => Object.entries(values) as Entry<V>[];
const valuesOf = <V extends object>(entries: Entry<V>[]) => Object.fromEntries(entries) as unknown as Partial<V>;

/** Whether a value is no answer. "No" and 0 are answers. */
const isEmpty = (value: unknown): boolean => !chosen(value) || (Array.isArray(value) && !value.length);

const isUnreadable = (value: unknown): boolean =>
  (typeof value === 'number' || value instanceof Date) && Number.isNaN(Number(value));

export const isSame = (one: unknown, other: unknown): boolean =>
  Array.isArray(one) && Array.isArray(other)
    ? one.length === other.length && one.every((entry, at) => entry === other[at])
    : Object.is(one, other);
