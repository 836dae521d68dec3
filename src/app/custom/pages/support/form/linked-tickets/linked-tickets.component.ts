/*
 * Shows linked tickets in a table of ten rows per page, without a search, and emits the ticket
 * whose row is clicked. It loads nothing itself; the parent supplies the tickets and decides what
 * opening one means.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TableComponent } from '@shared/table/table.component';
import { TableSettings } from '@shared/table/table-settings';
import { LinkedTicket } from '../../ticket';

/**
 * Gives the class for a cell: level 2 gets 'ps-4', every other level an empty text.
 */
const indent = ({ Level }: LinkedTicket) => (Level === 2 ? 'ps-4' : '');

/** The tickets that a ticket is linked to. Those of the second level are indented below the one they belong to. */
@Component({
  selector: 'linked-tickets',
  imports: [TableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<tes-table [data]="tickets()" [settings]="table" (clickFunction)="open.emit($event)" />',
  styles: ':host { display: block; }',
})
export class LinkedTicketsComponent {
  readonly tickets = input.required<readonly LinkedTicket[]>();
  readonly open = output<LinkedTicket>();

  /**
   * Each column uses `indent`, so a row moves as a whole. A description on level 2 gets 'bold-cell
   * ps-4'.
   */
  protected readonly table: TableSettings<LinkedTicket> = {
    columns: [
      { field: 'Icon', text: ({ Icon }) => ({ icon: `${Icon} refIcon` }), sortBy: 'Icon', class: indent },
      { caption: 'SUPPORT.ID', field: 'Object_ID', class: indent },
      { caption: 'SUPPORT.DESCRIPTION', field: 'Description', class: (row) => `bold-cell ${indent(row)}` },
      { caption: 'APP.STATUS', field: 'User_Status_Description', class: indent },
    ],
    naturalOrder: true,
    search: false,
    pages: { hits: 10, sizes: [10, 25, 50, 100] },
  };
}
