/*
 * Collects the entries and files for a new ticket, checks them and sends them as one ticket.
 * TicketFields holds the entries and knows the demands of the chosen type and category; the upload
 * component holds the files. The constructor fills in a reference that another ticket's form has
 * left. On saving, the required fields are checked first, then the lists, then the files, and only
 * then is the ticket built and sent. A stored ticket leads to `saved`, which empties the form.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { map } from 'rxjs';
import { AppEnvService } from '@core/environment/app-env.service';
import { CreateOnce } from '@core/screen/create-once';
import { injectScreen } from '@core/screen/screen';
import { holdUnsent } from '@core/screen/unsent';
import { MenuService } from '@core/session/menu.service';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { focusField, safeLink } from '@core/values/page';
import { joined } from '@core/values/lists';
import { ActionsComponent } from '@shared/actions/actions.component';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FoundQuestionComponent } from '@shared/confirmation/found-question.component';
import { FieldComponent } from '@shared/field/field.component';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { AttachmentFile } from '@shared/file-upload/zone-file';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { ProgressBarComponent } from '@shared/progress-bar/progress-bar.component';
import { NewTicket, TICKET_DESK } from '../../desk';
import { SupportService, TicketMarks } from '../../support.service';
import { deepest } from '../category-path';
import { DetailFieldsComponent } from '../detail-fields/detail-fields.component';
import { Entry, missingFields, nothingEntered } from '../entry';
import { GeneralFieldsComponent } from '../general-fields/general-fields.component';
import { takeReference } from '../reference';
import { TicketFields } from '../ticket-fields';
import { ticketText } from '../ticket-text';
import { toTicketFiles } from '../files';

/** The screen for a new ticket. A successful save empties it for the next one; if a save fails, everything stays. */
@Component({
  selector: 'csform',
  imports: [
    ActionsComponent,
    AlertPanelComponent,
    DetailFieldsComponent,
    FieldComponent,
    FileUploadComponent,
    FoundQuestionComponent,
    GeneralFieldsComponent,
    HoldEntriesDirective,
    PageTitleComponent,
    ProgressBarComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './new-ticket.component.html',
  styleUrl: '../form.scss',
  styles: 'tes-alert, form { max-width: var(--zv-form-width); }',
})
export class NewTicketComponent {
  private readonly service = inject(SupportService);
  private readonly texts = inject(TextsService);
  private readonly desk = inject(TICKET_DESK);
  private readonly menu = inject(MenuService);
  /**
   * Can only be read once the view exists. The constructor therefore uses it just inside the
   * callback for unsent entries, which runs later.
   */
  private readonly upload = viewChild.required(FileUploadComponent);

  protected readonly otherPages = computed(() =>
    this.menu.otherPages(
      { menuUU: this.desk.pages.display.menu, icon: 'fas fa-search' },
      { menuUU: this.desk.pages.change.menu, icon: 'fas fa-pencil-alt' },
    ),
  );
  protected readonly screen = injectScreen();
  protected readonly fields = new TicketFields(this.screen, true);
  /**
   * Taking the reference also removes it from the session storage, so it serves one new ticket and
   * doesn't come back with the next form.
   */
  protected readonly reference = signal(takeReference());
  /** The text that the form has filled in by itself. It doesn't count as unsent. */
  private given = '';
  /** The entries after a save, before the user enters something for the next ticket. */
  private emptied?: Entry;
  /** The required fields that the form had at the last save. Only these are marked while they are empty, not those that came later. */
  private readonly tried = signal<readonly string[]>([]);
  /**
   * Computed from the entry and the demands, so it follows both while the user types.
   */
  private readonly empty = computed(() => this.missingOf(this.fields.entry()));
  /**
   * Before the first save `tried` is empty, so a fresh form marks nothing.
   */
  protected readonly missing = computed(() => this.empty().filter((id) => this.tried().includes(id)));
  protected readonly help = safeLink(inject(AppEnvService).setting(this.desk.helpSetting));

  protected readonly sending = computed(() => this.screen.sending('save'));
  protected readonly busy = computed(() => this.sending() || this.fields.loading());

  protected readonly tickets = new CreateOnce<NewTicket, TicketMarks>(this.screen, {
    create: (ticket) => this.service.createSupport(ticket),
    find: (ticket) => this.service.findSent(ticket),
    nameOf: ({ Object_ID, Description }) => [Object_ID, Description],
  });

  constructor() {
    // Typed text and picked files count as unsent, choices in selects don't. Blanks alone don't
    // count either, and nothing counts while a save is running.
    holdUnsent(() => {
      if (this.sending()) return false;
      const { subject, text, transaction, variant, keyUser, steps } = this.fields.entry();
      const typed = [subject, transaction, variant, keyUser, steps].some((entry) => entry?.trim());
      return typed || (!!text.trim() && text !== this.given) || this.upload().hasFiles();
    });
    const reference = this.reference();
    // Without a reference both values are undefined and no type or category is preset.
    this.fields.load({ type: reference?.processType, category: reference?.category });
    if (!reference) return;
    const { id, description } = reference;
    // Kept as well as entered, because the check above compares the text with it. Number 7 and the
    // description Printer give the translated label, a colon and "7 - Printer".
    this.given = `${this.texts.translateLabel('SUPPORT.REFERENCE')}: ${joined(' - ', id, description)}`;
    this.fields.change({ text: this.given });
  }

  /**
   * Stops at the first check that fails and sends nothing in that case. `emptied` is undefined
   * until a ticket has been stored, so the first comparison can't hold back the first save.
   */
  protected save(): void {
    // The second click of a double click comes when the form is empty again.
    if (this.fields.entry() === this.emptied && !this.upload().hasFiles()) return;
    // An empty entry misses everything that is required, so this yields the ids of all fields
    // demanded right now. It must come before `missing` is read, which filters by it.
    this.tried.set(this.missingOf(nothingEntered));
    this.screen.retryFailed();
    const missing = this.missing();
    if (missing.length) return focusField(missing.at(-1)!);
    // Until the lists for the chosen type are loaded, category and priority are locked, so the
    // click has no effect yet.
    if (!this.fields.typeReady()) return;
    if (!this.upload().isValid()) return focusField('attachments');
    // The ticket is put together only when the files have been read, from the entry as it is at
    // that moment.
    const ticket = this.upload()
      .whenRead()
      .pipe(map((files) => this.ticket(files)));
    // Only the outcome 'stored' empties the form.
    this.tickets.save(ticket, (outcome) => outcome === 'stored' && this.saved());
  }

  /**
   * Takes the entry as a parameter so that the real one and the empty one are measured by the same
   * demands.
   */
  private missingOf(entry: Entry): string[] {
    return missingFields(entry, this.fields.demands(), this.desk.withClients);
  }

  /**
   * Drops the reference too; otherwise the next ticket would still be sent with the guid of the
   * old one.
   */
  protected clear(): void {
    this.reference.set(null);
    this.tickets.forget();
    this.tried.set([]);
    this.fields.clear();
    this.upload().clear();
  }

  /**
   * The order matters: `save` compares by identity, so the entry has to be remembered after
   * `clear` has replaced it.
   */
  private saved(): void {
    this.clear();
    this.emptied = this.fields.entry();
    document.getElementById('content')?.scrollIntoView();
  }

  /**
   * Type and priority can be asserted because missingFields demands both in every case, and `save`
   * stops while one is missing. Without any category the id is an empty text.
   */
  private ticket(files: readonly AttachmentFile[]): NewTicket {
    const entry = this.fields.entry();
    const { details } = this.fields.demands();
    return {
      category: deepest(entry.path)?.id ?? '',
      subject: entry.subject,
      priority: entry.priority!.priority,
      client: entry.client,
      notifier: entry.notifier,
      type: entry.type!.id,
      text: ticketText(entry, details, (key, ...values) => this.texts.translateLabel(key, ...values)),
      reference: this.reference()?.guid,
      files: toTicketFiles(files),
    };
  }
}
