import type { TextKey } from '@core/texts/dictionaries';
import type { TextsService } from '@core/texts/texts.service';
import type { Mask } from '@shared/mask/mask';
import type { Options } from './option-list';

// In all these types, V is the type of the form's values.

export type ValueName<V> = keyof V & string;
/** Names of the values whose type fits T. A field of the wrong kind for its value doesn't compile. */
type NameOf<V, T> = { [name in keyof V]-?: V[name] extends T | undefined ? name : never }[keyof V] & string;

/** Key of a text, or a function for a text that is composed or comes from the backend. */
export type Wording = TextKey | ((texts: TextsService) => string);
/** True or false, or a function where it depends on the form's values. */
export type Condition<V> = boolean | ((values: V) => boolean);

interface Common<V> {
  /** Whether a value is required. The key of a text also makes it required, and is the message when the value is missing. */
  required?: Condition<V> | TextKey;
  /** Shows the star of a required field though the field may stay empty. In a range, the star stands at the beginning. */
  starOnly?: boolean;
  /** Message for a missing value, as a function where it has to be composed. */
  whenMissing?: Wording;
  /** Whether the user can't change the field. A locked field isn't checked. */
  locked?: Condition<V>;
  /** Reports a missing value even while the field is locked, such as a period that can only be chosen after its year. */
  checkedWhenLocked?: boolean;
  /** Whether the field is visible. A hidden field isn't checked. */
  shown?: Condition<V>;
  /**
   * Called after the user (not the screen) has changed the value. It can load what depends on the value, and returns other
   * values that change with it.
   */
  changed?: (values: V) => Partial<V> | void;
}

interface Labelled<V> extends Common<V> {
  /** The control's `id` attribute, and also its `name` unless `name` is given. */
  id: string;
  name?: string;
  /** An `id` attribute for the whole field with caption and message. */
  rowId?: string;
  label: Wording;
  help?: Wording;
  /** Opens the help on an icon beside the label. */
  helpIcon?: boolean;
  /** Gives the field a whole line of the form. */
  wide?: boolean;
  /** Text that replaces the value where the form can only be read, if the default text won't do. */
  text?: (values: V) => string;
}

interface Select<V> extends Labelled<V> {
  options: Options;
  /** Keeps the options in the order of the list instead of sorting them by text. */
  unsorted?: boolean;
  noEmptyEntry?: boolean;
  /** Lets the user enter a text that isn't among the options (searchable selects only). */
  allowsNew?: boolean;
  /** Shows the number of choices instead of their texts when there are more than two. */
  counted?: boolean;
  /** Number of characters from which a type-ahead suggests options. */
  minLength?: number;
  /** Chooses the option by itself when the list has only one. The field then stays free, is locked or is hidden. */
  onlyEntry?: 'free' | 'locked' | 'hidden';
  /** Lets Clear empty the field even when its only option was chosen by itself. */
  clearsOnlyEntry?: boolean;
}

type OneChoice = 'native' | 'single' | 'autocomplete';

/**
 * A field with a list of options. An empty choice is null, or an empty array for "multiple". The form holds the option's id as
 * text, or as a number with `holdsNumber`, or the whole row with `holdsRow`.
 */
export type SelectField<V> = Select<V> &
  (
    | { kind: OneChoice; of: NameOf<V, string | null>; holdsRow?: false; holdsNumber?: false }
    | { kind: OneChoice; of: NameOf<V, number | null>; holdsRow?: false; holdsNumber: true }
    | { kind: OneChoice; of: NameOf<V, object | null>; holdsRow: true; holdsNumber?: false }
    | { kind: 'multiple'; of: NameOf<V, readonly string[]>; holdsRow?: false; holdsNumber?: false }
  );

export interface TextField<V> extends Labelled<V> {
  /** "time" holds a text such as "14:30". */
  kind: 'text' | 'area' | 'password' | 'email' | 'time';
  of: NameOf<V, string | null>;
  /** Greatest number of characters. The user can type more, but the form then refuses the text. */
  max?: number;
  /** Height of a text area in lines. */
  rows?: number;
  mask?: Mask;
  /** For digits, such as hours: aligns them to the right, and makes phones show their number keys. */
  figures?: boolean;
  placeholder?: Wording;
  /**
   * The `autocomplete` attribute. For a password it is "new-password" by default, so that the browser never fills in the user's
   * own.
   */
  autocomplete?: string;
  /** Treats a text of nothing but blanks as missing. */
  noBlanks?: boolean;
}

export interface NumberField<V> extends Labelled<V> {
  kind: 'number';
  /** The value is null while the field is empty, and NaN when the entry isn't a number. */
  of: NameOf<V, number | null>;
  /** Lower limit of the arrow keys. A typed number below it is accepted; refuse it with a rule. */
  min?: number;
  /** Step of the arrow keys. Where it is 0.01, a typed "12.345" is understood as twelve thousand. */
  step?: number;
  /** Upper limit. A larger number that the user has typed is replaced by this one when he leaves the field. */
  max?: number;
  /** Drops the sign and the decimals when the user leaves the field. */
  whole?: boolean;
}

export interface DateField<V> extends Labelled<V> {
  kind: 'date' | 'dateTime';
  /** An entry that is no date arrives as an invalid `Date`, and the form refuses it. */
  of: NameOf<V, Date | null>;
  /** Set this for dates that lie in the past, such as birthdays: "65" then means 1965. */
  past?: boolean;
}

export interface DatesField<V> extends Omit<Common<V>, 'required'> {
  kind: 'dates';
  id?: string;
  rowId?: string;
  from: NameOf<V, Date | null>;
  to: NameOf<V, Date | null>;
  labels: [from: TextKey, to: TextKey];
  /** "from" requires only the beginning of the range, not its end. */
  required?: Common<V>['required'] | 'from';
  /** Accepts a range that ends before it begins. */
  anyOrder?: boolean;
}

export interface CheckField<V> extends Labelled<V> {
  kind: 'check';
  of: NameOf<V, boolean | null>;
}

/** A question with two buttons. Their ids are the field's id with "-yes" and "-no". */
export interface YesNoField<V> extends Labelled<V> {
  kind: 'yesNo';
  /** The value is null until the question is answered. */
  of: NameOf<V, boolean | null>;
}

/** A value that is shown but can't be changed. */
export interface FactField<V> extends Labelled<V> {
  kind: 'fact';
  of?: ValueName<V>;
  text: (values: V) => string;
}

/** A place in the form for something that the screen draws itself: `<ng-template ownField="ID" [form]="form">`. */
export interface OwnField<V> extends Omit<Labelled<V>, 'label'> {
  kind: 'own';
  /** The value that this field stands for, if it can be required or have a message. */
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

/** A group of fields, with a legend if there is one. */
export interface Section<V> {
  legend?: Wording;
  id?: string;
  /** Whether the section is visible. The fields of a hidden section aren't checked. */
  shown?: Condition<V>;
  fields: readonly Field<V>[];
}

export interface Fault<V> {
  /** The value whose field shows the message. */
  at: ValueName<V>;
  message: Wording;
  /** The value whose field takes the focus, if not that of `at`. */
  focus?: ValueName<V>;
  /** Shows the message even before the user has tried to save or search. */
  atOnce?: boolean;
}

export type Rule<V> = (values: V) => Fault<V> | false | null | undefined | '';

export interface FormDefinition<V> {
  /**
   * The initial values. Give a function for those that change, such as today's date: it is called again whenever the form is
   * cleared.
   */
  start: V | (() => V);
  /** The fields of the form; use `sections` instead to group them. */
  fields?: readonly Field<V>[];
  sections?: readonly Section<V>[];
  /**
   * Checks beyond the usual ones (required fields, unreadable entries, the order of dates). Each field shows only its first
   * fault.
   */
  rules?: readonly Rule<V>[];
  /**
   * Which fault takes the focus: the first on the page (default), or the first in an order given here. Fields that such an order
   * leaves out follow in the order of the page. A function that returns nothing leaves the focus alone.
   */
  focus?: 'first' | 'last' | 'none' | readonly ValueName<V>[] | ((faults: readonly Fault<V>[]) => Fault<V> | undefined);
}

export const holds = <V>(condition: Condition<V> | undefined, values: V): boolean | undefined =>
  typeof condition === 'function' ? condition(values) : condition;

export const isSelect = <V>(field: Field<V>): field is SelectField<V> => 'options' in field;

/** The names of the values that a field edits: two for a range of dates, one or none for the others. */
export const namesOf = <V>(field: Field<V>): ValueName<V>[] =>
  (field.kind === 'dates' ? [field.from, field.to] : field.of ? [field.of] : []) as ValueName<V>[];

export const idOf = <V>(field: Field<V>): string => field.id ?? `dates-${namesOf(field)[0]}`;
