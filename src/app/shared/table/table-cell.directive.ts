import { Directive, inject, input, TemplateRef } from '@angular/core';

export interface TableCellContext {
  $implicit: any;
  value: any;
}

/**
 * Draws the cells of one column, where text and parts do not reach: a field to type into, a bar.
 *
 *     <tes-table …><ng-template tesCell="Hours" let-row><input … /></ng-template></tes-table>
 */
@Directive({ selector: 'ng-template[tesCell]' })
export class TableCellDirective {
  /** The column's `Property`. */
  readonly tesCell = input.required<string>();
  readonly template = inject<TemplateRef<TableCellContext>>(TemplateRef);

  static ngTemplateContextGuard(_directive: TableCellDirective, _context: unknown): _context is TableCellContext {
    return true;
  }
}
