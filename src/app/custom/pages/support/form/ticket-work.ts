import { computed, inject, signal } from '@angular/core';
import { Observable, of, switchMap } from 'rxjs';
import { Answer, Failure, ServiceError, ServiceMessage } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { Screen } from '@core/screen/screen';
import { session } from '@core/storage/storage';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { focusField } from '@core/values/page';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { Post } from '../desk';
import { SupportService } from '../support.service';
import { STATUS, Ticket } from '../ticket';
import { deepest } from './category-path';
import { toTicketFiles } from './files';
import { OpenedTicket } from './opened-ticket';

/**
 * Changes an opened ticket: posts to it, changes its status or decides on its estimate. Text and files stay in the form until
 * the backend has confirmed that it has them.
 */
export class TicketWork {
  private readonly service = inject(SupportService);
  private readonly texts = inject(TextsService);

  /** True if the user has tried to post without a text. */
  readonly postMissing = signal(false);
  /** True while a change is being sent, or while the ticket is read again to find out what became of one. */
  readonly sending = computed(
    () => this.screen.sending('save') || this.screen.sending('decide') || this.opened.refreshing(),
  );
  /** True if there are text or files that haven't been sent. */
  readonly unsent = computed(() => !!this.opened.fields.entry().text || !!this.upload()?.hasFiles());

  constructor(
    private readonly screen: Screen,
    private readonly opened: OpenedTicket,
    private readonly upload: () => FileUploadComponent | undefined,
    /** Called after a change with the backend's messages. `closed` is true if it has closed the ticket. */
    private readonly done: (messages: ServiceMessage[], closed: boolean) => void,
  ) {}

  post(): void {
    this.postMissing.set(!this.opened.fields.entry().text);
    if (this.postMissing()) focusField('post');
    else this.save((guid, post) => this.service.updateSupport(guid, post));
  }

  changeStatus(status: string): void {
    const closes = status === STATUS.confirmed;
    if (closes) session.setJson('ticketEvaluate', evaluationOf(this.opened.ticket()!));
    this.postMissing.set(false);
    this.save((guid, post) => this.service.changeStatus(guid, post, status), closes);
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
      if (errors?.length) tell('W', 'SUPPORT.APPROVAL_ERROR', errors);
      else this.opened.refresh();
    };
    const decided = () => tell('S', 'SUPPORT.APPROVAL_SUCCESS');
    this.screen.send('decide', this.service.approvePC(Object_ID, decision), decided, { failed });
  }

  clear(): void {
    this.postMissing.set(false);
    this.opened.fields.change({ text: '' });
    this.upload()?.clear();
  }

  private save(request: (guid: string, post: Post) => Observable<Answer>, closes = false): void {
    if (this.upload()?.isValid() === false) return focusField('attachments');
    const saved = ({ messages }: Partial<Answer>) => {
      this.clear();
      this.done(messages ?? [], closes);
    };
    const failed = (reason: Answer | Failure) => {
      if (!mayHaveHappened(reason)) return;
      const msg = this.texts.translateLabel('SUPPORT.UNCONFIRMED.POST');
      this.screen.alerts.set([{ type: 'warning', msg }]);
      this.opened.refresh(({ User_Status }) => {
        // Only the response got lost: the ticket is closed and can be rated.
        if (closes && User_Status === STATUS.confirmed) saved({});
      });
    };
    const read = this.upload()?.whenRead() ?? of([]);
    const sent = read.pipe(switchMap(() => request(this.opened.ticket()!.Guid, this.content())));
    this.screen.send('save', sent, saved, { messages: false, failed });
  }

  private content(): Post {
    const { text, path, priority } = this.opened.fields.entry();
    const ticket = this.opened.ticket()!;
    return {
      number: ticket.Object_ID,
      text,
      files: toTicketFiles(this.upload()?.files() ?? []),
      // If the lists couldn't be loaded, the ticket keeps its category and priority.
      category: deepest(path)?.id ?? ticket.Category_ID,
      priority: priority?.priority ?? ticket.Priority,
    };
  }
}

/** Data for the survey, which adds the rating and, if that is poor, sends everything on. */
const evaluationOf = ({ Object_ID, Process_Type, Processor_Detail }: Ticket) => ({
  Ticket_ID: String(Object_ID),
  Process_Type,
  Processor_ID: Processor_Detail ? String(Processor_Detail.AD_User_ID) : null,
});
