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
