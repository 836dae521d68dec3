import { firstValueFrom, Observable } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { DocumentFailure } from './contract';

// Documents are read and written in several calls, of which the first that goes wrong ends the row.

/** The backend answered with errors. */
class Refusal {
  constructor(readonly answer: Answer) {}
}

/** The answer to a call; errors in it are thrown like a failure. */
export async function soundAnswer<A extends Answer>(call: Observable<A>): Promise<A> {
  const answer = await firstValueFrom(call);
  if (hasErrors(answer)) throw new Refusal(answer);
  return answer;
}

/** What `soundAnswer` has thrown, as a document tells it to its host. */
export const toDocumentFailure = (reason: unknown): DocumentFailure =>
  reason instanceof Refusal
    ? { success: false, type: 'service', res: reason.answer, content: null }
    : { success: false, type: 'service', res: null, content: reason as Failure };

/** A time is sent with its offset and comes back as the writer's clock showed it. */
const asText = (value: unknown): string => String(value ?? '').replace(/^(\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d).*/, '$1');

/** Whether a stored record is what was sent. Fields that are not read back, such as passwords, don't count. */
export const isAsSent = (stored: Record<string, unknown>, sent: object): boolean =>
  Object.entries(sent).every(([name, value]) => !(name in stored) || asText(stored[name]) === asText(value));
