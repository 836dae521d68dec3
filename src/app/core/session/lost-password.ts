import { Answer, Failure } from '../backend/answer';
import { mayHaveHappened } from '../backend/failure';
import { Screen } from '../screen/screen';

/**
 * For a form that changes a password: returns what to do after each failure. Once an answer got lost, the new password may be
 * valid already. The next attempt is then refused, as the old password is wrong, so the user has to be told.
 */
export function tellLostPassword(): (screen: Screen, reason: Answer | Failure) => void {
  let lost = false;
  return (screen, reason) => {
    lost ||= mayHaveHappened(reason);
    if (lost) screen.tell('warning', 'LOGIN.PASSWORD_MAY_BE_VALID');
  };
}
