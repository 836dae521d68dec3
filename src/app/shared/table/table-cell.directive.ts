import { Directive, inject, input, TemplateRef } from '@angular/core';

export interface TableCellContext {
  $implicit: any;
  value: any;
}

export type CellTemplates = ReadonlyMap<string, TemplateRef<TableCellContext>>;

export const templatesOf = (cells: readonly TableCellDirective[]): CellTemplates =>
  new Map(cells.map((cell) => [cell.tesCell(), cell.template]));

/**
 * Draws the cells of one column with a template of the screen, for what text and parts can't do, such as an input:
 *
 *     <tes-table …><ng-template tesCell="Hours" let-row><input … /></ng-template></tes-table>
 */
@Directive({ selector: 'ng-template[tesCell]' })
export class TableCellDirective {
  /** Names the column: its `template`, or its `field` if it has none. */
  readonly tesCell = input.required<string>();
  readonly template = inject<TemplateRef<TableCellContext>>(TemplateRef);

  static ngTemplateContextGuard(_directive: TableCellDirective, _context: unknown): _context is TableCellContext {
    return true;
  }
}
