/** What every answer of the backend carries beside its value. */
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
 * A request that got an answer outside 2xx, or none (status 0). It names no address: that of a grant carries the
 * password, and failures are written to the console and to storage.
 */
export interface HttpFailure {
  status: number;
  name: string;
  message: string;
  error: ServiceErrorEnvelope | null;
}

/**
 * How a request can fail. A time-out is the text "TimeoutError#" and what was asked for; that of an upload is an
 * Error with the message "TimeoutError". A refused upload fails with the envelope of its answer.
 */
export type Failure = HttpFailure | string | Error | ServiceErrorEnvelope | ServiceError;

export const hasErrors = (answer: Partial<Answer> | null | undefined): boolean => !!answer?.errors?.length;

/** Whether the backend refused the token itself, and not just this call. */
export function isOauthError(failure: unknown): boolean {
  const type = (failure as HttpFailure | null)?.error?.errors?.[0]?.type;
  return typeof type === 'string' && type.includes('oauth');
}
