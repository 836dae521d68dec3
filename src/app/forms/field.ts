import type { TextKey } from '@core/texts/dictionaries';
import type { Mask } from '@shared/mask/mask';
import type { Options } from './option-list';

// V stands for the form's values throughout.

export type ValueName<V> = keyof V & string;
/** The names of the values whose type fits T, so that a field of the wrong kind does not compile. */
type NameOf<V, T> = { [name in keyof V]-?: V[name] extends T | undefined ? name : never }[keyof V] & string;

/** A key of the dictionaries, or a function for a text that is put together or comes from the backend. */
export type Wording = TextKey | (() => string);
/** Always, or depending on the values. */
export type Condition<V> = boolean | ((values: V) => boolean);

interface Common<V> {
  /** A text in place of true is the message for a missing value. */
  required?: Condition<V> | TextKey;
  /** The caption has the star of a required field, and the field may stay empty all the same. In a range, the beginning has it. */
  starOnly?: boolean;
  /** The message for a missing value, where it is put together. */
  whenMissing?: Wording;
  /** Cannot be filled by hand, and is not checked. */
  locked?: Condition<V>;
  /** A missing value is reported also while the field is locked, as a period that waits for its year. */
  checkedWhenLocked?: boolean;
  /** A hidden field is not checked. */
  shown?: Condition<V>;
  /** After the user's entry, and only then: loads what depends on it, and returns the values that change with it. */
  changed?: (values: V) => Partial<V> | void;
}

interface Labelled<V> extends Common<V> {
  /** The control's id in the page, and its name unless `name` gives another. */
  id: string;
  name?: string;
  /** An id for the whole field with its caption and its message. */
  rowId?: string;
  label: Wording;
  help?: Wording;
  /** The help opens on an icon beside the label. */
  helpIcon?: boolean;
  /** Has a line of its own. */
  wide?: boolean;
  /** What stands for the value where the form is only read, when the usual text won't do. */
  text?: (values: V) => string;
}

interface Select<V> extends Labelled<V> {
  options: Options;
  /** In the order of the list, not by text. */
  unsorted?: boolean;
  noEmptyEntry?: boolean;
  /** A searchable select also takes a typed text that it doesn't offer. */
  allowsNew?: boolean;
  /** More than two choices of several read as their number. */
  counted?: boolean;
  /** The characters from which a type-ahead suggests. */
  minLength?: number;
  /** A list's only entry is chosen. The field then stays as it is, is locked, or is hidden. */
  onlyEntry?: 'free' | 'locked' | 'hidden';
  /** Clear empties the only entry like any other choice. */
  clearsOnlyEntry?: boolean;
}

type OneChoice = 'native' | 'single' | 'autocomplete';

/** An empty choice is null, an empty choice of several an empty list. The form holds ids as texts unless told otherwise. */
export type SelectField<V> = Select<V> &
  (
    | { kind: OneChoice; of: NameOf<V, string | null>; holdsRow?: false; holdsNumber?: false }
    | { kind: OneChoice; of: NameOf<V, number | null>; holdsRow?: false; holdsNumber: true }
    | { kind: OneChoice; of: NameOf<V, object | null>; holdsRow: true; holdsNumber?: false }
    | { kind: 'multiple'; of: NameOf<V, readonly string[]>; holdsRow?: false; holdsNumber?: false }
  );

export interface TextField<V> extends Labelled<V> {
  /** "time" holds "14:30". */
  kind: 'text' | 'area' | 'password' | 'email' | 'time';
  of: NameOf<V, string | null>;
  /** Characters. */
  max?: number;
  /** Lines of a text area. */
  rows?: number;
  mask?: Mask;
  /** Digits, such as hours: they stand to the right, and a phone offers its number keys. */
  figures?: boolean;
  placeholder?: Wording;
  /** For the browser. A password is "new-password" unless given, so that the user's own is never filled in. */
  autocomplete?: string;
  /** A text of blanks counts as missing. */
  noBlanks?: boolean;
}

export interface NumberField<V> extends Labelled<V> {
  kind: 'number';
  /** Null while empty, NaN for what is no number. */
  of: NameOf<V, number | null>;
  /** Where the arrows stop, and their step. A typed number is the business of a rule. */
  min?: number;
  step?: number;
  /** When the field is left, a larger number becomes this one. */
  max?: number;
  /** When the field is left, sign and fraction are dropped. */
  whole?: boolean;
}

export interface DateField<V> extends Labelled<V> {
  kind: 'date' | 'dateTime';
  /** What is no date arrives as an invalid one, and is refused. */
  of: NameOf<V, Date | null>;
}

export interface DatesField<V> extends Omit<Common<V>, 'required'> {
  kind: 'dates';
  id?: string;
  rowId?: string;
  from: NameOf<V, Date | null>;
  to: NameOf<V, Date | null>;
  labels: [from: TextKey, to: TextKey];
  /** "from": the range has to begin somewhere, but needs no end. */
  required?: Common<V>['required'] | 'from';
  /** An end before the beginning is not refused. */
  anyOrder?: boolean;
}

export interface CheckField<V> extends Labelled<V> {
  kind: 'check';
  of: NameOf<V, boolean | null>;
}

/** Its two buttons have the field's id with "-yes" and "-no". */
export interface YesNoField<V> extends Labelled<V> {
  kind: 'yesNo';
  /** Null while unanswered. */
  of: NameOf<V, boolean | null>;
}

/** A value that is only shown. */
export interface FactField<V> extends Labelled<V> {
  kind: 'fact';
  of?: ValueName<V>;
  text: (values: V) => string;
}

/** The place of something that the screen draws itself: `<ng-template ownField="ID" [form]="form">`. */
export interface OwnField<V> extends Omit<Labelled<V>, 'label'> {
  kind: 'own';
  /** The value that is required, or whose message stands here. */
  of?: ValueName<V>;
  label?: Wording;
}

export type Field<V> =
  | SelectField<V>
  | TextField<V>
  | NumberField<V>
  | DateField<V>
  | DatesField<V>
  | CheckField<V>
  | YesNoField<V>
  | FactField<V>
  | OwnField<V>;

/** Fields under a legend. */
export interface Section<V> {
  legend?: Wording;
  id?: string;
  /** The fields of a hidden section are not checked. */
  shown?: Condition<V>;
  fields: readonly Field<V>[];
}

export interface Fault<V> {
  /** The value under whose field the message stands. */
  at: ValueName<V>;
  message: Wording;
  /** The value whose field takes the focus, when it is another one. */
  focus?: ValueName<V>;
  /** Shows before anybody has tried to save or search. */
  atOnce?: boolean;
}

export type Rule<V> = (values: V) => Fault<V> | false | null | undefined | '';

export interface FormDefinition<V> {
  /** A function is asked anew at each clearing, as for today's date. */
  start: V | (() => V);
  /** Either plain fields, or sections of them. */
  fields?: readonly Field<V>[];
  sections?: readonly Section<V>[];
  /** Beyond required fields, unreadable entries and the order of dates. A field tells its first fault only. */
  rules?: readonly Rule<V>[];
  /**
   * Which fault takes the focus: the first of the page unless given, or the first of a list of values. Fields that the list
   * leaves out follow in the order of the page. A function that returns nothing leaves the focus alone.
   */
  focus?: 'first' | 'last' | 'none' | readonly ValueName<V>[] | ((faults: readonly Fault<V>[]) => Fault<V> | undefined);
}

export const holds = <V>(condition: Condition<V> | undefined, values: V): boolean | undefined =>
  typeof condition === 'function' ? condition(values) : condition;

export const isSelect = <V>(field: Field<V>): field is SelectField<V> => 'options' in field;

/** The values that a field is for. */
export const namesOf = <V>(field: Field<V>): ValueName<V>[] =>
  (field.kind === 'dates' ? [field.from, field.to] : field.of ? [field.of] : []) as ValueName<V>[];

export const idOf = <V>(field: Field<V>): string => field.id ?? `dates-${namesOf(field)[0]}`;
