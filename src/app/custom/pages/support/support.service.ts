import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { bare, filter, orderBy, plain, quoted, text, top } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { UploadService } from '@core/backend/upload.service';
import { currentUserId, local } from '@core/storage/storage';
import { daysAgo, formatDateFilterDayBegin } from '@core/values/dates';
import { NewTicket, Post, TICKET_DESK } from './desk';
import { Ticket, TicketAttachment, TicketFile } from './ticket';

const FOR_UPLOADS = 120_000;

/** The requests of a ticket desk, except for the lists that it shares with the reports. */
@Injectable()
export class SupportService {
  private readonly http = inject(HttpClientService);
  private readonly uploads = inject(UploadService);
  private readonly desk = inject(TICKET_DESK);

  /** Reads a ticket by its Guid, or by its number, which is what reports have. */
  getDetails(key: string): Observable<Answer<Ticket | null>> {
    return this.http.odata(`${this.desk.entity}(${quoted(key)})`);
  }

  createSupport(ticket: NewTicket): Observable<Answer> {
    return this.uploads.sendAttachments('POST', this.desk.entity, this.desk.createBody(ticket), {
      timeout: FOR_UPLOADS,
    });
  }

  updateSupport(guid: string, post: Post): Observable<Answer> {
    return this.update(guid, this.desk.postBody(post));
  }

  /** Closes, approves or disapproves a ticket, and sends the user's text and files with that. */
  changeStatus(guid: string, { number, text, files }: Post, status: string): Observable<Answer> {
    return this.update(guid, { Object_ID: number, Text: text, File: files, User_Status: status });
  }

  private update(guid: string, body: object): Observable<Answer> {
    return this.uploads.sendAttachments('PUT', `${this.desk.entity}(${quoted(guid)})`, body, { timeout: FOR_UPLOADS });
  }

  /** Finds the user's newest tickets that could be the one that was just sent. */
  findSent({ type, subject }: NewTicket): Observable<Answer<TicketMarks[]>> {
    // The user's date can be a day ahead of the backend's.
    const since = bare('Created_At_From', formatDateFilterDayBegin(daysAgo(1)));
    const newest = this.http.odata<TicketMarks[]>(this.desk.entity, {
      query: [...filter(since, text('Filter_Process_Type', type)), ...top(100)],
    });
    const isOwn = ({ Description, Created_By }: TicketMarks) =>
      Description === subject && Created_By?.Name === local.get('userName');
    return newest.pipe(map((answer) => ({ ...answer, value: (answer.value ?? []).filter(isOwn) })));
  }

  getFile({ File_Name, Guid }: TicketAttachment): Observable<Answer<TicketFile>> {
    return this.http.odata(`SupportFiles(File_Name=${quoted(File_Name)},Guid=${quoted(Guid)})`);
  }

  /** The customer's decision on an estimate: 2 approves, 3 disapproves. The backend stores it, though this is a GET. */
  approvePC(ticket: string, decision: 2 | 3): Observable<Answer> {
    return this.http.odata('PCAdmin', {
      system: 'zv',
      query: filter(bare('Filter_Ticket_Number', ticket), bare('Filter_Tipo_OP', decision)),
    });
  }

  saveTicketRating(rating: object): Observable<Answer> {
    return this.http.odataPost('ZV_SupportRating', rating, { system: 'zv' });
  }

  notifyTicketRating(evaluation: object): Observable<Answer> {
    return this.http.odataPost('NotifyTicketEvaluation', evaluation, { system: 'zv' });
  }

  insertText(record: object): Observable<Answer> {
    return this.http.odataPost('ZVX_StandardTexts', record, { system: 'zv' });
  }
}

/** The standard texts for everybody, and the user's own. */
export const getStandardTexts = (): Read<StandardText[]> => ({
  entity: 'ZVX_StandardTexts',
  timeout: 120_000,
  query: [
    '$select=ZVX_StandardTexts_ID,ZVX_Text,ZVX_Text_es_co,ZVX_Text_en_us,Description',
    `$filter=CreatedBy eq 100 or CreatedBy eq ${plain(currentUserId())}`,
    ...orderBy('Description'),
  ],
});

/** The fields by which a new ticket is recognised among others. */
export type TicketMarks = Pick<Ticket, 'Object_ID' | 'Description' | 'Created_By'>;

export interface StandardText {
  ZVX_StandardTexts_ID?: number;
  /** The text in Portuguese. */
  ZVX_Text: string;
  ZVX_Text_es_co: string;
  ZVX_Text_en_us: string;
  Description: string;
}
