/*
 * Drives one upload per test through a fake server and checks when it is repeated, when it times
 * out and what the caller finally receives. The setup already subscribes, so the first request is
 * waiting when a test begins. Answers and failures both land in `end`, where a second outcome
 * would show up too.
 */
import { HttpEventType, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AppEnvService } from '../environment/app-env.service';
import { UploadService } from './upload.service';

describe('UploadService', () => {
  let uploads: UploadService;
  let server: HttpTestingController;
  let end: unknown[];

  beforeEach(() => {
    localStorage.clear();
    Object.assign(localStorage, { access_token: 'A1', refresh_token: 'R1', user_id: '7' });
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    // Without settings the time-out is the default of 30 seconds, on which the times below are
    // based.
    TestBed.inject(AppEnvService).setConfiguration({});
    uploads = TestBed.inject(UploadService);
    server = TestBed.inject(HttpTestingController);
    end = [];
    uploads.sendAttachments('POST', 'Supports', { Text: 'x' }).subscribe({
      next: (answer) => end.push(answer),
      error: (failure) => end.push(failure),
    });
  });

  const upload = () => server.expectOne(({ url }) => url.includes('/odata/'));
  // Brings a new access token for the same user; `renew` allows the repetition only if both hold.
  // The tests don't wait, so they need an environment without `navigator.locks`, where the renewal
  // runs synchronously.
  const renew = () =>
    server
      .expectOne(({ url }) => url.includes('/token'))
      .flush({ access_token: 'A2', refresh_token: 'R2', user_id: 7 });
  const progress = (request: TestRequest, loaded: number) =>
    request.event({ type: HttpEventType.UploadProgress, loaded, total: 1000 });
  // Without a status the failure has status 0, which the service treats as a broken connection.
  const cut = (request: TestRequest) => request.error(new ProgressEvent('error'));

  it('sends an upload again that was cut on the way, once', () => {
    const first = upload();
    expect(first.request.headers.get('RoleID')).toBe('null');
    // 412 of 1000 bytes are 41.2 %, rounded up to 42.
    progress(first, 412);
    expect(uploads.percent()).toBe(42);
    cut(first);
    renew();
    const second = upload();
    progress(second, 500);
    cut(second);
    // Fails if a third upload were open.
    server.verify();
    expect(end).toEqual([new Error('TimeoutError')]);
    expect(uploads.percent()).toBeNull();
  });

  it('takes as long as its line needs, and fails when nothing moves any more', () => {
    vi.useFakeTimers();
    const request = upload();
    // 87 seconds in all, but never 30 without progress.
    for (const loaded of [250, 500, 750]) {
      vi.advanceTimersByTime(29_000);
      progress(request, loaded);
    }
    expect([end, uploads.percent()]).toEqual([[], 75]);
    vi.advanceTimersByTime(31_000);
    vi.useRealTimers();
    expect(end).toEqual([new Error('TimeoutError')]);
  });

  it('waits for what the device still holds after it has reported all of a large body as sent', () => {
    vi.useFakeTimers();
    // At 50,000 bytes per second the event is repeated for 20 seconds; the time-out ends 30
    // seconds later, at 50. Hence the looks at 49 and 51.
    upload().event({ type: HttpEventType.UploadProgress, loaded: 1_000_000, total: 1_000_000 });
    vi.advanceTimersByTime(49_000);
    // A copy, because `end` is filled further.
    const before = [...end];
    vi.advanceTimersByTime(2_000);
    vi.useRealTimers();
    expect([before, end]).toEqual([[], [new Error('TimeoutError')]]);
  });

  it('does not send twice what may have arrived', () => {
    const request = upload();
    // With all bytes reported as sent, a break no longer leads to a renewal or a second upload.
    progress(request, 1000);
    cut(request);
    server.verify();
    expect(end).toEqual([new Error('TimeoutError')]);
  });

  it('renews the tokens on any 401, and hands on the body of a refusal', () => {
    const refusal = { errors: [{ message: 'You may not do this' }] };
    const refuse = (request: TestRequest) => request.flush(refusal, { status: 401, statusText: 'Unauthorized' });
    refuse(upload());
    renew();
    refuse(upload());
    server.verify();
    expect(end).toEqual([refusal]);
  });
});
