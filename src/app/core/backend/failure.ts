import { HttpErrorResponse } from '@angular/common/http';
import { HttpFailure } from './answer';

/** What is kept of a failed request: never its address, which can hold a password. */
export function toFailure({ status = 0, error }: Partial<HttpErrorResponse>, name: string): HttpFailure {
  return {
    status,
    name: 'HttpFailure',
    message: status ? `${name} was answered with status ${status}` : `${name} was not answered`,
    error: error && typeof error === 'object' && !(error instanceof Event) && !('text' in error) ? error : null,
  };
}
