import { Answer, Failure } from '@core/backend/answer';
import { Session } from '@core/session/session.service';

/** Every screen has a title, so a session whose title may not ask any more is over, whatever the refusal calls itself. */
export function signOutWhenRefused(session: Session, reason: Answer | Failure): void {
  const { status } = reason as { status?: unknown };
  if (String(status) === '401' && session.isLoggedIn()) session.endLost();
}
