// Push messages in browsers, by the standard Push API. public/push-worker.js receives them.

/** Content of a push message from the backend; all fields are texts. */
export interface PushData {
  type?: string;
  id?: string;
  title?: string;
  text?: string;
}

export const available = (): boolean => 'serviceWorker' in navigator;

export function register(sender: string): Promise<ServiceWorkerRegistration> {
  const query = `id=${encodeURIComponent(sender)}&logo=assets/img/logo/logo_zv_70.png`;
  return navigator.serviceWorker.register(`push-worker.js?${query}`);
}

/**
 * Whether the user allows notifications. If he hasn't decided yet, he is asked at his next click: browsers refuse a question that
 * no click has caused, without showing it.
 */
export async function askPermission(): Promise<NotificationPermission> {
  if (!('Notification' in window)) return 'default';
  if (Notification.permission === 'default')
    await new Promise((answered) =>
      addEventListener('click', () => answered(Notification.requestPermission()), { once: true, capture: true }),
    );
  return Notification.permission;
}

/**
 * Subscribes to push messages and returns the token by which the backend reaches this browser; null if it has no push service.
 */
export async function token(
  worker: ServiceWorkerRegistration,
  publicKey: string | null | undefined,
): Promise<string | null> {
  try {
    const options = { userVisibleOnly: true, applicationServerKey: publicKey || null };
    return JSON.stringify(await worker.pushManager.subscribe(options));
  } catch (error) {
    console.warn('This browser gets no push messages:', error);
    return null;
  }
}

/** Receives the messages that arrive while this page is in the foreground. */
export function onMessage(receive: (message: PushData) => void): void {
  navigator.serviceWorker.addEventListener('message', (event) => event.data?.push && receive(event.data.push));
}
