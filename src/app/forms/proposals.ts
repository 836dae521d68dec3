import { chosen } from '@core/backend/query';
import { ValueName } from './field';

/** What `Proposals` needs of its form. */
interface Host<V> {
  /** The values as they are held, without the only entries of lists. */
  entered(): V;
  set(values: Partial<V>): void;
  /** Whether the user has entered a value, now or when he saved the record. */
  isHis(name: ValueName<V>): boolean;
  /** What a field's `changed` returns. */
  follows(name: ValueName<V>): Partial<V>;
  /** A value as the user sees it. */
  shown(name: ValueName<V>): string;
}

/**
 * Keeps apart what the user has answered and what his form has proposed. A proposal only fills what he hasn't answered, and goes
 * with its cause. After he has tried another choice and put the first one back, the form is as before.
 */
export class Proposals<V extends object> {
  /** The values that the form has filled in by itself: the field whose choice brought each, and what stood there before. */
  private readonly made = new Map<ValueName<V>, { by?: ValueName<V>; before: unknown }>();
  /** What each field has changed so far: the names of other values, and the answers that stood beside its earlier choices. */
  private readonly effects = new Map<ValueName<V>, { on: Set<ValueName<V>>; beside: Map<string, Partial<V>> }>();

  constructor(private readonly form: Host<V>) {}

  isAnswered(name: ValueName<V>): boolean {
    return !isEmpty(this.form.entered()[name]) && !this.made.has(name) && this.form.isHis(name);
  }

  /** Notes that the user has entered a value. */
  answer(name: ValueName<V>): void {
    this.made.delete(name);
    this.effects.forEach(({ beside }) => beside.forEach((answers) => delete answers[name]));
  }

  make(values: Partial<V>, by?: ValueName<V>): void {
    const entered = this.form.entered();
    const taken = entriesOf(values).filter(([name, value]) => isEmpty(value) || !this.isAnswered(name));
    for (const [name, value] of taken) {
      const before = this.made.has(name) ? this.made.get(name)?.before : entered[name];
      if (isEmpty(value)) this.made.delete(name);
      else if (!this.isAnswered(name)) this.made.set(name, { by, before });
    }
    this.form.set(valuesOf(taken));
  }

  /** Takes a proposal back, unless the user has changed it since. */
  withdraw(name: ValueName<V>): void {
    const proposal = this.made.get(name);
    this.made.delete(name);
    if (proposal) this.form.set({ [name]: proposal.before } as Partial<V>);
  }

  /** Changes a field by `change`, and lets the others follow. */
  follow(name: ValueName<V>, change: () => void): void {
    const before = this.form.entered();
    const effect = this.effects.get(name) ?? { on: new Set(), beside: new Map<string, Partial<V>>() };
    this.effects.set(name, effect);
    effect.beside.set(this.form.shown(name), this.answers());
    change();
    this.proposeFor(name, [name]);
    const entered = this.form.entered();
    for (const [other, value] of entriesOf(entered)) {
      if (other === name || isSame(value, before[other])) continue;
      effect.on.add(other);
      // Its own earlier choices belonged to what has just changed.
      this.effects.delete(other);
    }
    if (isEmpty(entered[name]) || isUnreadable(entered[name])) return;
    const answers = effect.beside.get(this.form.shown(name)) ?? {};
    // An answer that this change has left alone is newer than the one that stood here.
    const isNewer = (other: ValueName<V>) => isSame(before[other], entered[other]) && this.isAnswered(other);
    const lost = entriesOf(answers).filter(
      ([other, value]) => effect.on.has(other) && !isSame(value, entered[other]) && !isNewer(other),
    );
    const names = lost.map(([other]) => other);
    names.forEach((other) => this.made.delete(other));
    this.form.set(valuesOf(lost));
    names.forEach((other) => this.proposeFor(other, [name, ...entriesOf(answers).map(([kept]) => kept)]));
  }

  /** The entries in `kept` win over what `changed` returns for them; otherwise a field would be rewritten while somebody types. */
  private proposeFor(name: ValueName<V>, kept: readonly ValueName<V>[]): void {
    const values = this.form.follows(name);
    for (const [other, { by }] of this.made) if (by === name && !(other in values)) this.withdraw(other);
    this.make(valuesOf(entriesOf(values).filter(([other]) => !kept.includes(other))), name);
  }

  private answers(): Partial<V> {
    const answers = entriesOf(this.form.entered()).filter(([name]) => this.isAnswered(name));
    return valuesOf(answers);
  }

  clear(): void {
    this.made.clear();
    this.effects.clear();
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
