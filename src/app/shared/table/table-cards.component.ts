import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { LabelComponent } from '../label/label.component';
import { cellClass, DrawnColumn } from './drawn-column';
import { RowClickDirective } from './row-click.directive';
import { TableCellComponent } from './table-cell.component';
import { TableRow } from './table-column';

/** The rows of a table on a phone: each a card, with a line for each column. */
@Component({
  selector: 'tes-table-cards',
  imports: [LabelComponent, RowClickDirective, TableCellComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <table role="table" [style.--lines]="columns().length">
      <tbody role="rowgroup" [tesRowClick]="rows()" [clickable]="clickable()" (open)="open.emit($event)">
        @for (row of all(); track row) {
          <tr role="row" [attr.tabindex]="clickable() ? ($first ? 0 : -1) : null">
            @for (column of columns(); track column.source) {
              <td role="cell" [class]="cellClass(row, column)" [hidden]="isBlank(row, column)">
                <span class="caption">
                  @if (column.source.Type === 'checkbox') {
                    {{ 'CRUD.SELECT' | translate }}
                  } @else if (labels()) {
                    <tes-label [value]="column.source.Name" />
                  } @else {
                    {{ column.source.Name }}
                  }
                </span>
                <span class="value">
                  <tes-cell
                    [row]="row"
                    [column]="column"
                    [ticked]="!!row['checked']"
                    (tick)="tick.emit({ row, box: $event })"
                  />
                </span>
              </td>
            }
          </tr>
        }
      </tbody>
    </table>
  `,
  styleUrl: './table-cards.component.scss',
})
export class TableCardsComponent {
  readonly columns = input.required<readonly DrawnColumn[]>();
  readonly rows = input.required<readonly TableRow[]>();
  /** Rows below all others, which do not open. */
  readonly totals = input<readonly TableRow[]>([]);
  readonly clickable = input(false, { transform: booleanAttribute });
  readonly labels = input(false, { transform: booleanAttribute });

  readonly open = output<TableRow>();
  readonly tick = output<{ row: TableRow; box: HTMLInputElement }>();

  protected readonly all = computed(() => [...this.rows(), ...this.totals()]);
  protected readonly cellClass = cellClass;

  /** A line that tells nothing only makes the card longer. */
  protected isBlank(row: TableRow, { property, source, template }: DrawnColumn): boolean {
    return !template && source.Type !== 'checkbox' && (row[property] ?? '') === '';
  }
}
