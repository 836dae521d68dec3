import { defer, EMPTY, Observable, of, switchMap, throwError } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { DocumentReturnEvent } from '../forms/contract';

export type Written = Extract<DocumentReturnEvent, { success: true }>;
export type Refused = Exclude<DocumentReturnEvent, Written>;

/** Goes on once the document of a request is written. What the user has to mend in it is for `refused`. */
export function afterDocument(
  write: () => Promise<DocumentReturnEvent>,
  next: (event: Written) => Observable<Answer>,
  refused: (event: Refused) => void,
): Observable<Answer> {
  return defer(write).pipe(
    switchMap((event) => {
      if (event.success) return next(event);
      if (event.type === 'service') return event.res ? of(event.res) : throwError(() => event.content);
      refused(event);
      return EMPTY;
    }),
  );
}
