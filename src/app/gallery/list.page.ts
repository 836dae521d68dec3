/*
 * Shows two lists whose requests end in the backend object of this page, provided under
 * HttpClientService. It sorts and cuts the generated tickets and answers after 200 ms. The first
 * list asks it for each page and order, while the second fetches the rows in one request and pages
 * them itself.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { delay, of } from 'rxjs';
import { HttpClientService } from '@core/backend/http-client.service';
import { BackHeaderComponent } from '@lists/back-header.component';
import { FilterPanelComponent } from '@lists/filter-panel.component';
import { List } from '@lists/list';
import { ListResultComponent } from '@lists/list-result.component';
import { GalleryStateComponent } from './state.component';
import { said, Ticket, tickets } from './table-rows';

interface TicketPage {
  Pages: number;
  Items: Ticket[];
}

const all = tickets(45);

/** A backend that counts its pages itself, and knows the order by cost as "price". */
const backend = {
  // The query is read by position, so both lists must send hits, page, sort and order in this
  // sequence, as strings.
  odata(_entity: string, { query: [hits, page, sort, order] }: { query: string[] }) {
    // 'price' is the sortKey of the Cost column; other names sort by Number.
    const field = sort === 'price' ? 'Cost' : 'Number';
    // Sorts a copy, because sort() works in place and both lists draw on the same array.
    const sorted = [...all].sort((one, other) => (order === 'asc' ? 1 : -1) * (one[field] - other[field]));
    // Pages count from 1. Page '5' with '10' hits cuts 40 to 50, which leaves the last five of 45.
    const Items = sorted.slice((+page - 1) * +hits, +page * +hits);
    // It counts the record around the rows.
    return of({ value: { Pages: Math.ceil(all.length / +hits), Items }, '@odata.count': 1 }).pipe(delay(200));
  },
};

@Component({
  imports: [BackHeaderComponent, FilterPanelComponent, GalleryStateComponent, ListResultComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: HttpClientService, useValue: backend }],
  template: `
    <h1>List</h1>
    <gallery-state name="Pages and order from the backend, a view of its own">
      <filter-panel [panel]="paged.panel" />
      <list-result [list]="paged">
        <ng-template #opened let-ticket>
          <back-header (back)="paged.opened.set(null)">
            <ng-container ngProjectAs="[title]">Ticket {{ ticket.Number }}</ng-container>
          </back-header>
          <p>{{ ticket.Subject }}</p>
        </ng-template>
      </list-result>
    </gallery-state>
    <gallery-state name="Search text and page size outlast a search; a sheet of other rows">
      <filter-panel [panel]="keeping.panel" />
      <list-result [list]="keeping" />
    </gallery-state>
  `,
})
export default class ListPage {
  protected readonly paged = new List<object, Ticket, TicketPage>((list) => ({
    panel: 'collapsed',
    start: {},
    runs: 'on open',
    request: (_, { hits, page, sort, order }) => ({ entity: 'Tickets', query: [hits, page, sort, order].map(String) }),
    rows: ({ Items }) => Items,
    // Taken from the array, since the count in the reply is 1 for the record around the rows.
    total: () => all.length,
    pageCount: ({ Pages }) => Pages,
    columns: [
      { caption: said('Ticket'), field: 'Number' },
      { caption: said('Customer'), field: 'Customer', sortBy: false },
      { caption: said('Cost'), field: 'Cost', type: 'money', sortKey: 'price' },
    ],
    sort: { by: 'server', field: 'Number' },
    pages: { by: 'server', hits: 10, sizes: [20] },
    // Fills the view of the opened ticket; its back header sets null again.
    open: (ticket) => list.opened.set(ticket),
  }));

  protected readonly keeping = new List<object, Ticket, TicketPage>(() => ({
    panel: 'open',
    start: {},
    runs: 'on open',
    // The '45' must keep up with the number of tickets, or rows would be missing.
    request: () => ({ entity: 'Tickets', query: ['45', '1', 'Number', 'asc'] }),
    rows: ({ Items }) => Items,
    columns: [
      { caption: said('Ticket'), field: 'Number' },
      { caption: said('Customer'), field: 'Customer' },
      { caption: said('Hours'), field: 'Hours', type: 'number', optional: said('Effort') },
      { caption: said('Cost'), field: 'Cost', type: 'money', optional: said('Effort') },
    ],
    facets: ['Customer'],
    pages: { hits: 10, sizes: [20] },
    keeps: ['search text', 'page size'],
    file: {
      name: 'customers',
      // One row for each customer: the last ticket wins but keeps the place of the first. Tickets
      // of A, B, A give A's second ticket, then B's.
      rows: (found) => [...new Map(found.map((ticket) => [ticket.Customer, ticket])).values()],
      columns: ['Customer'],
    },
  }));
}
