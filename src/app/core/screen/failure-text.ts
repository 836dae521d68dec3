import { Failure, HttpFailure, isOauthError, ServiceError, ServiceErrorEnvelope } from '../backend/answer';
import { TextKey } from '../texts/dictionaries';

export type Look = (key: TextKey) => string;

export const own = (message: string, type: string, code: string): ServiceError => ({ message, type, code });

/** The backend's own errors: in the failure's body, or in the failure itself if an upload was refused. */
export function errorsOf(failure: Failure): ServiceError[] {
  if (typeof failure === 'string' || failure instanceof Error) return [];
  if ('error' in failure) return usable(failure.error?.errors);
  return usable((failure as ServiceErrorEnvelope).errors ?? [failure as ServiceError]);
}

export const usable = (errors: readonly ServiceError[] | null | undefined): ServiceError[] =>
  Array.isArray(errors) ? errors.filter((error) => error?.message) : [];

/** The backend's errors if it has refused an upload: the failure is then only the answer's body. */
export function uploadErrorsOf(failure: Failure): ServiceError[] | null {
  const { status, errors } = failure as { status?: unknown; errors?: ServiceError[] };
  return status === undefined && errors?.length ? errors : null;
}

/** Whether the backend no longer accepts the session. */
export function endsSession(failure: Failure): boolean {
  const refusals = uploadErrorsOf(failure);
  return refusals ? refusals[0].status === '401' : (failure as HttpFailure).status === 401 && isOauthError(failure);
}

/** Gives failures without any answer the name of a lost connection. */
export const named = (failure: Failure): Failure =>
  (failure as HttpFailure).status === 0 && (failure as HttpFailure).name !== 'ConnectionProblem'
    ? { ...(failure as HttpFailure), name: 'ConnectionProblem' }
    : failure;

/** The error to show for a failure about which the backend says nothing. */
export function generalText(failure: Failure, look: Look): ServiceError {
  const id = 'com.zv.tessera.app';
  const { name, message } = typeof failure === 'string' ? { name: '', message: failure } : (failure as HttpFailure);
  if (message?.includes('TimeoutError')) return own(look('APP.MESSAGES.SERVICE_TIMEOUT_MSG'), id, '003');
  if (name === 'ConnectionProblem') return own(look('APP.MESSAGES.NO_CONNECTION'), id, '005');
  if (name === 'MissingFile') return own(look('APP.MESSAGES.PART_MISSING'), id, '004');
  if ((failure as HttpFailure).status === 413) return own(look('APP.MESSAGES.FILES_TOO_LARGE'), id, '004');
  return own(look('APP.MESSAGES.HTTP_COMUNICATION_ERROR'), id, '004');
}

/** Why something failed, in the backend's words if there are any, otherwise in general ones. */
export function reasonsOf(failure: Failure, look: Look): string[] {
  const errors = errorsOf(failure);
  return (errors.length ? errors : [generalText(failure, look)]).map(({ message }) => message);
}
