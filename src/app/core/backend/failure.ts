import { HttpErrorResponse } from '@angular/common/http';
import { catchError, Observable, of, throwError } from 'rxjs';
import { Answer, Failure, HttpFailure } from './answer';

/** Converts a failed request. Its address is left out, because it can contain a password. */
export function toFailure({ status = 0, error }: Partial<HttpErrorResponse>, name: string): HttpFailure {
  return {
    status,
    name: 'HttpFailure',
    message: status ? `${name} was answered with status ${status}` : `${name} was not answered`,
    error: error && typeof error === 'object' && !(error instanceof Event) && !('text' in error) ? error : null,
  };
}

/**
 * Whether a request may have been carried out although no proper answer came: the connection broke, it timed out, or a gateway
 * gave up. When the backend itself refuses a request, it certainly wasn't carried out.
 */
export function mayHaveHappened(reason: Answer | Failure): boolean {
  if (typeof reason === 'string' || reason instanceof Error) return true;
  if (!('status' in reason) || typeof reason.status !== 'number') return false;
  // Only gateways answer with these two statuses, so the body doesn't matter.
  if (reason.status === 502 || reason.status === 504) return true;
  return (reason.status === 0 || reason.status >= 500) && !(reason as HttpFailure).error?.errors?.length;
}

/** Whether the backend has answered that a record doesn't exist. */
export const isGone = (reason: unknown): boolean => (reason as Partial<HttpFailure> | null)?.status === 404;

/** For a deletion: a record that somebody else has deleted already counts as deleted. */
export const orGone = <T>(deletion: Observable<Answer<T | null>>): Observable<Answer<T | null>> =>
  deletion.pipe(catchError((reason: Failure) => (isGone(reason) ? of({ value: null }) : throwError(() => reason))));
