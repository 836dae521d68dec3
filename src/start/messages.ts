import { local, SessionKey, session } from '@core/storage/storage';
import { decoded } from '@core/values/page';

/** A push message as the screens take it over, in session storage. */
export type HandedMessage = Partial<
  Record<Extract<SessionKey, 'msgType' | 'msgId' | 'msgWorkflowId' | 'msgTitle' | 'msg'>, string | undefined>
>;

/** Hidden links that the screens own; a click on one makes its screen act on what is stored. */
export type HandOff =
  | 'notificationBtn'
  | 'workflowBtn'
  | 'chatPushBtn'
  | 'forgotPasswordBtn'
  | 'browserDeviceBtn'
  | 'browserDeviceErrorBtn';

export function store(message: HandedMessage): void {
  const kept = local.get('access_token') ? message : withoutText(message);
  Object.entries(kept).forEach(([key, value]) => session.set(key as keyof HandedMessage, value ?? ''));
}

/**
 * While nobody is signed in, whoever comes next would read what is stored. A number is enough to open the message later, as
 * the backend gives notes and activities only to their reader. A chat shows by itself what is unread.
 */
function withoutText({ msgType, msgId, msgWorkflowId }: HandedMessage): HandedMessage {
  if (msgType === 'Chat') return {};
  if (msgType === 'Workflow') return { msgType, msgWorkflowId: msgWorkflowId || msgId };
  return { msgType: msgType === 'ForgotPassword' ? msgType : 'Notification', msgId };
}

/** A screen that is not open has no link on the page; its message stays stored until it opens. */
export function click(link: HandOff): void {
  document.getElementById(link)?.click();
}

export const signedIn = (): boolean => session.get('logged') === 'true';

/** The message that an address names, as that of a tapped notification does: "#/login?type=Workflow&id=17". */
export function messageOf(address: string): HandedMessage | null {
  const named = /^type=(.*)&id=(.*)$/.exec((address.split('?')[1] ?? '').split('&').slice(0, 2).join('&'));
  if (!named) return null;
  const [type, id] = named.slice(1).map(decoded);
  return type === 'Workflow' ? { msgType: type, msgWorkflowId: id } : { msgType: type, msgId: id };
}
