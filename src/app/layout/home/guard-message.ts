import { TextKey } from '@core/texts/dictionaries';

/** What a failed route guard left behind, as a text for the user: "timeout", or the answer with its errors as JSON. */
export function guardMessage(left: string, look: (key: TextKey) => string): string {
  if (left === 'timeout') return look('APP.MESSAGES.SERVICE_TIMEOUT_MSG');
  try {
    const message: unknown = JSON.parse(left).errors[0].message;
    if (message) return String(message);
  } catch {
    // No answer of the backend; the general text below says so.
  }
  return look('APP.MESSAGES.HTTP_COMUNICATION_ERROR');
}
