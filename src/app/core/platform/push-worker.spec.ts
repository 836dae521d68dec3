/*
 * Runs the push worker's script outside a browser and checks what it does when a message arrives
 * or is tapped. The script is read as text once; `start` executes it anew for each case against a
 * fake worker scope, where it registers its listeners. `send` then calls one of them as the
 * browser would, and the spies show which windows, notifications and page messages came of it.
 */
import { readFileSync } from 'node:fs';
import { expect, it, vi } from 'vitest';
import { safeLink } from '../values/page';

const script = readFileSync('public/push-worker.js', 'utf8');
const safari =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148';
const chrome = 'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 Chrome/120.0 Safari/537.36';

/** Runs the background script as a browser does, with these pages of the portal open. */
function start(userAgent = chrome, pages: object[] = []) {
  const listeners: Record<string, (event: object) => void> = {};
  const showNotification = vi.fn();
  const openWindow = vi.fn();
  const scope = {
    addEventListener: (name: string, listener: (event: object) => void) => (listeners[name] = listener),
    clients: { matchAll: async () => pages, openWindow },
    registration: { scope: 'https://portal.example.com/', showNotification },
  };
  // The parameters hide the globals of the same names, so the script sees the fake scope and the
  // given user agent.
  new Function('self', 'location', 'navigator', script)(scope, { search: '' }, { userAgent });
  const send = async (name: string, event: object) => {
    let work: unknown;
    // The listener hands its unfinished work to waitUntil. Awaiting that promise keeps the
    // expectations from running before the work is done.
    listeners[name]({ ...event, waitUntil: (promise: unknown) => (work = promise) });
    await work;
  };
  return { send, showNotification, openWindow };
}

it.each([
  'https://news.example.com/?Transaction=7',
  'www.example.com',
  'null',
  'javascript:alert(1)',
  'https://portal.example.com/#/login?Transaction=VG9rZW4=',
  'https://portal.example.com/#/login(a%zz:)?%54ransaction=VG9rZW4=',
])('a tap on a message opens %s only if a link of the portal would', async (url) => {
  const { send, openWindow } = start();
  await send('notificationclick', { notification: { close: vi.fn(), data: { url, type: 'Workflow', id: '17' } } });
  const signIn = 'https://portal.example.com/#/login?type=Workflow&id=17';
  // The expected address comes from the portal's own safeLink, so the worker's check has to agree
  // with it for each address in the list. Where safeLink gives none, the sign-in page with the
  // message's type and id must open.
  expect(openWindow).toHaveBeenCalledWith(safeLink(url) ?? signIn);
});

it.each([
  { browser: 'Safari', userAgent: safari, shown: 1 },
  { browser: 'Chrome', userAgent: chrome, shown: 0 },
])('a message that arrives while the portal is in front: $browser shows $shown notifications', async (given) => {
  const page = { visibilityState: 'visible', focused: true, postMessage: vi.fn() };
  const { send, showNotification } = start(given.userAgent, [page]);
  const message = { type: 'Notification', id: '5', title: 'News' };
  await send('push', { data: { text: () => JSON.stringify({ data: message }) } });
  // The open page gets the message in both browsers; in Safari a notification is shown as well.
  expect(page.postMessage).toHaveBeenCalledWith({ push: message });
  expect(showNotification).toHaveBeenCalledTimes(given.shown);
});
