import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TableComponent } from '@shared/table/table.component';
import { TableColumn } from '@shared/table/table-column';
import { GalleryStateComponent } from './state.component';
import { Ticket, ticketColumns, tickets } from './table-rows';

@Component({
  selector: 'gallery-table',
  imports: [GalleryStateComponent, TableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Table</h1>
    <gallery-state name="Rows that open">
      <tes-table
        [data]="rows"
        [columns]="columns"
        [selectedHits]="10"
        [mobileSelectedHits]="10"
        [hits]="[10, 20, 50]"
        (clickFunction)="opened.set($event.Number)"
      >
        <button type="button" class="btn btn-primary btn-sm">Create</button>
      </tes-table>
      <p class="mb-0">Opened: {{ opened() }}</p>
    </gallery-state>
    <gallery-state name="Tick boxes and totals">
      <tes-table
        [data]="few"
        [columns]="ticked"
        [disableSearch]="true"
        [totals]="totals"
        (checkFunction)="count.set(checked())"
      />
      <p class="mb-0">Ticked: {{ count() }}</p>
    </gallery-state>
    <gallery-state name="Fixed widths">
      <tes-table [data]="some" [columns]="wide" [fixedLayout]="true" [fixedHeight]="40" />
    </gallery-state>
    <gallery-state name="No rows"><tes-table [data]="[]" [columns]="columns" /></gallery-state>
    <gallery-state name="Nothing set"><tes-table [data]="null" [columns]="null" /></gallery-state>
  `,
})
export default class TablePage {
  protected readonly rows = tickets(250);
  protected readonly some = tickets(15);
  protected readonly few = tickets(5);
  protected readonly columns = ticketColumns;
  protected readonly ticked: TableColumn[] = [{ Property: 'checked', Type: 'checkbox' }, ...ticketColumns];
  protected readonly wide: TableColumn[] = Array.from({ length: 14 }, (_, i) => ({
    ...ticketColumns[i % 7],
    Name: `${ticketColumns[i % 7].Name} ${i + 1}`,
    Optional: false,
  }));
  protected readonly opened = signal<number | null>(null);
  protected readonly count = signal(0);
  protected readonly totals = (rows: readonly Ticket[]) => [
    { Subject: 'Total', Hours: rows.reduce((sum, { Hours }) => sum + (Hours ?? 0), 0) },
  ];

  protected checked(): number {
    return this.few.filter(({ checked }) => checked).length;
  }
}
