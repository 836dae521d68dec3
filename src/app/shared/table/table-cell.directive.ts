import { Directive, inject, input, TemplateRef } from '@angular/core';

export interface TableCellContext {
  $implicit: any;
  value: any;
}

export type CellTemplates = ReadonlyMap<string, TemplateRef<TableCellContext>>;

export const templatesOf = (cells: readonly TableCellDirective[]): CellTemplates =>
  new Map(cells.map((cell) => [cell.tesCell(), cell.template]));

/**
 * Draws the cells of one column, where text and parts do not reach: a field to type into.
 *
 *     <tes-table …><ng-template tesCell="Hours" let-row><input … /></ng-template></tes-table>
 */
@Directive({ selector: 'ng-template[tesCell]' })
export class TableCellDirective {
  /** The column's `template`, or else its `field`. */
  readonly tesCell = input.required<string>();
  readonly template = inject<TemplateRef<TableCellContext>>(TemplateRef);

  static ngTemplateContextGuard(_directive: TableCellDirective, _context: unknown): _context is TableCellContext {
    return true;
  }
}
