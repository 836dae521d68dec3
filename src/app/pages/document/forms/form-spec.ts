import { TextKey } from '@core/texts/dictionaries';
import { Options, OptionList } from '@forms/option-list';

type FieldOf<V, T> = { [k in keyof V]: V[k] extends T ? k : never }[keyof V] & string;

/** What rows have in common. V: what the user enters. */
interface Row<V> {
  /** The control's id in the page. */
  id: string;
  label: TextKey;
  /** The control's name, when it is another one. */
  name?: string;
  required?: boolean;
  /** A hidden row is not checked. */
  shown?: (values: V) => boolean;
  /** Never filled by hand. */
  locked?: boolean;
  /** After the user's entry: what changes with it. */
  changed?: (values: V) => Partial<V>;
}

/** An empty choice, date or number is null. */
export type FormField<V> = Row<V> &
  (
    | { kind: 'native' | 'single'; of: FieldOf<V, string | null>; options: Options }
    | { kind: 'text'; of: FieldOf<V, string>; max?: number }
    | { kind: 'area'; of: FieldOf<V, string>; max?: number; rows: number }
    | { kind: 'number'; of: FieldOf<V, number | null>; min?: number; step?: number }
    | { kind: 'date'; of: FieldOf<V, Date | null> }
    | { kind: 'check'; of: FieldOf<V, boolean> }
  );

export interface Fault {
  /** Id of the row under which the message stands. */
  at: string;
  message: TextKey;
  /** Id of the control that takes the focus, when it is another one. */
  focus?: string;
}

/** Where a document is kept. R: the stored record. */
export interface DocumentEntity<V, R> {
  entity: string;
  key: keyof R & string;
  /**
   * The document goes through the workflow by itself: it is stored as a draft, then its files and further rows, and in the
   * end it is set in process.
   */
  workflow: boolean;
  body: (values: V, description: string) => object;
  /** Rows of other tables that belong to the document; each gets its key. */
  rows?: (values: V) => { entity: string; body: object }[];
  /** The values of a stored record. */
  fill: (record: R) => V;
}

/** The form of a request type's own document. */
export interface FormSpec<V extends object, R = any> {
  start: V;
  /** Loaded before the form shows. */
  lists?: OptionList<any>[];
  sections: { legend: TextKey; fields: FormField<V>[] }[];
  /** Rules beyond required rows. */
  rules?: ((values: V) => Fault | false)[];
  /** Ids in the order in which faulty controls take the focus; unless given, that of the rows. */
  focus?: string[];
  store: DocumentEntity<V, R>;
}
