/*
 * Drives the monitor through its timers and its chained loads, with a fake backend that answers or
 * fails each request on demand. The cases cover the rotation of environments, a single
 * environment, and what remains on screen after a failed load.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { Monitor } from './monitor';

const backend = fakeBackend();
// Only intervals are faked; promises and timeouts keep running for real, so awaiting the backend
// still works.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] }));
afterEach(() => void vi.useRealTimers());

async function open(...proactive: boolean[]) {
  const monitor = backend.create(() => new Monitor());
  const value = proactive.map((ZV_IsProActiveMonitoring, at) => ({
    ZV_MonWStore_ID: at + 1,
    Name: '',
    ZV_IsProActiveMonitoring,
  }));
  await backend.answer('ZV_MonWStore', { value });
  return monitor;
}

/**
 * Without a run there are no return ids, so the load ends after this one answer. A run with an id
 * triggers a second request, for the results it met.
 */
const queries = (run: object | null = null) => ({
  value: [{ ZV_MonWStoreRet_ID_Ex: run, ZV_MonWStoreQueryProcess_ID_Ex: { ZV_MonWStoreQueryProcess_ID: 1, SeqNo: 1 } }],
});

it('shows the proactive environments in turn, whatever the user chose, until the screen is left', async () => {
  const monitor = await open(true, false, true, true);
  // With several environments nothing loads until the first turn of 70 seconds is over.
  expect(backend.waiting()).toEqual([]);
  const shown = [];
  for (let turn = 0; turn < 4; turn++) {
    monitor.panel.form.set({ environment: 2 });
    vi.advanceTimersByTime(70_000);
    await backend.answer('ZV_MonWStoreQuery', queries());
    shown.push([monitor.panel.form.values().environment, monitor.search.result()?.asked.environment].join());
  }
  expect(shown).toEqual(['1,1', '3,3', '4,4', '1,1']);
  // Destroying the injector must stop both the rotation and the minute clock.
  TestBed.resetTestingModule();
  expect(vi.getTimerCount()).toBe(0);
});

it('loads a lone environment at once, and keeps its cards when a later load fails half way', async () => {
  const monitor = await open(false);
  await backend.answer('ZV_MonWStoreQuery', queries());
  const cards = monitor.search.result();
  expect(cards?.answer).toHaveLength(1);

  monitor.panel.search();
  await backend.answer('ZV_MonWStoreQuery', queries({ ZV_MonWStoreRet_ID: 5 }));
  await backend.fail('ZV_MonWStoreRetResult', 500);
  // The same environment was asked for again, so its old result is not cleared beforehand and the
  // very same object survives.
  expect(monitor.search.result()).toBe(cards);
  expect(monitor.panel.ready()).toBe(true);
});

it("doesn't leave one shop's cards under another's name", async () => {
  const monitor = await open(false, false);
  for (const environment of [1, 2]) {
    monitor.panel.form.set({ environment });
    monitor.panel.search();
    await (environment === 1 ? backend.answer('ZV_MonWStoreQuery', queries()) : backend.fail('ZV_MonWStoreQuery', 500));
  }
  expect(monitor.search.result()).toBeNull();
  expect(monitor.screen.httpErrors()).toHaveLength(1);
});
