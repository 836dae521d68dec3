import { catchError, defaultIfEmpty, filter, from, map, mergeMap, Observable, of, takeWhile, toArray } from 'rxjs';
import { Answer, Failure, hasErrors } from '../backend/answer';
import { mergeAnswers } from './merge-answers';

/** Result of the request for one record: an answer, with or without errors, or a failure. */
export interface Outcome<T, V = unknown> {
  item: T;
  answer?: Answer<V>;
  failure?: Failure;
}

export const isDone = ({ answer }: Outcome<unknown>): boolean => !!answer && !hasErrors(answer);
/** Whether the backend refused the request, so that nothing has changed. After a failure that isn't certain. */
export const isRefused = ({ answer }: Outcome<unknown>): boolean => hasErrors(answer);

/**
 * How many requests run at a time. Browsers hardly send more to one server; the others would wait in the browser while their
 * time-outs run.
 */
const UNDER_WAY = 6;

/**
 * Sends a request for each record, a few at a time, and answers when all have ended. The value has the outcome of each one in
 * the given order, so that a retry can leave out those that succeeded. Errors and messages are merged.
 */
export function sendEach<T, V = unknown>(
  items: readonly T[],
  request: (item: T) => Observable<Answer<V>>,
): Observable<Answer<Outcome<T, V>[]> & { failures: Failure[] }> {
  const all = [...items];
  const sendOne = (item: T, place: number) =>
    request(item).pipe(
      map((answer): Outcome<T, V> => ({ item, answer })),
      catchError((failure: Failure) => of<Outcome<T, V>>({ item, failure })),
      map((outcome) => ({ outcome, place })),
      defaultIfEmpty(null),
    );
  return from(all).pipe(
    mergeMap(sendOne, UNDER_WAY),
    // A request that completes without an outcome means that the session has ended. The rest isn't sent, and nobody needs the
    // result.
    takeWhile((ended) => ended !== null),
    toArray(),
    filter((ended) => ended.length === all.length),
    map((ended) => ended.sort((a, b) => a.place - b.place).map(({ outcome }) => outcome)),
    map((value) => ({
      value,
      ...mergeAnswers(value.map(({ answer }) => answer)),
      failures: value.flatMap(({ failure }) => failure ?? []),
    })),
  );
}
