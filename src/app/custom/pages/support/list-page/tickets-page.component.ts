import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { ServiceMessage } from '@core/backend/answer';
import { MenuService } from '@core/session/menu.service';
import { session } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { BackHeaderComponent } from '@lists/back-header.component';
import { List } from '@lists/list';
import { LIST_PARTS } from '@lists/list-parts';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PAGE_MODE, TICKET_DESK } from '../desk';
import { ShownTicketComponent } from '../form/shown-ticket/shown-ticket.component';
import { TicketSearch } from '../search/search-fields';
import { ListedTicket, TicketRow } from '../search/ticket-row';
import { SatisfactionSurveyComponent } from '../survey/satisfaction-survey.component';

/**
 * The list of a desk's tickets, for reading them or for working on them. An opened ticket replaces it. Reports open their tickets
 * here for reading.
 */
@Component({
  selector: 'tickets-page',
  imports: [
    LIST_PARTS,
    BackHeaderComponent,
    LoadingComponent,
    SatisfactionSurveyComponent,
    ShownTicketComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './tickets-page.component.html',
  styleUrl: './tickets-page.component.scss',
})
export class TicketsPageComponent {
  private readonly desk = inject(TICKET_DESK);
  private readonly router = inject(Router);
  private readonly menu = inject(MenuService);
  private readonly texts = inject(TextsService);
  private readonly survey = viewChild(SatisfactionSurveyComponent);
  private readonly header = viewChild(BackHeaderComponent);

  protected readonly mode = inject(PAGE_MODE);
  protected readonly list = new List<TicketSearch, TicketRow, ListedTicket[]>((list) => ({
    ...this.desk.list(this.mode)(list),
    open: ({ Guid, Object_ID, Category_Description }) => this.open(Guid, Object_ID, Category_Description),
    beforeSearch: (goOn) => {
      this.opening.set(false);
      goOn();
    },
  }));
  private readonly hasChanged = signal(false);
  protected readonly otherPages = computed(() => (this.hasChanged() ? [] : this.linkedPages()));
  protected readonly mayChange = computed(() => this.menu.hasPermissionMenuUtil(this.desk.pages.change.menu));

  /** The open ticket's key: its Guid, or its number when a report hands it over. */
  protected readonly guid = signal<string | null>(null);
  protected readonly number = signal('');
  /** True from a search that the page starts by itself until the user starts one. */
  private readonly opening = signal(true);
  protected readonly notice = computed((): ServiceMessage[] =>
    this.opening() && this.list.searching()
      ? [{ type: 'I', style: 'M', text: this.texts.translateLabel(this.desk.waitNotice) }]
      : [],
  );
  /** The contract that was searched for when the ticket was opened. The display page shows its partners with the ticket. */
  protected readonly contract = signal<string | null>(null);

  constructor() {
    this.takeTicket();
    this.loadFirst();
    if (this.mode === 'display') inject(DestroyRef).onDestroy(() => session.remove('previousPage'));
  }

  protected open(guid: string, number: string, category = ''): void {
    session.set('catDescription', category);
    this.contract.set(this.mode === 'display' ? this.desk.contractOf(this.list.found()?.asked) : null);
    this.guid.set(guid);
    this.number.set(number);
  }

  /** The form shows another ticket now, whose category the page doesn't know. */
  protected moved(number: string): void {
    session.set('catDescription', '');
    this.number.set(number);
    this.header()?.begin();
  }

  /** Goes back to the screen that handed the ticket over, or to the list. */
  protected back(): void {
    const previous = this.mode === 'display' ? session.take('previousPage') : null;
    if (previous?.startsWith('/app/')) this.router.navigateByUrl(previous);
    else this.guid.set(null);
  }

  protected edit(): void {
    // A ticket that failed to load has not stored its Guid; the backend also finds it by its number.
    const shown = session.get('currentId') === this.number();
    session.set('editGuid', shown ? session.get('currentGuid') : this.number());
    session.set('editId', this.number());
    this.router.navigateByUrl(this.desk.pages.change.address);
  }

  protected rate(): void {
    this.survey()?.show();
  }

  /** Starts the usual search after a change to a ticket, and shows the messages about the change. The filter keeps what was typed. */
  protected changed(messages: ServiceMessage[]): void {
    this.guid.set(null);
    this.hasChanged.set(true);
    this.list.screen.clear();
    this.list.screen.retryFailed();
    this.loadFirst();
    this.list.screen.msgs.set(messages);
  }

  private loadFirst(): void {
    this.opening.set(true);
    this.list.searchFor(this.desk.firstSearch());
  }

  /** Opens the ticket that another screen has handed over, if there is one. */
  private takeTicket(): void {
    const [guid, number] =
      this.mode === 'display'
        ? [session.text('ticketNumber'), session.text('ticketNumber')]
        : [session.text('editGuid'), session.text('editId')];
    session.remove(...(this.mode === 'display' ? (['ticketNumber'] as const) : (['editGuid', 'editId'] as const)));
    if (guid) this.open(guid, number ?? '');
  }

  private linkedPages() {
    const { create, display, change } = this.desk.pages;
    const other =
      this.mode === 'display'
        ? { menuUU: change.menu, icon: 'fas fa-pencil-alt' }
        : { menuUU: display.menu, icon: 'fas fa-search' };
    return this.menu.otherPages({ menuUU: create.menu, icon: 'fas fa-plus' }, other);
  }
}
