import { inject } from '@angular/core';
import { catchError, map, Observable, of, switchMap, throwError } from 'rxjs';
import { Answer, Failure, hasErrors } from '../backend/answer';
import { isGone, mayHaveHappened } from '../backend/failure';
import { TextKey } from '../texts/dictionaries';
import { TextsService } from '../texts/texts.service';

/** The answer to a change. `gone` is set if somebody else has deleted the record. */
export type Changed = Answer & { gone?: true };

export type SaveChanges = ReturnType<typeof injectSaveChanges>;

/**
 * Saves a change to a stored record on top of its newest state: `read` asks for the record as it is now, and `write` sends it
 * with the user's changes, which `onNewest` puts on top. If it can't be read, or no longer exists, nothing is saved, and the
 * answer has an error that says so.
 */
export function injectSaveChanges() {
  const texts = inject(TextsService);
  const refused = (key: TextKey, more: Partial<Changed> = {}): Observable<Changed> =>
    of({ value: null, errors: [{ message: texts.translateLabel(key) }], ...more });
  return <R>(
    read: Observable<Answer<R | null | undefined>>,
    write: (newest: R) => Observable<Answer>,
  ): Observable<Changed> =>
    read.pipe(
      map((answer) => () => {
        if (hasErrors(answer)) return of(answer as Changed);
        return answer.value ? write(answer.value) : refused('CRUD.MESSAGES.RECORD_MISSING', { gone: true });
      }),
      catchError((reason: Failure) => {
        if (isGone(reason)) return of(() => refused('CRUD.MESSAGES.RECORD_MISSING', { gone: true }));
        // As nothing was sent yet, a lost answer doesn't mean that something may have been saved.
        return mayHaveHappened(reason) ? of(() => refused('CRUD.MESSAGES.NOT_READ')) : throwError(() => reason);
      }),
      switchMap((goOn) => goOn()),
    );
}
