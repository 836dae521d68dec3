import { computed, inject, signal } from '@angular/core';
import { Answer } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { Downloads } from '@core/backend/downloads.service';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { isHandheld } from '@core/platform/device';
import { injectScreen } from '@core/screen/screen';
import { Form } from '@forms/form';
import { afterLists } from '@forms/option-list';
import { sameKey, SortKey } from '@shared/table/table-column';
import { firstOrder } from '@shared/table/table-settings';
import { TableState } from '@shared/table/table-state';
import { injectSheets } from './columns';
import { Found, ListDefinition, Question } from './definition';
import { FilterPanel } from './filter-panel';
import { limitOf, Page } from './page';
import { Ask, Search } from './search';
import { ticketNavigation } from './ticket-navigation';

/**
 * A function that returns a list's definition. It gets the list's state, which option lists and rules in the definition may
 * use.
 */
export type Define<F extends object, R extends object, A = R[]> = (list: List<F, R, A>) => ListDefinition<F, R, A>;

/** The default number of rows to request at a time. */
export const usualHits = () => (isHandheld() ? 100 : 1000);

/** The state of a list screen: the filter panel, the search that it starts, and the rows found. */
export class List<F extends object, R extends object, A = R[]> {
  private readonly app = inject(AppService);
  private readonly http = inject(HttpClientService);
  private readonly downloads = inject(Downloads);
  private readonly saveSheet = injectSheets();
  private readonly tickets: ReturnType<typeof ticketNavigation<F>> | undefined;
  /** Rows whose records were deleted. They stay hidden until a new answer arrives. */
  private readonly removed = signal<readonly R[]>([]);
  /** The rows with newer values that the screen has set by `update` since the answer. */
  private readonly updated = signal<readonly R[] | null>(null);
  /**
   * The search whose rows the table shows. When it is repeated for paging, sorting or a reload, the table keeps its state;
   * another search resets it.
   */
  private shownSearch: F | null = null;
  /** The page of the last answer. Its size and order are used for the next search, even if the rows were hidden in between. */
  private lastPage?: Page;
  /** The latest search, whether or not its answer has arrived. */
  private latest: F | null = null;
  /** The table's state from before the user opened a ticket. It is restored when the repeated search is answered. */
  private resumed?: { asked: F; table: TableState<R> };

  readonly screen = injectScreen();
  readonly definition: ListDefinition<F, R, A>;
  readonly panel: FilterPanel<F>;
  /** The panel's form. */
  readonly form: Form<F>;
  readonly search: Search<Question<F>, Found<F, R, A>> = new Search(
    this.screen,
    (question, ask) => this.load(question, ask),
    {
      answered: ({ answer }) => this.answered(answer),
    },
  );
  /** The last successful answer. A search that is refused or fails leaves it in place. */
  readonly found = computed((): Found<F, R, A> | null => {
    const [found, removed] = [this.search.result()?.answer ?? null, this.removed()];
    if (!found || !(removed.length || this.updated())) return found;
    const rows = (this.updated() ?? found.rows).filter((row) => !removed.includes(row));
    return { ...found, rows, total: found.total - removed.length };
  });
  /**
   * What is shown instead of the table: a row to read, or a form of the screen's own. A new search closes it, a reload doesn't.
   */
  readonly opened = signal<object | null>(null);
  /** Whether clicking a row does something. */
  readonly opens: boolean;
  /** The user's choices in the table, such as page and order. */
  readonly table = new TableState<R>();
  /** The ticked rows. */
  readonly ticked = this.table.ticked;
  readonly searching = this.search.loading;
  /** Whether new rows are about to replace the ones shown. */
  readonly changing = computed(
    () => this.searching() || this.waiting() || this.preparing() || this.screen.sending('delete'),
  );
  /** Whether the first search still waits for its lists of options. */
  private readonly waiting = signal(false);
  private readonly preparing = (): boolean => !this.found() && !!this.definition.preparing?.();

  constructor(define: Define<F, R, A>) {
    this.definition = define(this);
    const { detail, open, runs, tickets } = this.definition;
    const target = { run: (asked: F) => this.begin(asked), clear: () => this.hide(), loading: this.searching };
    this.panel = new FilterPanel(this.screen, target, this.definition);
    this.form = this.panel.form;
    this.opens = !!(open || detail || tickets);
    this.tickets = tickets && ticketNavigation(tickets.stored, tickets.key);
    const left = this.tickets?.back();
    if (left) this.resume(left);
    else if (runs === 'on open') this.beginAfterLists();
  }

  /** Searches for values of the screen's own, regardless of the filter panel, and shows the list from its top. */
  searchFor(asked: F): void {
    document.documentElement.scrollTop = 0;
    this.begin(asked);
  }

  private begin(asked: F): void {
    this.opened.set(null);
    this.untick();
    this.ask(asked, this.firstPage(asked));
  }

  /**
   * Repeats the current search from page 1, for example after a record has changed. Messages in the alert panel stay, and so do
   * the ticks of rows that are found again by their `rowKey`.
   */
  reload(): void {
    const found = this.found();
    const asked = (found && !this.searching() ? found.asked : this.latest) ?? this.form.values();
    // The opened row's position on a later page means nothing on the first one.
    if ((found?.page.page ?? 1) > 1 || this.table.page() > 1)
      this.table.place.update((place) => place && { ...place, index: 0 });
    this.ask(asked, this.firstPage(asked));
  }

  /** Hides the rows and cancels a search that is under way. */
  hide(): void {
    this.opened.set(null);
    this.latest = null;
    this.search.clear();
  }

  /**
   * Reloads the list for a record that was just created, and shows it from its top. Neither a search text nor a quick filter may
   * hide the record.
   */
  showCreated(): void {
    document.documentElement.scrollTop = 0;
    this.table.restart(this.definition);
    this.reload();
  }

  /** Requests another page, or another number of rows a page. */
  turn({ hits, page }: Pick<Page, 'hits' | 'page'>): void {
    this.repeat({ hits, page });
  }

  /** Sorts by a column on the backend: descending on the first click, then the other way round. */
  sort(field: SortKey): void {
    const current = this.found()?.page;
    const order = sameKey(current?.sort, field) && current?.order === 'desc' ? 'asc' : 'desc';
    this.repeat({ sort: field, order, page: 1 });
  }

  /** Handles a click on a row. */
  open(row: R): void {
    const { open, detail, tickets } = this.definition;
    open?.(row);
    if (detail) this.opened.set(row);
    if (!tickets) return;
    const { asked, page } = this.found()!;
    this.tickets?.open(String(row[tickets.number]), asked, { table: this.table, page });
  }

  untick(): void {
    this.ticked.set([]);
  }

  /** Hides rows whose records were deleted at once, even if reloading the list fails. */
  remove(gone: (row: R) => boolean): void {
    this.removed.update((rows) => [...rows, ...(this.found()?.rows.filter(gone) ?? [])]);
    this.ticked.update((rows) => rows.filter((row) => !gone(row)));
  }

  /** Replaces rows by newer versions until the next answer. A ticked row stays ticked, if it still has a tick box. */
  update(newer: (row: R) => R): void {
    const rows = new Map(this.found()?.rows.map((row) => [row, newer(row)]));
    this.updated.set([...rows.values()]);
    const { ticks } = this.definition;
    const hasBox = (row: R) => (typeof ticks === 'function' ? ticks(row) : !!ticks);
    this.ticked.update((ticked) => ticked.map((row) => rows.get(row) ?? row).filter(hasBox));
  }

  /** Handles the download button. `shown` are the rows that the table's quick filter leaves. */
  download(shown?: readonly R[]): void {
    const { file, columns } = this.definition;
    const found = this.found();
    if (!file || !found) return;
    if (!('request' in file)) return void this.saveSheet(file, columns, found.rows, shown);
    const asked = file.of === 'form' ? this.panel.forFile(found.rows.length ? found.asked : null) : found.asked;
    if (!asked) return;
    const request = this.downloads.fetch(send(this.http, file.request(asked, found.page)));
    this.screen.send('download', request, () => undefined, { reads: true });
  }

  /** Continues where the user left the list for a ticket. */
  private resume(left: F): void {
    const { loadLists, number } = this.definition.tickets!;
    this.form.reset(left);
    loadLists?.(left);
    const view = this.tickets?.leftView();
    this.definition.rowKey ??= number;
    this.resumed = view && { asked: left, table: view.table };
    this.ask(left, view?.page ?? this.firstPage(left));
  }

  private beginAfterLists(): void {
    this.waiting.set(true);
    afterLists(this.definition.waitsFor ?? [], () => {
      // The user may have started a search in the meantime.
      if (this.waiting()) this.panel.begin();
      this.waiting.set(false);
    });
  }

  private repeat(change: Partial<Page>): void {
    const found = this.found();
    if (!found) return;
    this.screen.clear();
    this.untick();
    this.ask(found.asked, { ...found.page, ...change });
  }

  private firstPage(form: F): Page {
    const first = (this.definition.pages || {}).hits;
    const current = this.lastPage;
    const hits = typeof first === 'function' ? first(form) : (current?.hits ?? first ?? usualHits());
    return { ...(current ?? firstOrder(this.definition)), hits, page: 1 };
  }

  private ask(asked: F, page: Page): void {
    this.waiting.set(false);
    this.latest = asked;
    this.search.run({ asked, page });
  }

  private async load({ asked, page }: Question<F>, ask: Ask): Promise<Found<F, R, A>> {
    const { request, rows: rowsOf, total: totalOf, pageCount, pageNumber, messages } = this.definition;
    const read = request(asked, page);
    const answer = await ask(read, { messages });
    const { value } = answer;
    const rows = (value && (rowsOf ? rowsOf(value, page) : (value as unknown as R[]))) || [];
    const count = answer['@odata.count'];
    // A smaller count isn't that of the rows, but of the records around them.
    const total = (value ? totalOf?.(value, answer) : undefined) ?? ((count ?? -1) < rows.length ? undefined : count);
    const delivered = Number(value && pageNumber?.(value)) || page.page;
    // The requested page no longer exists, because rows were deleted in the meantime.
    const beyond = delivered > 1 && (!rows.length || (delivered - 1) * page.hits >= (total ?? Infinity));
    if (beyond && page.page > 1) return this.load({ asked, page: { ...page, page: 1 } }, ask);
    return {
      asked,
      page: { ...page, page: beyond ? 1 : delivered },
      rows,
      total: total ?? rows.length,
      limited: total === undefined && rows.length >= limitOf(read),
      pageCount: value ? pageCount?.(value) : undefined,
      answer,
    };
  }

  private answered(found: Found<F, R, A>): void {
    this.removed.set([]);
    this.updated.set(null);
    if (found.asked === this.shownSearch) this.table.rowsReplaced(this.definition, found.rows);
    else this.table.restart(this.definition);
    if (this.resumed?.asked === found.asked) this.table.takeOver(this.resumed.table);
    this.resumed = undefined;
    this.shownSearch = found.asked;
    this.lastPage = found.page;
    if (!found.rows.length) this.tellNone(found.answer);
    this.definition.answered?.(found);
  }

  private tellNone({ messages }: Answer<A>): void {
    const { none = 'APP.MESSAGES.ERROR_NO_DATA' } = this.definition;
    if (typeof none === 'string') {
      // This message replaces the backend's own messages about an empty answer.
      this.screen.msgs.set(null);
      this.screen.tell('info', none);
    } else if (!messages?.length)
      this.search.later(this.app.getMessage(none.message), ({ value }) =>
        this.screen.inform(value?.[0]?.MsgText ?? ''),
      );
  }
}
