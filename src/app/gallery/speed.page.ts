/*
 * Fills a table with 1,000 or 10,000 generated rows of 35 columns, and writes 1,000 of the same
 * rows with bare DOM calls for comparison. Both ways use the same columns and the same cell
 * values, so the difference lies in the rendering. The rows signal drives the table component,
 * while the plain table is put into its own element past Angular; clear() has to empty both.
 */
import { ChangeDetectionStrategy, Component, computed, ElementRef, signal, viewChild } from '@angular/core';
import { TableComponent } from '@shared/table/table.component';
import { TableSettings } from '@shared/table/table-settings';
import { GalleryStateComponent } from './state.component';

type Row = Record<string, unknown>;

const columns = Array.from({ length: 35 }, (_, i) => ({
  // Columns 0, 3, 6 and so on are numbers, and columns 0, 5, 10 and so on are bold.
  caption: () => `Column ${i}`,
  field: `field${i}`,
  type: i % 3 ? undefined : ('number' as const),
  class: i % 5 ? undefined : 'bold-cell',
}));
/**
 * Column 1 has 12 different groups, which makes it fit for a facet. In row 200, column 1 gives
 * "Group 8", column 2 "Value 409 of 2" (1400 % 991) and column 3 the number 600.
 */
const cell = (row: number, column: number) =>
  column === 1 ? `Group ${row % 12}` : column % 3 ? `Value ${(row * 7) % 991} of ${column}` : row * column;
const rowsOf = (count: number) =>
  Array.from({ length: count }, (_, row) =>
    Object.fromEntries(columns.map(({ field }, column) => [field, cell(row, column)])),
  );

/** Large lists for `npm run bench`, beside the same cells written by a plain loop. */
@Component({
  imports: [GalleryStateComponent, TableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Large lists</h1>
    <gallery-state name="1,000 and 10,000 rows with 35 columns">
      <button type="button" class="btn btn-primary me-2" (click)="rows.set(make(1000))">1,000 rows</button>
      <button type="button" class="btn btn-primary me-2" (click)="rows.set(make(10000))">10,000 rows</button>
      <button type="button" class="btn btn-primary me-2" (click)="plain()">Plain loop</button>
      <button type="button" class="btn btn-outline-primary" (click)="clear()">Clear</button>
      @if (rows().length) {
        <tes-table [data]="rows()" [settings]="table()" [export]="true" />
      }
      <div #place></div>
    </gallery-state>
  `,
})
export default class SpeedPage {
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');

  protected readonly make = rowsOf;
  protected readonly rows = signal<Row[]>([]);
  /**
   * The facet appears above 1,000 rows only, so the smaller list is drawn without it.
   */
  protected readonly table = computed((): TableSettings<Row> => ({
    columns,
    fixedLayout: true,
    facets: this.rows().length > 1000 ? [{ caption: () => 'Group', id: 'field1' }] : [],
  }));

  protected plain(): void {
    const table = document.createElement('table');
    for (const row of rowsOf(1000)) {
      const line = table.insertRow();
      for (const { field, class: css } of columns) {
        const place = line.insertCell();
        if (css) place.className = css;
        place.textContent = String(row[field]);
      }
    }
    // The table is filled while detached and enters the page in one step, replacing the one of an
    // earlier run.
    this.place().nativeElement.replaceChildren(table);
  }

  protected clear(): void {
    this.rows.set([]);
    // Angular doesn't know the plain table, so emptying the rows alone would leave it standing.
    this.place().nativeElement.replaceChildren();
  }
}
