import { computed, inject, Signal, signal } from '@angular/core';
import { Answer } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { Downloads } from '@core/backend/downloads.service';
import { HttpClientService } from '@core/backend/http-client.service';
import { isHandheld } from '@core/platform/device';
import { injectScreen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { FileExportService } from '@shared/file-export/file-export.service';
import { sameKey, SortKey } from '@shared/table/table-column';
import { injectFormats, sheetColumn, writeTexts } from './columns';
import { Define, ListDefinition, Messages, Page } from './definition';
import { faults, withOnlyEntries } from './form-rules';
import { send } from '@core/backend/read';
import { ticketNavigation } from './ticket-navigation';

/** Rows, and the search that brought them: paging, sorting and the way back from a ticket repeat it. */
export interface Found<F, R> {
  asked: F;
  page: Page;
  rows: R[];
  total: number;
}

/** Rows that a page shows unless the user chooses otherwise. */
const usualHits = () => (isHandheld() ? 100 : 1000);

/** The state of a list screen. Panel and result draw it; a screen can use either without the other. */
export class List<F extends object, R extends object> {
  readonly screen = injectScreen();
  readonly definition: ListDefinition<F, R>;
  /** The values in the filter panel. */
  readonly form: Signal<F>;
  readonly messages = signal<Messages<F>>({});
  /** The last sound answer. A search that is refused or fails replaces nothing. */
  readonly found = signal<Found<F, R> | null>(null);
  /** What stands in place of the table: a row to read, or a screen's own form. A search closes it, a reload doesn't. */
  readonly opened = signal<object | null>(null);
  /** A click on a row does something. */
  readonly opens: boolean;
  /** The rows whose boxes are ticked. */
  readonly ticked = signal<readonly R[]>([]);
  readonly searching = computed(() => this.screen.sending('search'));
  /** The rows shown are being replaced. */
  readonly changing = computed(() => this.searching() || this.screen.sending('delete'));
  /** Search can be pressed. */
  readonly ready = computed(() => {
    const { overtakes, ready } = this.definition;
    return (!!overtakes || !this.searching()) && (ready?.(this.form()) ?? true);
  });

  private readonly app = inject(AppService);
  private readonly http = inject(HttpClientService);
  private readonly downloads = inject(Downloads);
  private readonly texts = inject(TextsService);
  private readonly format = injectFormats();
  private readonly fileExport = inject(FileExportService);
  private readonly entered = signal({} as F);
  private readonly way: ReturnType<typeof ticketNavigation<F>> | undefined;

  constructor(define: Define<F, R>) {
    this.definition = define(this);
    const { detail, fields, open, runs, start, tickets } = this.definition;
    this.opens = !!(open || detail || tickets);
    this.way = tickets && ticketNavigation(tickets.kept, tickets.key);
    this.form = computed(() => withOnlyEntries(this.entered(), fields));
    const left = this.way?.back();
    this.entered.set(left && tickets?.fillsForm ? left : start);
    if (left) tickets?.filled?.(left);
    if (left) this.searchFor(left);
    else if (runs === 'on open') this.search();
  }

  change(values: Partial<F>): void {
    this.entered.update((form) => ({ ...form, ...values }));
  }

  clear(): void {
    const { cleared, start } = this.definition;
    this.messages.set({});
    this.entered.set(cleared?.(this.form()) ?? start);
  }

  search(): void {
    const asked = this.askedNow();
    if (!asked) return;
    this.screen.clear();
    this.searchFor(asked);
  }

  /** What the form asks for, or null when something is wrong with it, which its fields then tell. */
  private askedNow(): F | null {
    const { fields, check, asked } = this.definition;
    const form = this.form();
    const messages = { ...check?.(form), ...faults(form, fields) };
    this.messages.set(messages);
    // A copy: each search is one of its own, also with the values of the last one.
    return Object.keys(messages).length ? null : { ...(asked?.(form) ?? form) };
  }

  /** A search by values of the screen's own, whatever the panel holds. */
  searchFor(asked: F): void {
    this.opened.set(null);
    this.ask(asked, this.firstPage(asked));
  }

  /** The search of the rows shown, again from page 1; what the alert panel shows stays. */
  reload(): void {
    const asked = this.found()?.asked ?? this.form();
    this.ask(asked, this.firstPage(asked));
  }

  /** Another page, or another number of rows a page, from the backend. */
  turn({ hits, page }: Pick<Page, 'hits' | 'page'>): void {
    this.repeat({ hits, page });
  }

  /** Sorts on the backend: a new column descending first, then by turns. */
  sort(field: SortKey): void {
    const current = this.found()?.page;
    const order = sameKey(current?.sort, field) && current?.order === 'desc' ? 'asc' : 'desc';
    this.repeat({ sort: field, order, page: 1 });
  }

  /** A row was clicked. */
  open(row: R): void {
    const { open, detail, tickets } = this.definition;
    open?.(row);
    if (detail) this.opened.set(row);
    if (tickets) this.way?.open(String(row[tickets.number]), this.found()!.asked);
  }

  /** The box of a row was clicked. */
  tick(): void {
    this.ticked.set(this.found()!.rows.filter((each: R & { checked?: boolean }) => each.checked));
  }

  /** The file behind the download button. The table tells which rows its quick filter leaves. */
  download(shown?: readonly R[]): void {
    const { file, columns } = this.definition;
    const found = this.found();
    if (!file || !found) return;
    if ('name' in file) {
      const sheet = (file.columns ?? columns).map(sheetColumn((key) => this.texts.translateLabel(key), this.format));
      const rows = file.rows === 'shown' && shown ? shown : found.rows;
      this.fileExport.exportToExcel(file.name, rows, sheet);
      return;
    }
    const asked = file.of === 'form' ? this.askedNow() : found.asked;
    if (!asked || (file.of === 'form' && !this.ready())) return;
    const request = this.downloads.fetch(send(this.http, file.request(asked, found.page)));
    this.screen.send('download', request, () => undefined);
  }

  private repeat(change: Partial<Page>): void {
    const found = this.found();
    if (!found) return;
    this.screen.clear();
    this.ask(found.asked, { ...found.page, ...change });
  }

  private firstPage(form: F): Page {
    const { sort, pages } = this.definition;
    const current = this.found()?.page;
    const hits = typeof pages?.hits === 'function' ? pages.hits(form) : (current?.hits ?? pages?.hits ?? usualHits());
    return { hits, page: 1, sort: current?.sort ?? sort.field, order: current?.order ?? sort.order };
  }

  private ask(asked: F, page: Page): void {
    const answered = (answer: Answer) => this.show(answer, asked, page);
    this.screen.run('search', send(this.http, this.definition.request(asked, page)), answered);
  }

  private show(answer: Answer, asked: F, page: Page): void {
    const { columns, rows: read, toRow, total, none = 'APP.MESSAGES.ERROR_NO_DATA' } = this.definition;
    const received = (read ? read(answer) : answer.value) ?? [];
    const rows = writeTexts<R>(toRow ? received.map((row: any) => toRow(row)) : received, columns, this.format);
    this.ticked.set([]);
    this.found.set({ asked, page, rows, total: total?.(answer) ?? answer['@odata.count'] ?? rows.length });
    if (rows.length) return;
    // The message stands above the panel, which may fill a phone's window.
    document.getElementById('pagetitle')?.scrollIntoView({ block: 'nearest' });
    const tell = (msg: string) => this.screen.alerts.set([{ type: 'info', msg }]);
    if (typeof none === 'string') return tell(this.texts.translateLabel(none));
    if (answer.messages?.length) return;
    // Part of the search: a newer one drops it.
    const message = this.app.getMessage(none.message);
    this.screen.run('search', message, ({ value }) => tell(value[0]?.MsgText ?? ''));
  }
}
