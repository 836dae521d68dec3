import { computed, inject, signal } from '@angular/core';
import { defer, of, switchMap } from 'rxjs';
import { Answer, Failure, ServiceError, ServiceMessage } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { injectSaveChanges } from '@core/screen/save-changes';
import { Screen } from '@core/screen/screen';
import { session } from '@core/storage/storage';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { hasArrived, Posts } from '@core/values/has-arrived';
import { focusField } from '@core/values/page';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { Post, TICKET_DESK } from '../desk';
import { SupportService } from '../support.service';
import { STATUS, Ticket } from '../ticket';
import { emptyLevels } from './entry';
import { toTicketFiles } from './files';
import { OpenedTicket } from './opened-ticket';

/** A post, or the new status of the ticket. */
interface Change {
  status?: string;
}

/** A change whose answer got lost, with what was sent, and the ticket before it. */
interface Doubt extends Change {
  before: Ticket;
  post: Post;
}

const postsOf = ({ Texts, Attachments, User_Status }: Ticket): Posts => ({
  texts: (Texts ?? []).map(({ Text }) => Text),
  files: Attachments?.length ?? 0,
  status: User_Status,
});

/**
 * Changes an opened ticket: posts to it, changes its status or decides on its estimate. Text and files stay in the form until
 * the backend has confirmed that it has them.
 */
export class TicketWork {
  private readonly service = inject(SupportService);
  private readonly texts = inject(TextsService);
  private readonly desk = inject(TICKET_DESK);
  private readonly saveChanges = injectSaveChanges();
  private doubt: Doubt | null = null;
  /** The text of the field after a standard text was last put into it, and what the user had typed above that. */
  private standard = { above: '', all: '' };

  /** Ids of the required fields that are empty. */
  private readonly empty = computed(() => {
    const { fields } = this.opened;
    const entry = fields.entry();
    const post = entry.text.trim() ? [] : ['post'];
    // If the lists couldn't be loaded, the ticket keeps its category and priority.
    if (!this.desk.recategorises || !fields.typeReady()) return post;
    const levels = 'category' in fields.rechosen() ? emptyLevels(entry, fields.demands()) : [];
    return [...(entry.priority ? [] : ['default-select-priority']), ...levels, ...post];
  });
  private readonly tried = signal<readonly string[]>([]);
  /** Ids of the fields that were empty when a post was last refused, and still are. */
  readonly missing = computed(() => this.empty().filter((id) => this.tried().includes(id)));
  /** True while a change is being sent, or while the ticket is read again to find out what became of one. */
  readonly sending = computed(
    () => this.screen.sending('save') || this.screen.sending('decide') || this.opened.refreshing(),
  );
  /** Whether another category or priority was chosen that hasn't been sent. */
  private readonly rechosen = computed(
    () => this.desk.recategorises && Object.keys(this.opened.fields.rechosen()).length > 0,
  );
  /** True if there are text, files or choices that haven't been sent. */
  readonly unsent = computed(
    () => !!this.opened.fields.entry().text.trim() || !!this.upload()?.hasFiles() || this.rechosen(),
  );

  constructor(
    private readonly screen: Screen,
    private readonly opened: OpenedTicket,
    private readonly upload: () => FileUploadComponent | undefined,
    /** Called after a change with the backend's messages. `closed` is true if it has closed the ticket. */
    private readonly done: (messages: ServiceMessage[], closed: boolean) => void,
  ) {}

  post(): void {
    this.tried.set(this.empty());
    const last = this.missing().at(-1);
    if (last) focusField(last);
    else this.save({});
  }

  /** Sends a new status, which can't carry another category or priority. So these have to be saved before. */
  changeStatus(status: string): void {
    if (this.rechosen()) {
      this.screen.clear();
      return this.screen.tell('warning', 'SUPPORT.SAVE_CHOICES');
    }
    if (status === STATUS.confirmed) session.setJson('ticketEvaluate', evaluationOf(this.opened.ticket()!));
    this.tried.set([]);
    this.save({ status });
  }

  /** Sends the author's decision on the estimate. The list page shows the outcome, even if the backend refuses it. */
  decide(decision: 2 | 3): void {
    const { Object_ID } = this.opened.ticket()!;
    const tell = (type: 'S' | 'W', key: TextKey, errors: ServiceError[] = []) => {
      const told = { type, text: this.texts.translateLabel(key) };
      const reasons = errors.map(({ message }): ServiceMessage => ({ type: 'E', text: message }));
      // The form stays open while it holds text or files, which closing it would lose.
      if (!this.unsent()) return this.done([told, ...reasons], false);
      this.screen.msgs.set([told]);
      this.opened.refresh();
    };
    const failed = (reason: Answer | Failure) => {
      const { errors } = reason as Answer;
      if (errors?.length) tell('W', decision === 2 ? 'SUPPORT.APPROVAL_ERROR' : 'SUPPORT.DISAPPROVAL_ERROR', errors);
      else this.opened.refresh();
    };
    const decided = () => tell('S', decision === 2 ? 'SUPPORT.APPROVAL_SUCCESS' : 'SUPPORT.DISAPPROVAL_SUCCESS');
    this.screen.send('decide', this.service.approvePC(Object_ID, decision), decided, { failed });
  }

  /** Puts a standard text below what the user has typed, in place of the last one if nothing was changed since. */
  insert(text: string): void {
    const typed = this.opened.fields.entry().text;
    const above = typed === this.standard.all ? this.standard.above : typed;
    this.standard = { above, all: above.trim() ? `${above}\n\n${text}` : text };
    this.opened.fields.change({ text: this.standard.all });
  }

  /** Empties the form, and removes what was told about it. */
  clear(): void {
    this.screen.clear();
    this.doubt = null;
    this.tried.set([]);
    this.opened.fields.change({ text: '' });
    if (this.desk.recategorises) this.opened.fields.restore();
    this.upload()?.clear();
  }

  private save(change: Change): void {
    if (this.upload()?.isValid() === false) focusField('attachments');
    else if (this.doubt) this.look(this.doubt, change);
    else this.send(change);
  }

  /** `fresh` means that the ticket has just been read. */
  private send({ status }: Change, fresh = false): void {
    let before = this.opened.ticket()!;
    let post!: Post;
    const write = (newest: Ticket) => {
      before = newest;
      post = this.content(newest);
      return status
        ? this.service.changeStatus(newest.Guid, post, status)
        : this.service.updateSupport(newest.Guid, post);
    };
    // A post carries the ticket's category and priority, which a colleague may have changed meanwhile.
    const reread = this.desk.recategorises && !status && !fresh;
    const change = defer(() =>
      reread ? this.saveChanges(this.service.getDetails(before.Guid), write) : write(before),
    );
    const request = (this.upload()?.whenRead() ?? of([])).pipe(switchMap(() => change));
    this.doubt = null;
    const failed = (reason: Answer | Failure) => {
      if (!mayHaveHappened(reason)) return;
      this.doubt = { before, post, status };
      this.screen.tell('warning', 'SUPPORT.UNCONFIRMED.POST');
      this.look(this.doubt);
    };
    const saved = ({ messages }: Answer) => {
      this.clear();
      this.done(messages ?? [], status === STATUS.confirmed);
    };
    this.screen.send('save', request, saved, { messages: false, failed });
  }

  /** Looks whether a change has arrived whose answer got lost. Then sends the `next` one, unless it is the same. */
  private look(doubt: Doubt, next?: Change): void {
    this.opened.refresh((ticket) => {
      const arrived = hasArrived(doubt.post, postsOf(doubt.before), postsOf(ticket));
      const unchanged = arrived && JSON.stringify(this.content(doubt.before)) === JSON.stringify(doubt.post);
      if (arrived) this.doubt = null;
      if (unchanged) this.clear();
      if (next && (!arrived || (next.status && next.status !== doubt.status))) return this.send(next, true);
      if (!arrived) return;
      this.screen.clear();
      const key = unchanged ? 'CRUD.UNCONFIRMED.SAVED' : 'CRUD.UNCONFIRMED.CHANGED';
      const text = this.texts.translateLabel(key, ticket.Object_ID);
      if (unchanged) this.done([{ type: 'S', text }], doubt.status === STATUS.confirmed);
      else this.screen.inform(text);
    });
  }

  /** What is sent: the text and files, and the category and priority that the ticket has unless the user has chosen others. */
  private content(ticket: Ticket): Post {
    return {
      number: ticket.Object_ID,
      text: this.opened.fields.entry().text,
      files: toTicketFiles(this.upload()?.files() ?? []),
      category: ticket.Category_ID,
      priority: ticket.Priority,
      ...this.opened.fields.rechosen(),
    };
  }
}

/** Data for the survey, which adds the rating and, if that is poor, sends everything on. */
const evaluationOf = ({ Object_ID, Process_Type, Processor_Detail }: Ticket) => ({
  Ticket_ID: String(Object_ID),
  Process_Type,
  Processor_ID: Processor_Detail ? String(Processor_Detail.AD_User_ID) : null,
});
