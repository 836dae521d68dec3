/*
 * Sets up push messages in a browser and does nothing more where there is no sender, no support or
 * the phone app runs. Messages are listened for at once, while registering waits until the page
 * has loaded. Registering asks for permission, then stores the token or notes the refusal, and
 * tells the layout by a click on one of its links.
 */
import type { EnvironmentValues } from '@core/environment/app-env.service';
import { isPhoneApp } from '@core/platform/device';
import * as push from '@core/platform/browser-push';
import { local } from '@core/storage/storage';
import { click, HandOff, signedIn, store } from './messages';

/** Push messages in a browser. The phone app has its own. */
export function initializeWebPush(values: EnvironmentValues): void {
  const sender = values['messaging_sender_id'];
  // Clears the note of an earlier refusal; `register` sets it again if permission is still denied.
  if (!sender || !isPhoneApp()) local.set('showNotificationPermissionMessage', false);
  if (!sender || isPhoneApp() || !push.available()) return;
  push.onMessage(receive);
  whenLoaded(() => register(sender, values['push_public_key']).catch((error) => console.error(error)));
}

/** A message that arrives while the page is in front. */
function receive({ type, id, title, text }: push.PushData): void {
  // Signed out, a message without text is stored all the same, but nothing is clicked.
  if (signedIn() && !text) return;
  store({ msgType: type, msgId: id, msgTitle: title, msg: text });
  if (signedIn()) click('notificationBtn');
}

async function register(sender: string, publicKey: string | null | undefined): Promise<void> {
  const worker = await push.register(sender);
  const permission = await push.askPermission();
  if (permission === 'denied') {
    local.set('showNotificationPermissionMessage', true);
    local.remove('fcmToken');
    tellLayout('browserDeviceErrorBtn');
  }
  // A refusal ends here too. Any other answer but "granted" leaves the stored token as it was.
  if (permission !== 'granted') return;
  const token = await push.token(worker, publicKey);
  if (!token) return;
  local.set('fcmToken', token);
  tellLayout('browserDeviceBtn');
}

function tellLayout(link: HandOff): void {
  if (location.href.includes('/app/') && local.get('access_token')) click(link);
}

function whenLoaded(work: () => void): void {
  // Once the page is complete, "load" has passed and a listener for it would never run.
  if (document.readyState === 'complete') work();
  else addEventListener('load', work, { once: true });
}
