/** A row is the screen's own record. Beside the shown fields the table reads what `rowExtras` names, and `checked`. */
export type TableRow = Record<string, any>;

export type SortOrder = 'asc' | 'desc';
/** A field, or several of them where the backend sorts by several. */
export type SortKey = string | readonly string[];
export type Side = 'top' | 'left' | 'right' | 'bottom';

export interface TableColumn {
  /** The caption. */
  Name?: string;
  /** The row's field that is shown. */
  Property: string;
  /** Sort by this in place of the shown field. */
  OriginalProperty?: SortKey | null;
  /**
   * "date" sorts by the time that the row holds under the field's name and "_Timestamp", "number" by the amount. "html"
   * shows markup, cleaned by the framework; "checkbox" ticks the row's `checked`.
   */
  Type?: 'checkbox' | 'html' | 'date' | 'number' | null;
  /** Pixels: exact in the layout with fixed widths, else the least. */
  Width?: number | null;
  Class?: string | null;
  /** Hidden until the user picks it in the column chooser. */
  Optional?: boolean | null;
  /** One entry of the chooser shows all optional columns of a group. */
  OptionalGroup?: string | null;
  HelpContent?: string | null;
  HelpTitle?: string | null;
  HelpPlacement?: Side | null;
}

/** What a row may say about one of its cells, each under the column's field and this ending. */
export const rowExtras = {
  class: '_class',
  helpContent: '_helpContent',
  helpTitle: '_helpTitle',
  helpPlacement: '_helpPlacement',
  time: '_Timestamp',
} as const;

export const sameKey = (one: SortKey | null | undefined, other: SortKey | null | undefined): boolean =>
  String(one ?? '') === String(other ?? '');

/** What the backend or the arrow in the header knows a column by. */
export const sortKey = ({ OriginalProperty, Property }: TableColumn): SortKey =>
  OriginalProperty?.length ? OriginalProperty : Property;
