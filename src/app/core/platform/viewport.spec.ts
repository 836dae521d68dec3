/*
 * Takes a window through several widths and checks after each whether a screen made for phones
 * still shows its phone layout. The stored device type and the first width are set before the
 * layout is injected, because it reads both only once.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { local } from '../storage/storage';
import { injectPhoneLayout } from './viewport.service';

const { innerWidth } = window;

afterEach(() => {
  vi.useRealTimers();
  window.innerWidth = innerWidth;
  local.remove('UserDeviceType');
});

it.each([
  {
    device: 'S',
    windows: [844, 844, 900],
    phoneLayouts: [true, true, false],
    how: 'a phone held sideways, its keyboard',
  },
  { device: 'T', windows: [820, 1180, 390], phoneLayouts: [true, false, true], how: 'a tablet that is turned' },
  { device: 'C', windows: [1280, 390], phoneLayouts: [false, true], how: 'a computer' },
])('only another width ends the phone layout: $how', ({ device, windows, phoneLayouts }) => {
  // The width follows a resize only after 100 ms of quiet, which the fake clock skips.
  vi.useFakeTimers();
  local.set('UserDeviceType', device);
  window.innerWidth = windows[0];
  const phoneLayout = TestBed.runInInjectionContext(injectPhoneLayout);
  const shown = windows.map((width) => {
    window.innerWidth = width;
    window.dispatchEvent(new Event('resize'));
    vi.advanceTimersByTime(1000);
    return phoneLayout();
  });
  // The tablet starts at 820 and has its phone layout as a handheld; 1180 ends it, and 390 brings
  // it back because it is below 576.
  expect(shown).toEqual(phoneLayouts);
});
