import { computed, inject, signal } from '@angular/core';
import { Screen } from '@core/screen/screen';
import { currentUserId, local, session } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { injectPictures } from '@shared/person/pictures';
import { TICKET_DESK, TicketDesk } from '../desk';
import { SupportService } from '../support.service';
import { otherProcessors, STATUS, Ticket } from '../ticket';
import { pictureIds, toTimeline } from './people';
import { TicketFields } from './ticket-fields';

/** A ticket may be edited by its author, whose id may come as a text, and by the roles that work on everybody's tickets. */
const mayEdit = (ticket: Ticket, user: number, role: number, { editors }: TicketDesk): boolean =>
  editors.includes(role) || Number(ticket.Created_By?.AD_User_ID ?? 0) === user;

/** The state of the ticket that a form shows: its data, its history, and what the user may do with it. */
export class OpenedTicket {
  private readonly service = inject(SupportService);
  private readonly texts = inject(TextsService);
  private readonly desk = inject(TICKET_DESK);

  readonly pictures = injectPictures();
  readonly fields: TicketFields;
  readonly ticket = signal<Ticket | null>(null);

  readonly loading = computed(() => this.screen.sending('ticket') || (!!this.ticket() && this.fields.loading()));
  readonly refreshing = computed(() => this.screen.sending('ticket again'));
  readonly mayEdit = computed(() => {
    const ticket = this.ticket();
    return !!ticket && mayEdit(ticket, Number(currentUserId()), Number(local.get('roleID')), this.desk);
  });
  readonly history = computed(() => (this.ticket() ? toTimeline(this.ticket()!, this.pictures) : []));
  /** True if the ticket has an estimate that waits for its author's decision. */
  readonly undecided = computed(() => {
    const { Ev_Is_Pc, Ev_Pc_Stat_Desc, User_Status } = this.ticket() ?? {};
    return Ev_Is_Pc === 'X' && Ev_Pc_Stat_Desc === 'D' && User_Status === STATUS.authorAction;
  });
  readonly offersActions = computed(() => {
    const { Visible_Update, Visible_Close, Visible_Approve, Visible_Disapprove, Visible_Ref } = this.ticket() ?? {};
    return [Visible_Update, Visible_Close, Visible_Approve, Visible_Disapprove, Visible_Ref].some(Boolean);
  });

  constructor(private readonly screen: Screen) {
    this.fields = new TicketFields(screen, false);
  }

  load(key: string): void {
    this.ticket.set(null);
    this.fields.reset();
    this.screen.drop('ticket again');
    this.read('ticket', key, (ticket) => this.show(ticket));
  }

  /** Reads the ticket again, without touching what the user is writing. */
  refresh(then?: (ticket: Ticket) => void): void {
    this.read('ticket again', this.ticket()!.Guid, (ticket) => {
      this.ticket.set(ticket);
      then?.(ticket);
    });
  }

  private read(name: string, key: string, use: (ticket: Ticket) => void): void {
    this.screen.run(name, this.service.getDetails(key), ({ value }) => {
      if (value) use(this.withRights(value));
      else this.screen.verifyErrors({ errors: [{ message: this.texts.translateLabel('SYSTEM.NO_DATA') }] });
    });
  }

  private show(ticket: Ticket): void {
    const { Process_Type, Process_Type_Description, Category_ID, Priority, Cliente, Notificador } = ticket;
    this.ticket.set(ticket);
    this.pictures.load(pictureIds(ticket));
    this.fields.load({
      type: Process_Type,
      typeText: Process_Type_Description,
      category: Category_ID,
      priority: Priority,
    });
    this.fields.change({ subject: ticket.Description });
    if (this.desk.withClients && Cliente) this.fields.chooseClient(Cliente);
    // The list of notifiers has ids with ten digits, the ticket leaves out leading zeros.
    if (this.desk.withClients && Notificador) this.fields.change({ notifier: Notificador.padStart(10, '0') });
    remember(ticket);
  }

  private withRights(ticket: Ticket): Ticket {
    const always = this.desk.editorsAlwaysPost && this.desk.editors.includes(Number(local.get('roleID')));
    return always ? { ...ticket, Visible_Update: true, Enable_Update: true } : ticket;
  }
}

/** Stores data about the ticket that was shown last, for the edit button and the survey. */
function remember(ticket: Ticket): void {
  const { Object_ID, Guid, Process_Type, Processor_Detail } = ticket;
  const others = otherProcessors(ticket);
  session.set('currentId', Object_ID);
  session.set('currentGuid', Guid);
  session.set('processType', Process_Type);
  session.set('processorId', Processor_Detail?.AD_User_ID ?? null);
  session.set('businessUnitID', Processor_Detail?.BusinessUnit_ID ?? null);
  (['processor2', 'processor3', 'processor4', 'processor5'] as const).forEach((key, i) => session.set(key, others[i]));
}
