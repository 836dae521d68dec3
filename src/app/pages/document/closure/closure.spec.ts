/*
 * Checks what the closure screens pass on, tell and send: a period handed over through session
 * storage, the sentences about approvals and blocks, and the requests for payment and for the file
 * of hours to pay. Router and backend are set up for the test, so no real page or server is
 * involved.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { textOf } from '@core/backend/testing';
import { fakeBackend } from '@core/backend/testing-backend';
import { HttpClientService } from '@core/backend/http-client.service';
import { TextsService } from '@core/texts/texts.service';
import { expect, it } from 'vitest';
import { injectHandOver, takeHandedPeriod } from '@lookups/closure/hand-over';
import { ClosurePeriod, injectClosureTexts } from './hours-closure/hours-closure';
import { ClosurePeriodLine, hoursToPayFile, insertPayment } from './payment-hours-closure/payment-closure';

const backend = fakeBackend();

it('a period is handed over once, and not at all when its screen stays closed', async () => {
  TestBed.inject(Router).resetConfig([
    { path: 'open', children: [] },
    { path: 'guarded', children: [], canActivate: [() => false] },
  ]);
  const handOver = backend.create(injectHandOver);
  const period = { id: 123, description: 'June 2024', approver: 77 };
  await handOver('/open', period);
  expect({ ...sessionStorage }).toEqual({ B1PeriodId: '123', Description: 'June 2024', ApproverId: '77' });
  // Session storage keeps only text, so the ids 123 and 77 come back as '123' and '77'. Taking the
  // period also removes it, which is why the second call gives null.
  expect([takeHandedPeriod(), takeHandedPeriod()]).toEqual([{ ...period, id: '123', approver: '77' }, null]);
  // The guard refuses this route. A period left in storage would be picked up by a later visit
  // that has nothing to do with it.
  await handOver('/guarded', period);
  expect(sessionStorage.length).toBe(0);
});

it('approvals and blocks are told with the day and time as the backend wrote them', () => {
  // The sentences are compared word for word, so the language must be fixed. It also determines
  // the order of month and day.
  TestBed.inject(TextsService).use('en_US');
  const { approval, block } = backend.create(injectClosureTexts);
  const ana = {
    ApproverId: 77,
    Approver: 'Ana Lima',
    Approved: true,
    ApprovedDate: '2024-06-26T10:30:00Z',
    AutomaticallyApproved: false,
  };
  // The third entry still has a date and an approver, but `Approved` is false, and that alone
  // decides.
  expect([ana, { ...ana, AutomaticallyApproved: true }, { ...ana, Approved: false }].map(approval)).toEqual([
    'Approved by Ana Lima in day 06/26/2024 at 10:30',
    'Approved by system in day 06/26/2024 at 10:30',
    'Awaiting approval...',
  ]);
  expect(block({ Processed: true, ProcessedOn: '2024-06-27T09:15:00Z' } as ClosurePeriod)).toBe(
    'Locked period in 06/27/2024 at 09:15',
  );
  // A moment from today is the case in which a date could be told as a relative day, so it shows
  // that this is switched off.
  expect(approval({ ...ana, ApprovedDate: new Date().toISOString() })).not.toMatch(/Today|Yesterday/);
});

it('the rows of all lines are paid under the first line, with the hours as typed', async () => {
  const line = (id: number, details: (string | number)[] | null) =>
    ({
      ZVX_ClosurePeriodLine_ID: id,
      Details: details?.map((detail) => ({ ZVX_ClosurePeriodLineDetail_ID: detail })),
    }) as ClosurePeriodLine;
  const lines = [line(8, ['81']), line(7, null), line(9, [91])];
  insertPayment(TestBed.inject(HttpClientService), lines, { 0: '1:30', 1: '127:00' }).subscribe();
  const { body } = await backend.answer('PayAndClosePeriodLineService(8)', {}, 'PUT');
  expect(JSON.parse(body)).toEqual({
    ListToPay: [
      { ZVX_ClosurePeriodLineDetail_ID: 81, ApprovedAmount: '1:30' },
      { ZVX_ClosurePeriodLineDetail_ID: 91, ApprovedAmount: '127:00' },
    ],
  });
  // The period is text here, but must stand in the filter without quotes, unlike the file type and
  // name.
  expect(textOf(hoursToPayFile.request({ period: '123' }))).toBe(
    "DownloadHoursToPayService?$filter=PeriodId eq 123 and FileType eq 'XLS' and FileName eq 'pagamento-do-periodo'",
  );
});
