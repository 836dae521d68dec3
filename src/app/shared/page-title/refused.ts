import { Answer, Failure } from '@core/backend/answer';
import { Session } from '@core/session/session.service';

/**
 * Signs the user out if a request of the page title is rejected with status 401. Every screen has a title, so this means that
 * the session has ended, whatever the error says.
 */
export function signOutWhenRefused(session: Session, reason: Answer | Failure): void {
  const { status } = reason as { status?: unknown };
  if (String(status) === '401' && session.isLoggedIn()) session.endLost();
}
