import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FileTableComponent } from '@shared/file-table/file-table.component';
import { TableComponent } from '@shared/table/table.component';
import { TableColumn } from '@shared/table/table-column';
import { GalleryStateComponent } from './state.component';
import { Ticket, ticketColumns, tickets } from './table-rows';

@Component({
  selector: 'gallery-table',
  imports: [FileTableComponent, GalleryStateComponent, TableComponent],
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
    <gallery-state name="Long texts, help and markup">
      <tes-table [data]="long" [columns]="remarks" [disablePagination]="true" />
    </gallery-state>
    <gallery-state name="Files"><file-table [files]="files" (open)="file.set($event.name)" /></gallery-state>
    <output class="d-block mb-3">{{ file() }}</output>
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
  protected readonly remarks: TableColumn[] = [
    {
      Name: 'SLA',
      Property: 'sla',
      Type: 'number',
      HelpContent: 'Hours until the first answer.',
      HelpPlacement: 'top',
    },
    { Name: 'Module', Property: 'module' },
    { Name: 'Remark', Property: 'remark' },
    { Name: 'Answer', Property: 'answer', Type: 'html' },
    { Name: 'Number of the order at the customer', Property: 'order' },
  ];
  protected readonly long = [
    {
      sla: 4,
      module: 'MM',
      remark: 'The order stops at the second approval. '.repeat(8),
      answer: 'It is <b>mended</b> <i class="fas fa-check green-icon"></i>',
      order: '4500017283-'.repeat(6),
      order_helpContent: 'Six orders in one.',
      order_helpPlacement: 'left',
    },
    { sla: 16, module: 'SD', remark: 'Short', answer: null, order: null },
  ];
  protected readonly files = [
    { name: 'offer.pdf', by: 'Ana Prado', at: '2026-03-09T07:05:31Z' },
    { name: `minutes-of-the-meeting-${'about-the-new-contract-'.repeat(4)}.docx`, by: null, at: null },
  ];
  protected readonly file = signal('');
  protected readonly opened = signal<number | null>(null);
  protected readonly count = signal(0);
  protected readonly totals = (rows: readonly Ticket[]) => [
    { Subject: 'Total', Hours: rows.reduce((sum, { Hours }) => sum + (Hours ?? 0), 0) },
  ];

  protected checked(): number {
    return this.few.filter(({ checked }) => checked).length;
  }
}
