import { TextKey } from '@core/texts/dictionaries';

/**
 * Converts what a failed route guard has stored to a message for the user. It is "timeout", or the answer with its errors as
 * JSON.
 */
export function guardMessage(left: string, look: (key: TextKey) => string): string {
  if (left === 'timeout') return look('APP.MESSAGES.SERVICE_TIMEOUT_MSG');
  try {
    const message: unknown = JSON.parse(left).errors[0].message;
    if (message) return String(message);
  } catch {
    // Not an answer of the backend, so the general text below is used.
  }
  return look('APP.MESSAGES.HTTP_COMUNICATION_ERROR');
}
