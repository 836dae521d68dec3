import { ChangeDetectionStrategy, Component, computed, ElementRef, signal, viewChild } from '@angular/core';
import { QuickFilterConfig } from '@shared/quick-filter/facets';
import { TableComponent } from '@shared/table/table.component';
import { TableColumn } from '@shared/table/table-column';
import { GalleryStateComponent } from './state.component';

const columns: TableColumn[] = Array.from({ length: 35 }, (_, i) => ({
  Name: `Column ${i}`,
  Property: `field${i}`,
  Type: i % 3 ? null : 'number',
  Class: i % 5 ? null : 'bold-cell',
}));
const cell = (row: number, column: number) =>
  column === 1 ? `Group ${row % 12}` : column % 3 ? `Value ${(row * 7) % 991} of ${column}` : row * column;
const rowsOf = (count: number) =>
  Array.from({ length: count }, (_, row) =>
    Object.fromEntries(columns.map(({ Property }, column) => [Property, cell(row, column)])),
  );

/** Large lists for `npm run bench`, beside the same cells written by a plain loop. */
@Component({
  selector: 'gallery-speed',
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
        <tes-table [data]="rows()" [columns]="columns" [filters]="filters()" [fixedLayout]="true" [export]="true" />
      }
      <div #place></div>
    </gallery-state>
  `,
})
export default class SpeedPage {
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');

  protected readonly columns = columns;
  protected readonly make = rowsOf;
  protected readonly rows = signal<Record<string, unknown>[]>([]);
  protected readonly filters = computed<QuickFilterConfig | null>(() =>
    this.rows().length > 1000 ? { filters: [{ filterName: 'Group', filterId: 'field1' }] } : null,
  );

  protected plain(): void {
    const table = document.createElement('table');
    for (const row of rowsOf(1000)) {
      const line = table.insertRow();
      for (const { Property, Class } of columns) {
        const place = line.insertCell();
        if (Class) place.className = Class;
        place.textContent = String(row[Property]);
      }
    }
    this.place().nativeElement.replaceChildren(table);
  }

  protected clear(): void {
    this.rows.set([]);
    this.place().nativeElement.replaceChildren();
  }
}
