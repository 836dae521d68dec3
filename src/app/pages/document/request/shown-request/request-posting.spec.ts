import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable, of } from 'rxjs';
import { expect, it } from 'vitest';
import { Answer } from '@core/backend/answer';
import { injectScreen } from '@core/screen/screen';
import { DocumentOperations, DocumentReturnEvent } from '../../forms/contract';
import { RequestChange, RequestDetails } from '../request-records';
import { RequestService } from '../request.service';
import { RequestPosting } from './request-posting';

it.each<[what: string, table: string, status: string, change: Partial<RequestChange>, calls: string[]]>([
  ['posts to a document in process', 'Trip', 'IP', {}, ['post']],
  ['saves a draft, which takes no posts', 'Trip', 'DR', {}, ['update 7 DR']],
  ['writes timesheet adjustments with each post', 'ZVX_TimesheetAdjustment', 'IP', {}, ['update 7 DR', 'post']],
  ['closes the document before its request', 'Trip', 'DR', { CloseRequest: true }, ['close 7', 'post']],
])('%s', async (_, TableName, status, change, expected) => {
  const calls: string[] = [];
  const done = async (call: string): Promise<DocumentReturnEvent> => {
    calls.push(call);
    return { success: true, res: { value: null }, record: 7 };
  };
  const operations: DocumentOperations = {
    workflow: true,
    asksForFile: signal(false),
    prepare: () => done('prepare'),
    update: (id, to) => done(`update ${id} ${to}`),
    close: (id) => done(`close ${id}`),
    clearRequest: () => undefined,
  };
  const updateRequest = (): Observable<Answer> => {
    calls.push('post');
    return of({ value: null });
  };
  TestBed.configureTestingModule({ providers: [{ provide: RequestService, useValue: { updateRequest } }] });
  const posting = TestBed.runInInjectionContext(() => new RequestPosting(injectScreen()));
  const request = { R_Request_ID: 5, Record_ID: 7, TableName, Summary: 'Lima' } as RequestDetails;
  const stored = posting.store(request, { Result: 'Any news?', Files: [], ...change }, { operations, status });
  await new Promise<void>((resolve) => stored.subscribe({ complete: resolve }));
  expect(calls).toEqual(expected);
});
