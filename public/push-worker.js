// Receives push messages in the background: shows them while no page of the portal is in front, and opens the portal at
// the right place when the user taps one.

const logo = new URLSearchParams(location.search).get('logo');

/**
 * Safari and all browsers on iOS. They end the subscription after some messages without a notification, even if the portal was
 * in front each time.
 */
const asksForNotifications = /AppleWebKit(?!.*Chrome)/.test(navigator.userAgent);

self.addEventListener('install', () => self.skipWaiting());
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));

self.addEventListener('push', (event) => {
  const message = parse(event.data?.text());
  event.waitUntil(receive(message.data ?? message));
});

async function receive(message) {
  const pages = await self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  const visible = pages.filter(({ visibilityState }) => visibilityState === 'visible');
  const front = visible.find(({ focused }) => focused) ?? visible[0];
  if (front) front.postMessage({ push: message });
  if (!front || asksForNotifications) await show(message);
}

function show({ type, id, title, text, url, image, notification }) {
  const shown = { title, body: '', ...parse(notification) };
  return self.registration.showNotification(shown.title ?? '', {
    body: image ? shown.body : `${shown.body}\n${text ?? ''}`,
    icon: logo,
    image: image || undefined,
    requireInteraction: true,
    data: { url, type, id },
  });
}

function parse(json) {
  try {
    return JSON.parse(json) ?? {};
  } catch {
    return {};
  }
}

self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  const { url, type, id } = event.notification.data;
  const signIn = `${self.registration.scope}#/login?type=${value(type)}&id=${value(id)}`;
  event.waitUntil(self.clients.openWindow(safeLink(url) ?? signIn));
});

/** The backend sends an absent value as the text "null". */
const value = (text) => (text && text !== 'null' ? encodeURIComponent(text) : '');

/** Returns an address from a message if it is safe to open. It passes the same check as all links in the portal. */
function safeLink(url) {
  const address = (url ?? '').trim().replace(/^www\./, 'https://www.');
  try {
    const { protocol, hash } = new URL(address);
    const read = hash.replace(/%([0-7][\da-f])/gi, (_, code) => String.fromCharCode(parseInt(code, 16)));
    const signsIn = /[?&]Transaction([=&#]|$)/.test(read);
    return /^https?:$/.test(protocol) && !signsIn ? address : null;
  } catch {
    return null;
  }
}
