/*
 * Holds the data and settings for the table page, where each settings object shows another side of
 * the table component. Most of them share the generated tickets and ticketColumns; remarks and
 * invoices bring what tickets lack, such as HTML, long unbroken text, currencies and negative
 * amounts. Some settings are functions that read the page's signals, so what the table shows can
 * change after a click without new settings.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { Detail } from '@lists/columns';
import { ListDetailComponent } from '@lists/list-detail.component';
import { FileTableComponent } from '@shared/file-table/file-table.component';
import { TableCellDirective } from '@shared/table/table-cell.directive';
import { TableSettings } from '@shared/table/table-settings';
import { TableState } from '@shared/table/table-state';
import { TableComponent } from '@shared/table/table.component';
import { GalleryStateComponent } from './state.component';
import { said, Ticket, ticketColumns, tickets } from './table-rows';

/**
 * The first row strains the layout: its order is 66 characters without a space, and the angle
 * brackets in its module are text, while its answer is shown as HTML. The second row is short and
 * has no answer.
 */
const remarks = [
  {
    sla: 4,
    module: 'MM <core>',
    remark: 'The order stops at the second approval. '.repeat(8),
    // A link that signs in whoever opens it is shown as text.
    answer: 'It is <b>mended</b> <i class="fas fa-check green-icon"></i> <a href="#/?Transaction=7">See it</a>',
    order: '4500017283-'.repeat(6),
  },
  { sla: 16, module: 'SD', remark: 'Short', answer: null, order: '4500017290' },
];

/**
 * Covers a repeated unit, a missing date, a negative amount and three currencies.
 */
const invoices = [
  { unit: 1, at: '2026-03-09T07:05:31Z', amount: 12.5, currency: 'BRL', paid: true },
  { unit: 2, at: '2025-11-30T18:40:00Z', amount: -123_456_789.78, currency: 'USD', paid: false },
  { unit: 1, at: null, amount: 1_234_567.89, currency: 'EUR', paid: false },
];
type Invoice = (typeof invoices)[number];

/**
 * Missing hours count as 0, so tickets 0 and 1 together give 6.5 hours and a cost of 791.9.
 */
const sum = (rows: readonly Ticket[]) => ({
  Hours: rows.reduce((hours, { Hours }) => hours + (Hours ?? 0), 0),
  Cost: rows.reduce((cost, { Cost }) => cost + Cost, 0),
});

@Component({
  imports: [FileTableComponent, GalleryStateComponent, ListDetailComponent, TableCellDirective, TableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './table.page.html',
})
export default class TablePage {
  protected readonly rows = tickets(250);
  protected readonly some = tickets(15);
  protected readonly few = tickets(5);
  protected readonly remarks = remarks;
  protected readonly invoices = invoices;
  protected readonly files = [
    { name: 'offer.pdf', by: 'Ana Prado', at: '2026-03-09T07:05:31Z' },
    { name: `minutes-of-the-meeting-${'about-the-new-contract-'.repeat(4)}.docx`, by: null, at: null },
  ];

  protected readonly file = signal('');
  protected readonly opened = signal<number | null>(null);
  protected readonly shown = signal<Ticket | null>(null);
  /**
   * Names by unit number, empty at first. The typed table reads them for its unit cells and to
   * decide whether the currency column is shown.
   */
  protected readonly units = signal<Record<number, string>>({});
  protected readonly reminded = signal('');
  protected readonly tickState = new TableState<Ticket>();
  protected readonly heldState = new TableState<Ticket>();

  protected readonly paged: TableSettings<Ticket> = { columns: ticketColumns, pages: { hits: 10, sizes: [20, 50] } };
  protected readonly ticked: TableSettings<Ticket> = {
    columns: ticketColumns,
    ticks: true,
    search: false,
    totals: (rows) => [{ caption: said('Total'), values: sum(rows) }],
  };
  /**
   * Repeats the first seven columns, so the eighth shows the ticket number again. The caption must
   * come after the spread, or the original one would win.
   */
  protected readonly wide: TableSettings<Ticket> = {
    columns: Array.from({ length: 14 }, (_, i) => ({ ...ticketColumns[i % 7], caption: said(`Column ${i + 1}`) })),
    fixedLayout: true,
    height: 40,
    sort: false,
  };
  /**
   * Picks 13 columns by their position in ticketColumns, with the ticket number and the customer
   * in front as the two frozen ones. Only these two keep their sorting; the others, among them
   * repeated fields, get sortBy false.
   */
  protected readonly frozen: TableSettings<Ticket> = {
    columns: [0, 3, 1, 2, 4, 5, 6, 2, 4, 5, 6, 2, 3].map((place, i) => ({
      ...ticketColumns[place],
      sortBy: i < 2 ? undefined : false,
    })),
    cards: ['Customer', 'Number', { caption: said('Effort'), text: ({ Hours }) => Hours && `${Hours} h` }],
    frozen: 2,
    height: 40,
    // Marks the cells of closed tickets, which are every fourth one, and gives no class for other
    // places.
    rowClass: ({ Status }, place) => place === 'cell' && Status === 'Closed' && 'danger-cell',
    pages: false,
  };
  protected readonly long: TableSettings<(typeof remarks)[number]> = {
    columns: [
      { caption: said('SLA'), field: 'sla', type: 'number', captionHelp: said('Hours until the first answer.') },
      { caption: said('Module'), field: 'module' },
      { caption: said('Remark'), field: 'remark' },
      { caption: said('Answer'), field: 'answer', type: 'html' },
      {
        caption: said('Number of the order at the customer'),
        field: 'order',
        // Help can be an object with a side or a plain text: the row with 4 hours gets the first,
        // the one with 16 the second.
        help: ({ sla }) => (sla < 10 ? { text: 'Six orders in one.', side: 'left' } : 'One order.'),
      },
    ],
    pages: false,
  };
  /**
   * A unit without a name shows its number. Once unit 1 is called "North", both its rows say so,
   * unit 2 still shows 2, and the currency column appears.
   */
  protected readonly typed: TableSettings<Invoice> = {
    columns: [
      { caption: said('Unit'), field: 'unit', text: ({ unit }) => this.units()[unit] ?? unit },
      { caption: said('Issued'), field: 'at', type: 'dateTime' },
      {
        caption: said('Amount'),
        field: 'amount',
        type: 'money',
        currency: ({ currency }) => currency,
        // Only the amount in USD is below zero and gets the class.
        class: ({ amount }) => amount < 0 && 'danger-cell',
        sheetType: 'N',
      },
      { caption: said('Currency'), field: 'currency', shown: () => !!this.units()[1] },
      { caption: said('Paid'), field: 'paid', type: 'yes/no' },
      { caption: said('Note'), template: 'note' },
      {
        caption: said('Reminder'),
        // Returning an object instead of a text describes a button-like cell. It is disabled for
        // the paid invoice; for the others the action stores the currency, such as "USD", as a
        // visible trace.
        text: ({ paid, currency }) => ({
          text: 'Remind',
          disabled: paid,
          hint: paid ? 'It is paid.' : 'Sends an e-mail.',
          hintTitle: 'Reminder',
          action: () => this.reminded.set(currency),
        }),
      },
    ],
    facets: ['unit', 'paid'],
    facetPanel: 'fixed',
  };
  protected readonly held: TableSettings<Ticket> = {
    columns: ticketColumns,
    sort: { field: 'Number' },
    search: { fields: ['Number', 'Customer'], pattern: true, allPages: true },
    pages: { hits: 20 },
    height: 30,
    // Tickets without hours, every fifth one, can't be opened.
    opens: ({ Hours }) => Hours !== null,
    // The second argument holds the rows of the current page, which gives two lines of totals from
    // the same sum.
    totals: (rows, page) => [
      { caption: said('Page Total'), values: sum(page) },
      { caption: said('Total'), values: sum(rows) },
    ],
  };
  protected readonly detail: Detail<Ticket> = {
    // Ticket 1 gets the title "70001 of Delta Logistics".
    title: ({ Number, Customer }) => `${Number} of ${Customer}`,
    abreast: true,
    groups: [
      { caption: said('Ticket'), fields: ['Subject', 'Opened'] },
      { caption: said('Effort'), fields: ['Hours', 'Cost'] },
      { caption: said('People'), template: 'people' },
      { fields: ['Status'] },
    ],
  };
  /**
   * Has the same columns as the other ticket tables, but asks for the tools even when there are no
   * rows.
   */
  protected readonly empty: TableSettings<Ticket> = { columns: ticketColumns, toolsWithoutRows: true };
}
