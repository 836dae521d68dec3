import { defer, EMPTY, Observable, of, switchMap, throwError } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { DocumentReturnEvent } from '../forms/contract';

type Written = Extract<DocumentReturnEvent, { success: true }>;

/**
 * Saves a request's document and then continues with `next`. If the document has errors, its form shows them and nothing else
 * happens.
 */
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
