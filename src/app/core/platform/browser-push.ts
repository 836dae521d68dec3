// Push messages of a browser, through its own standard interface: public/push-worker.js receives them.

/** What the backend sends; all fields are texts. */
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

export const askPermission = async (): Promise<NotificationPermission> =>
  'Notification' in window ? Notification.requestPermission() : 'default';

/** The token by which the backend reaches this browser; null when there is no push service to subscribe to. */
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

/** Messages that arrive while this page is in front. */
export function onMessage(receive: (message: PushData) => void): void {
  navigator.serviceWorker.addEventListener('message', (event) => event.data?.push && receive(event.data.push));
}
