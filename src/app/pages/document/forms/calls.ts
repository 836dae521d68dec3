import { firstValueFrom, Observable } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { DocumentFailure } from './contract';

// Documents are read and saved by several requests in a row. The first one that fails ends the sequence.

/** Thrown when an answer contains errors, or when the portal itself has a reason to send nothing. */
export class Refusal {
  constructor(readonly answer: Answer) {}
}

/** Waits for an answer. If it contains errors, these are thrown like a failure. */
export async function soundAnswer<A extends Answer>(call: Observable<A>): Promise<A> {
  const answer = await firstValueFrom(call);
  if (hasErrors(answer)) throw new Refusal(answer);
  return answer;
}

/** Converts an error thrown by `soundAnswer` to the event that a document emits. */
export const toDocumentFailure = (reason: unknown): DocumentFailure =>
  reason instanceof Refusal
    ? { success: false, type: 'service', res: reason.answer, content: null }
    : { success: false, type: 'service', res: null, content: reason as Failure };

/** Makes stored and sent times comparable: they are sent with an offset, but come back as local time without one. */
const asText = (value: unknown): string => String(value ?? '').replace(/^(\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d).*/, '$1');

/** A field of a stored record. A reference may only have been read as the record that it leads to, which has its id. */
function storedValue(stored: Record<string, unknown>, name: string): unknown {
  if (name in stored) return stored[name];
  const linked = stored[`${name}_Ex`] as object | null | undefined;
  return linked && Object.entries(linked).find(([key]) => key.endsWith('_ID'))?.[1];
}

/** Whether a stored record has the values that were sent. Fields that can't be read back, such as passwords, are ignored. */
export const isAsSent = (stored: Record<string, unknown>, sent: object): boolean =>
  Object.entries(sent).every(([name, value]) => {
    const now = storedValue(stored, name);
    return now === undefined || asText(now) === asText(value);
  });
