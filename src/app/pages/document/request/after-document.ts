import { defer, EMPTY, Observable, of, switchMap, throwError } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { DocumentReturnEvent } from '../forms/contract';

type Written = Extract<DocumentReturnEvent, { success: true }>;

/** Goes on once the document of a request is written. When the user has to mend it first, its form says so and nothing follows. */
export function afterDocument(
  write: () => Promise<DocumentReturnEvent>,
  next: (event: Written) => Observable<Answer>,
): Observable<Answer> {
  return defer(write).pipe(
    switchMap((event) => {
      if (event.success) return next(event);
      if (event.type !== 'service') return EMPTY;
      return event.res ? of(event.res) : throwError(() => event.content);
    }),
  );
}
