/*
 * Draws a single cell in the richest form its column asks for. A template of the column wins over
 * everything else; otherwise the content is shown as markup, parts or plain text, inside a hint if
 * there is help for the row. The computed values are lazy, so each is worked out only when the
 * branch that reads it is drawn.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { HintDirective } from '../hint/hint.directive';
import { ServerTextDirective } from '../server-text/server-text.directive';
import { cellParts, CellValue } from './cell';
import { CellPartsComponent } from './cell-parts.component';
import { cellHelp, DrawnColumn } from './drawing';
import { valueOf } from './table-column';

/** A cell whose content may be more than text. */
@Component({
  selector: 'tes-cell',
  imports: [CellPartsComponent, HintDirective, NgTemplateOutlet, ServerTextDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (column()?.template; as template) {
      <ng-container [ngTemplateOutlet]="template" [ngTemplateOutletContext]="{ $implicit: row(), value: value() }" />
    } @else if (help(); as help) {
      <span
        class="explained"
        tabindex="-1"
        [tesHint]="help.text"
        [hintTitle]="help.title ?? ('APP.INFO' | translate)"
        [placement]="(help.side ?? 'top') + ' auto'"
        ><ng-container [ngTemplateOutlet]="shown"
      /></span>
    } @else {
      <ng-container [ngTemplateOutlet]="shown" />
    }
    <ng-template #shown>
      @if (column()?.source?.type === 'html') {
        <span [serverText]="markup()"></span>
      } @else if (parts(); as parts) {
        <tes-cell-parts [parts]="parts" />
      } @else {
        <ng-container>{{ content() }}</ng-container>
      }
    </ng-template>
  `,
  styles: `
    :host {
      display: contents;
    }

    // As wide as its content, at which the help's arrow points. A text longer than the cell is cut off like any other.
    .explained {
      display: inline-block;
      overflow: hidden;
      max-width: 100%;
      vertical-align: bottom;
      text-overflow: ellipsis;
      outline-offset: -1px;
    }
  `,
})
export class TableCellComponent<R> {
  readonly content = input.required<CellValue>();
  /** The row and its column; a cell of the totals has neither. */
  readonly row = input<R>();
  /**
   * Set it together with `row`, since help and value read the row without checking for it. Without
   * a column the cell falls through to parts or text.
   */
  readonly column = input<DrawnColumn<R>>();

  /**
   * Null and undefined become an empty text here, not the words "null" or "undefined".
   */
  protected readonly markup = computed(() => String(this.content() ?? ''));
  protected readonly parts = computed(() => cellParts(this.content()));
  /**
   * Only the template branch reads this, and that branch requires a column. It passes on the
   * column's value itself, not the `content` prepared for display.
   */
  protected readonly value = computed(() => valueOf(this.column()!.source, this.row()!));
  /**
   * Any falsy result draws the content without the focusable wrapper.
   */
  protected readonly help = computed(() => {
    const column = this.column();
    return column && cellHelp(column.source, this.row()!);
  });
}
