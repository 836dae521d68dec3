/*
 * Checks how files reach the user's device. The first part simulates the phone app with a user
 * agent, a stored folder and a bridge that records its writes, then follows a file from its base64
 * answer to the notice in `saved`. The second part replaces `save` with a stub and sends answers
 * through `fetch`, to see which lead to a save and which to an error.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { PhoneApp } from '../platform/phone-bridge.service';
import { Downloads } from './downloads.service';

const file = { value: { File_Name: 'Report: March.pdf', File_Content: btoa('%PDF') } };

describe('a download in the phone app', () => {
  const written: [path: string, type: string, content: string][] = [];
  // Each case assigns this after `beforeEach`; `writeFile` reads it only when called, so one
  // bridge serves both outcomes.
  let writes: Promise<void>;

  beforeEach(() => {
    written.length = 0;
    vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android zvapp');
    localStorage.setItem('filePath', 'storage/');
    window.phoneApp = {
      writeFile: async (folder, name, content) => {
        written.push([folder + name, content.type, await content.text()]);
        await writes;
      },
    } as PhoneApp;
  });

  it.each([
    ['tells that the file was saved', () => Promise.resolve(), 'APP.MESSAGES.SUCCESS_FILE'],
    ['tells that it could not be', () => Promise.reject(new Error('No space')), 'APP.MESSAGES.FILE_NOT_SAVED'],
  ])('%s', async (_, write, text) => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    writes = write();
    // The bridge awaits `writes` only after reading the blob, so a rejection would count as
    // unhandled until then.
    writes.catch(() => undefined);
    const downloads = TestBed.inject(Downloads);
    expect(downloads.downloadFile(file)).toBe(true);
    await vi.waitFor(() => expect(downloads.saved()?.text).toBe(text));
    expect(written).toEqual([['storage/Report_ March.pdf', 'application/pdf', '%PDF']]);
  });
});

it.each([
  [file, undefined],
  [{ value: [] }, 'SYSTEM.NO_DATA'],
  [{ value: null }, 'SYSTEM.NO_DATA'],
  [{ value: { File_Name: 'Empty.pdf' } }, 'SYSTEM.NO_DATA'],
  [{ ...file, errors: [{ message: 'Not yours' }] }, 'Not yours'],
])('a download answered with %o tells %s, and its notice closes', async (answer, told) => {
  // The notice closes through a `setTimeout` of 1000 ms, which `runAllTimers` runs at once.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const downloads = TestBed.inject(Downloads);
  const save = vi.spyOn(downloads, 'save').mockImplementation(() => undefined);
  const { errors } = await firstValueFrom(downloads.fetch(of(answer)));
  vi.runAllTimers();
  expect([errors?.[0].message, save.mock.calls.length, downloads.preparing()]).toEqual([told, told ? 0 : 1, 0]);
});
