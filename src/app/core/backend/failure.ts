import { HttpErrorResponse } from '@angular/common/http';
import { Answer, Failure, HttpFailure } from './answer';

/** What is kept of a failed request: never its address, which can hold a password. */
export function toFailure({ status = 0, error }: Partial<HttpErrorResponse>, name: string): HttpFailure {
  return {
    status,
    name: 'HttpFailure',
    message: status ? `${name} was answered with status ${status}` : `${name} was not answered`,
    error: error && typeof error === 'object' && !(error instanceof Event) && !('text' in error) ? error : null,
  };
}

/**
 * Whether what was sent may have been carried out though no sound answer came: the connection broke, time ran out, or
 * somebody between here and the backend gave up. A refusal by the backend itself is certain.
 */
export function mayHaveHappened(reason: Answer | Failure): boolean {
  if (typeof reason === 'string' || reason instanceof Error) return true;
  if (!('status' in reason) || typeof reason.status !== 'number') return false;
  // Only gateways answer with these two, whatever the form of their body.
  if (reason.status === 502 || reason.status === 504) return true;
  return (reason.status === 0 || reason.status >= 500) && !(reason as HttpFailure).error?.errors?.length;
}
