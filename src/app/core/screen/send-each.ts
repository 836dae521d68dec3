import { catchError, defaultIfEmpty, filter, from, map, mergeMap, Observable, of, takeWhile, toArray } from 'rxjs';
import { Answer, Failure, hasErrors } from '../backend/answer';
import { mergeAnswers } from './merge-answers';

/** How the request for one of several records ended: answered, soundly or with errors, or failed. */
export interface Outcome<T, V = unknown> {
  item: T;
  answer?: Answer<V>;
  failure?: Failure;
}

export const isDone = ({ answer }: Outcome<unknown>): boolean => !!answer && !hasErrors(answer);
/** Refused by the backend, so that nothing has changed; of a failed request nobody knows. */
export const isRefused = ({ answer }: Outcome<unknown>): boolean => hasErrors(answer);

/** About as many as a browser sends to one server. More would wait in the browser while their time runs out. */
const UNDER_WAY = 6;

/**
 * One request for each record, begun in their order and a few at a time. The answer comes when all have ended: its value tells
 * each one's own outcome, in the same order, so that a retry can leave out what is done, and its errors and messages are those
 * of all answers.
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
    // A request ends without any outcome when the session has ended: the rest isn't sent, and nobody is left to tell.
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
