import { catchError, forkJoin, map, Observable, of } from 'rxjs';
import { Answer, Failure, hasErrors } from '../backend/answer';
import { mergeAnswers } from './merge-answers';

/** How the request for one of several records ended: answered, soundly or with errors, or failed. */
export interface Outcome<T> {
  item: T;
  answer?: Answer;
  failure?: Failure;
}

export const isDone = ({ answer }: Outcome<unknown>): boolean => !!answer && !hasErrors(answer);
/** Refused by the backend, so that nothing has changed; of a failed request nobody knows. */
export const isRefused = ({ answer }: Outcome<unknown>): boolean => hasErrors(answer);

/**
 * One request for each record, all at once. The answer comes when all have ended: its value tells each one's own outcome, so
 * that a retry can leave out what is done, and its errors and messages are those of all answers.
 */
export function sendEach<T>(
  items: readonly T[],
  request: (item: T) => Observable<Answer>,
): Observable<Answer<Outcome<T>[]> & { failures: Failure[] }> {
  const sent = items.map((item) =>
    request(item).pipe(
      map((answer): Outcome<T> => ({ item, answer })),
      catchError((failure: Failure) => of<Outcome<T>>({ item, failure })),
    ),
  );
  const all = sent.length ? forkJoin(sent) : of<Outcome<T>[]>([]);
  return all.pipe(
    map((value) => ({
      value,
      failures: value.flatMap(({ failure }) => failure ?? []),
      ...mergeAnswers(value.map(({ answer }) => answer)),
    })),
  );
}
