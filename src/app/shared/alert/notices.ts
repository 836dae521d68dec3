import { Failure, HttpFailure, ServiceError } from '@core/backend/answer';
import { errorsOf, generalText, Look, own, usable } from '@core/screen/failure-text';
import { TextKey } from '@core/texts/dictionaries';

/** An error as the alert panel shows it, with or without details. */
export interface ErrorNotice {
  /** Identifies the notice, so that it keeps its place and its open details while others come and go. */
  source: unknown;
  error: ServiceError;
  expandable: boolean;
}

/** The failure of a token request. Its body has the fields that OAuth 2 defines. */
export interface SignInFailure extends Omit<HttpFailure, 'error'> {
  error: { error?: string; error_description?: string } | null;
}

/** Notices for the errors of an answer. Errors without more information have no details to open. */
export function ofErrors(errors: readonly ServiceError[] | null, look: Look): ErrorNotice[] {
  const told = usable(errors).map((error) => ({
    source: error,
    error,
    expandable: typeof error.moreInfo === 'string',
  }));
  return told.length || !errors?.length
    ? told
    : [{ source: errors[0], error: generalText('', look), expandable: false }];
}

/** Notices for a failed request: the backend's own errors, or otherwise a general text. There is always at least one. */
export function ofFailure(failure: Failure | null, moreInfo: string, look: Look): ErrorNotice[] {
  if (!failure) return [];
  const told = errorsOf(failure).map((error) => ({
    source: error,
    error: { ...error, moreInfo: error.moreInfo || moreInfo },
    expandable: true,
  }));
  return told.length
    ? told
    : [{ source: failure, error: { ...generalText(failure, look), moreInfo }, expandable: true }];
}

const signInTexts: [matches: (body: { error?: string; error_description?: string }) => boolean, TextKey, string][] = [
  [(body) => body.error_description === 'invalid_credentials', 'LOGIN.BAD_CREDENTIALS', '014'],
  [(body) => body.error_description === 'user_without_role', 'LOGIN.USER_WITHOUT_ROLE', '015'],
  [(body) => body.error === 'unauthorized_client', 'LOGIN.INVALID_CREDENTIALS', '004'],
];

export function ofSignIn(failure: SignInFailure | null, now: string, moreInfo: string, look: Look): ErrorNotice[] {
  if (!failure) return [];
  if (failure.status === 0) return ofFailure(failure as HttpFailure, moreInfo, look);
  const [, key, code] = signInTexts.find(([matches]) => matches(failure.error ?? {})) ?? [];
  const error = key
    ? own(look(key), 'com.zv.tessera.oauth2', code!)
    : own(look('APP.MESSAGES.HTTP_ERROR'), 'com.zv.tessera.app', '003');
  return [{ source: failure, error: { ...error, date: now, moreInfo }, expandable: true }];
}

/** The entity whose request timed out, if the failure names it: "AppMenus" for "TimeoutError#AppMenus". */
export const timedOutRead = (failure: Failure | null): string | undefined =>
  typeof failure === 'string' && failure.startsWith('TimeoutError#') ? failure.slice(13) : undefined;

/** Removes one error from a failure, because the user has closed it. Null if none is left. */
export function withoutError(failure: Failure | null, source: unknown): Failure | null {
  if (!failure || failure === source) return null;
  const errors = errorsOf(failure);
  const rest = errors.filter((error) => error !== source);
  if (rest.length === errors.length) return failure;
  return rest.length ? { errors: rest } : null;
}
