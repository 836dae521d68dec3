/** An answer of the backend: the value, and what every answer can carry beside it. */
export interface Answer<T = unknown> {
  value: T;
  errors?: ServiceError[] | null;
  messages?: ServiceMessage[] | null;
  '@odata.count'?: number;
}

export interface ErrorDetail {
  message: string;
  type?: string;
  code?: string;
  moreInfo?: string;
}

export interface ServiceError extends ErrorDetail {
  status?: string;
  date?: string;
  details?: ErrorDetail[];
}

export interface ServiceMessage {
  type: 'S' | 'I' | 'W' | 'E';
  text: string;
  style?: string;
}

export interface ServiceErrorEnvelope {
  errors: ServiceError[];
  messages?: ServiceMessage[];
}

/**
 * A request that failed: its status wasn't 2xx, or there was no answer (status 0). It never contains the request's address,
 * because that of a sign-in holds the password and failures are logged and stored.
 */
export interface HttpFailure {
  status: number;
  name: string;
  message: string;
  error: ServiceErrorEnvelope | null;
}

/**
 * All forms in which a request can fail. A time-out is the text "TimeoutError#" with the requested entity; for an upload it is
 * an Error with the message "TimeoutError". An upload that the backend refuses fails with the body of the answer.
 */
export type Failure = HttpFailure | string | Error | ServiceErrorEnvelope | ServiceError;

export const hasErrors = (answer: Partial<Answer> | null | undefined): boolean => !!answer?.errors?.length;

/** Whether the backend rejected the token itself, not just this request. */
export function isOauthError(failure: unknown): boolean {
  const type = (failure as HttpFailure | null)?.error?.errors?.[0]?.type;
  return typeof type === 'string' && type.includes('oauth');
}
