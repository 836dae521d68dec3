import { inject, Injectable } from '@angular/core';
import { forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { Answer, hasErrors, ServiceError } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { ACTIVE, bare, filter, given, orderBy, plain, quoted, text, top } from '@core/backend/query';
import { UploadService } from '@core/backend/upload.service';
import { Read, send } from '@core/backend/read';
import { daysAgo, formatDateFilterDayBegin } from '@core/values/dates';
import {
  Group,
  NewRequest,
  RequestChange,
  RequestDetails,
  RequestFile,
  RequestRow,
  TypeInfo,
  TypeRow,
} from './request-records';
import { looksLike } from './request-rules';

const typeFields = [
  '$select=R_RequestType_ID_Ex',
  '$expand=R_RequestType_ID_Ex($select=R_RequestType_ID,R_RequestType_UU,Name,Description,ZV_RelatedTable_ID;' +
    '$expand=ZV_RelatedTable_ID_Ex($select=TableName))',
];

/** All groups, or the one with this id. */
export const getGroups = (id: number | null): Read<Group[]> => ({
  entity: 'R_Group',
  query: [...filter(ACTIVE, bare('R_Group_ID', id)), '$select=R_Group_ID,Name,AD_Role_ID', ...orderBy('Name')],
});

/** The types of a group, or of all groups if it is null. */
export const getRequestTypes = (group: number | null): Read<TypeRow[]> => ({
  entity: 'ZV_RequestGroupType',
  query: [...filter(ACTIVE, bare('R_Group_ID', group)), ...typeFields],
});

export const getRequestType = (id: number): Read<TypeRow[]> => ({
  entity: 'ZV_RequestGroupType',
  query: [...filter(ACTIVE, bare('R_RequestType_ID', id)), ...typeFields],
});

export const getRequestTypeInfo = (type: number): Read<TypeInfo[]> => ({
  entity: 'ZV_RequestTypeInfo',
  query: [...filter(ACTIVE, bare('R_RequestType_ID', type)), '$select=ZV_RequestTypeInfo_ID,ZV_RequestTypeInfo'],
});

/** Requests whether the user may use a component of the portal. The kind "M" means forms. */
export const validateAccess = (kind: string, name: string): Read<{ HasAccess: boolean }[]> => ({
  entity: 'AccessValidation',
  query: filter(text('ComponentType', kind), text('ComponentName', name)),
});

/**
 * Filter for the list of requests. Dates have the format of `formatDateFilterDayBegin` and `formatDateFilterDayEnd`; an empty
 * text means no limit.
 */
export interface RequestFilter {
  maxHits: number;
  createdAtFrom?: string;
  createdAtTo?: string;
  updatedAtFrom?: string;
  updatedAtTo?: string;
}

export const getList = (asked: RequestFilter): Read<RequestRow[]> => ({
  entity: 'Request',
  query: [
    ...filter(
      bare('Filter_CreatedAt_From', asked.createdAtFrom, given),
      bare('Filter_CreatedAt_To', asked.createdAtTo, given),
      bare('Filter_UpdatedAt_From', asked.updatedAtFrom, given),
      bare('Filter_UpdatedAt_To', asked.updatedAtTo, given),
    ),
    ...top(asked.maxHits),
  ],
});

/** The calls for a single request. Lists are read by the functions above. */
@Injectable({ providedIn: 'root' })
export class RequestService {
  private readonly http = inject(HttpClientService);
  private readonly uploads = inject(UploadService);

  getDetails(id: number): Observable<Answer<RequestDetails | null>> {
    return this.http.odata(`Request(${plain(id)})`, { system: 'zv' });
  }

  getFile(id: number, name: string): Observable<Answer<RequestFile>> {
    return this.http.odata(`RequestAttachment(Request_ID=${plain(id)},File_Name=${quoted(name)})`, { system: 'zv' });
  }

  createRequest(request: NewRequest): Observable<Answer> {
    return this.uploads.sendAttachments('POST', 'Request', request, { system: 'zv' }).pipe(map(withErrors));
  }

  /**
   * Finds stored requests that could be the one that was just sent. If the request has a document, its id decides, because such
   * requests often look the same.
   */
  findSent(sent: NewRequest): Observable<Answer<RequestRow[]>> {
    // Searches from yesterday on, because the backend may be in another time zone.
    const latest = getList({ maxHits: 100, createdAtFrom: formatDateFilterDayBegin(daysAgo(1)) });
    return send(this.http, latest).pipe(
      switchMap((answer): Observable<Answer<RequestRow[]>> => {
        const alike = (answer.value ?? []).filter((row) => looksLike(row, sent));
        if (!sent.Record_ID || !alike.length) return of({ ...answer, value: alike });
        return forkJoin(alike.map(({ R_Request_ID }) => this.getDetails(R_Request_ID))).pipe(
          map((details) => ({
            value: alike.filter((_, at) => details[at].value?.Record_ID === sent.Record_ID),
            errors: details.find(hasErrors)?.errors,
          })),
        );
      }),
    );
  }

  updateRequest(id: number, change: RequestChange): Observable<Answer> {
    return this.uploads.sendAttachments('PUT', `Request(${plain(id)})`, change, { system: 'zv' });
  }
}

/** The backend returns some errors for a new request in the field `error` instead of `errors`. */
function withErrors(answer: Answer & { error?: ServiceError | ServiceError[] | null }): Answer {
  return answer.error ? { ...answer, errors: [answer.error].flat() } : answer;
}
