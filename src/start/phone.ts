import type { EnvironmentValues } from '@core/environment/app-env.service';
import { isAndroid, isIos } from '@core/platform/device';
import { PhoneMessage } from '@core/platform/phone-bridge.service';
import { local } from '@core/storage/storage';
import { click, signedIn, store } from './messages';

/** The phone's splash screen has to be gone before the push plugin may ask for permissions. */
const PUSH_STARTS_AFTER = 1000;

/** What the phone app does once its plugins are there; in a browser nothing. */
export function initializePhone(values: EnvironmentValues): void {
  const phone = window.phoneApp;
  if (!phone) return;
  phone.hideSplashScreen();
  local.set('filePath', isIos() ? phone.documentsFolder : phone.storageFolder);
  if (isIos()) phone.showStatusBar({ textColor: 'dark', background: '#fff' });
  phone.createShortcut(values['title'] ?? '');
  const android = { senderId: values['messaging_sender_id'] ?? '', icon: 'icon', iconColor: '#5F6060' };
  setTimeout(() => {
    phone.startPush(isAndroid() ? android : { badge: true }, {
      registered: (token) => local.set('fcmToken', token),
      received: (message) => (message.foreground ? receive(message) : open(message)),
      failed: (error) => console.error(error),
    });
  }, PUSH_STARTS_AFTER);
}

/** A message that arrives while the app is in front. */
function receive({ type, id, title, message }: PhoneMessage): void {
  store({ msgType: type, msgId: id, msgTitle: title, msg: message });
  if (signedIn()) click('notificationBtn');
  else if (type === 'ForgotPassword') click('forgotPasswordBtn');
}

/** A message that was tapped in the phone's tray. */
function open({ type: named, id, title, message }: PhoneMessage): void {
  const type = named || 'Chat';
  store({ msgType: type, msgId: id, msgWorkflowId: id, msgTitle: title, msg: message });
  if (!signedIn()) return;
  if (type === 'Workflow') click('workflowBtn');
  else if (type === 'Chat') click('chatPushBtn');
  else if (message) click('notificationBtn');
}
