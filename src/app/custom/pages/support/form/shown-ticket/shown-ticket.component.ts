/*
 * Shows an existing ticket and connects the user's actions to the objects that carry them out.
 * OpenedTicket loads the ticket and holds its state, TicketWork handles posts, decisions and
 * closing, and both share one screen for their requests. A new `guid` from the parent loads
 * another ticket, as does following a link. Results go back to the parent through the outputs.
 * Whatever leaves the current ticket first passes the question about unsent entries.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { Router } from '@angular/router';
import { routePath } from '@core/addresses';
import { Answer, ServiceMessage } from '@core/backend/answer';
import { Downloads } from '@core/backend/downloads.service';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { injectScreen } from '@core/screen/screen';
import { holdUnsent, UnsentForms } from '@core/screen/unsent';
import { MenuService } from '@core/session/menu.service';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ContractPartners, getContractPartners } from '@lookups/contract-partners';
import { ActionsComponent } from '@shared/actions/actions.component';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { FieldComponent } from '@shared/field/field.component';
import { FileTableComponent } from '@shared/file-table/file-table.component';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { ProgressBarComponent } from '@shared/progress-bar/progress-bar.component';
import { TimelineComponent } from '@shared/timeline/timeline.component';
import { TICKET_DESK } from '../../desk';
import { genericDesk } from '../../generic-desk';
import { SupportService } from '../../support.service';
import { LinkedTicket, STATUS, TicketAttachment } from '../../ticket';
import { deepest } from '../category-path';
import { GeneralFieldsComponent } from '../general-fields/general-fields.component';
import { LinkedTicketsComponent } from '../linked-tickets/linked-tickets.component';
import { OpenedTicket } from '../opened-ticket';
import { leaveReference } from '../reference';
import { StandardTextsComponent } from '../standard-texts/standard-texts.component';
import { TicketFactsComponent } from '../ticket-facts/ticket-facts.component';
import { TicketWork } from '../ticket-work';

/** A ticket with its history. In "change" mode users who may edit it can also post, decide on an estimate and close it. */
@Component({
  selector: 'csform',
  imports: [
    ActionsComponent,
    AlertPanelComponent,
    ConfirmationComponent,
    FieldComponent,
    FileTableComponent,
    FileUploadComponent,
    GeneralFieldsComponent,
    HoldEntriesDirective,
    LinkedTicketsComponent,
    LoadingComponent,
    ProgressBarComponent,
    StandardTextsComponent,
    TicketFactsComponent,
    TimelineComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './shown-ticket.component.html',
  styleUrls: ['../form.scss', './shown-ticket.component.scss'],
})
export class ShownTicketComponent {
  private readonly http = inject(HttpClientService);
  private readonly service = inject(SupportService);
  private readonly texts = inject(TextsService);
  private readonly downloads = inject(Downloads);
  private readonly router = inject(Router);
  private readonly menu = inject(MenuService);
  private readonly unsent = inject(UnsentForms);
  /**
   * Optional, so it is undefined while the template shows no upload. TicketWork receives the
   * signal itself and can look up the component when it needs it.
   */
  private readonly upload = viewChild(FileUploadComponent);
  private readonly sure = viewChild.required<ConfirmationComponent>('question');
  protected readonly desk = inject(TICKET_DESK);

  readonly transaction = input.required<'display' | 'change'>();
  /** The ticket's Guid, or its number. */
  readonly guid = input.required<string>();
  /** The contract whose partners are shown with the ticket. */
  readonly contractReference = input<string | null>();

  /** Emits the number of the ticket that is shown after the user has followed a link. */
  readonly modifyId = output<string>();
  /** Emits the backend's messages after a change to the ticket. */
  readonly showAndRefreshTable = output<ServiceMessage[]>();
  /** Emits after the ticket was closed, so that its author can rate it. */
  readonly confirmed = output<void>();

  protected readonly screen = injectScreen();
  protected readonly opened = new OpenedTicket(this.screen);
  /**
   * Runs after a change to the ticket. If the ticket was closed, the parent hears of that before
   * it gets the messages.
   */
  protected readonly work = new TicketWork(this.screen, this.opened, this.upload, (messages, closed) => {
    if (closed) this.confirmed.emit();
    this.showAndRefreshTable.emit(messages);
  });
  /**
   * Public, unlike the state below, so that the parent can see whether something is being sent.
   */
  readonly sending = this.work.sending;
  protected readonly ticket = this.opened.ticket;
  protected readonly status = STATUS;
  protected readonly partners = signal<ContractPartners | null>(null);
  /**
   * Keeps the choice between `ask` and `decide`, while the confirmation is open.
   */
  protected readonly decision = signal<2 | 3>(2);

  /**
   * Needs both the change page and the right to edit; on the display page even the author gets
   * false.
   */
  protected readonly mayEdit = computed(() => this.transaction() === 'change' && this.opened.mayEdit());
  /**
   * Also asks for the ticket's own flag, which OpenedTicket sets to true for editors on desks
   * where they can always post.
   */
  protected readonly mayPost = computed(() => this.mayEdit() && !!this.ticket()?.Visible_Update);
  /** The notice on the change page for a ticket that the user may not change. */
  protected readonly notice = computed((): ServiceMessage[] => {
    // While a ticket is loading there is none to judge, so the notice doesn't flash up in between.
    const refused = this.transaction() === 'change' && this.ticket() && !this.opened.mayEdit();
    return refused ? [{ type: 'I', style: 'M', text: this.texts.translateLabel('SUPPORT.CANNOT_EDIT') }] : [];
  });
  /**
   * Adds name, author and time under the names for the table and keeps the original properties, so
   * a row can still be passed to `download`. Without attachments the list is empty.
   */
  protected readonly files = computed(() =>
    (this.ticket()?.Attachments ?? []).map((file) => ({
      ...file,
      name: file.File_Name,
      by: file.Created_By?.Name ?? '',
      at: file.Created_At,
    })),
  );
  /** Whether the user may create a ticket that refers to this one. */
  protected readonly mayRefer = computed(() => {
    // The new ticket is created on the generic desk, whatever desk this one belongs to, so the
    // permission is checked there. One match is enough: the menu id, the route path or a menu item
    // with that address.
    const { menu, address } = genericDesk.pages.create;
    const entry = [menu, routePath(address)].some((id) => this.menu.hasPermissionMenuUtil(id));
    return entry || !!this.menu.getMenuItemByUrl(address);
  });

  constructor() {
    // During a save the text is already on its way and doesn't count as unsent.
    holdUnsent(() => !this.screen.sending('save') && this.work.unsent());
    // Only `guid` may trigger a reload. Without `untracked`, signals read during loading would
    // become dependencies too, and their changes could load the ticket again.
    effect(() => {
      const guid = this.guid();
      untracked(() => this.opened.load(guid));
    });
    // Independent of the ticket: the partners are read when the contract changes, and not at all
    // without one.
    effect(() => {
      const contract = this.contractReference();
      if (contract) untracked(() => this.loadPartners(contract));
    });
  }

  /** Opens a linked ticket. Unsent text and files belong to the current one, so the user is asked first. */
  protected follow({ Guid, Object_ID }: LinkedTicket): void {
    // Everything happens in the callback, so a user who stays keeps text and ticket. Clearing
    // comes before loading, so that nothing written for this ticket ends up in the next. The
    // parent gets the number, while the ticket is loaded by its Guid.
    this.unsent.leave(() => {
      this.work.clear();
      this.modifyId.emit(Object_ID);
      this.opened.load(Guid);
    });
  }

  /**
   * The callback does nothing with the result, because no state of this form depends on the file.
   */
  protected download(file: TicketAttachment): void {
    this.screen.clear();
    this.screen.run('file', this.downloads.fetch(this.service.getFile(file), true), () => undefined, { quiet: true });
  }

  /**
   * Only stores the choice and opens the confirmation; nothing is sent until `decide` runs. The
   * choice is set first, so the question opens with the current one.
   */
  protected ask(decision: 2 | 3): void {
    this.decision.set(decision);
    this.sure().show();
  }

  /**
   * Sends the choice that `ask` stored last.
   */
  protected decide(): void {
    this.sure().hide();
    this.work.decide(this.decision());
  }

  /**
   * Needs a loaded ticket. Type and category come from the form's fields and not from the ticket,
   * so a category that the user has just changed goes along.
   */
  protected refer(): void {
    const { Guid: guid, Object_ID: id, Description: description } = this.ticket()!;
    const { type, path } = this.opened.fields.entry();
    this.unsent.leave(() => {
      this.work.clear();
      // Has to precede the navigation, since the form of the new ticket takes the reference as
      // soon as it is created.
      leaveReference({ guid, id, description, processType: type?.id, category: deepest(path)?.id });
      this.router.navigateByUrl(genericDesk.pages.create.address);
    });
  }

  /**
   * Uses the first set of partners in the answer. An empty or absent list sets null, which also
   * removes the partners of an earlier contract. The pictures go into the same store that the
   * history uses; a partner who is absent contributes undefined as the id.
   */
  private loadPartners(contract: string): void {
    const use = ({ value }: Answer<ContractPartners[] | null>) => {
      const partners = value?.[0] ?? null;
      this.partners.set(partners);
      const { Process_Quality_Manager, Business_Unit, Delivery_Manager } = partners ?? {};
      this.opened.pictures.load(
        [Process_Quality_Manager, Business_Unit, Delivery_Manager].map((each) => each?.Image_ID),
      );
    };
    this.screen.run('partners', send(this.http, getContractPartners(contract)), use, { quiet: true });
  }
}
