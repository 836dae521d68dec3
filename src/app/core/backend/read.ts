import { map, Observable } from 'rxjs';
import { removeExtraWhiteSpaces } from '../values/lists';
import { Answer, hasErrors } from './answer';
import { CallOptions, HttpClientService } from './http-client.service';

/**
 * A read of the backend as data; of the firm's entities ("zv") unless it says otherwise. T is the `value` of its answer, with
 * the fields in use: `const getOrgs = (): Read<{ AD_Org_ID: number; Name: string }[]> => …`.
 */
export interface Read<T = unknown> extends Pick<CallOptions, 'query' | 'system' | 'timeout'> {
  entity: string;
  /** Makes T of what was received, where the two differ; see `mapRead`. */
  readonly convert?: (received: Answer<unknown>) => T;
}

/**
 * The same request with its value in another form: `mapRead(getContracts(), ([first]) => first?.Lt_Contracts)`. An answer
 * without a value, or with errors, stays as it is.
 */
export const mapRead = <T, U>(read: Read<T>, change: (value: T, answer: Answer<unknown>) => U): Read<U> => ({
  ...read,
  convert: (received) => change(read.convert ? read.convert(received) : (received.value as T), received),
});

/** The same list, each run of blanks in its texts made one: several of the backend's systems pad their names. */
export const tidied = <T>(read: Read<T[]>): Read<T[]> => mapRead(read, removeExtraWhiteSpaces);

export function send<T>(http: HttpClientService, { entity, convert, ...options }: Read<T>): Observable<Answer<T>> {
  const request = http.odata<T>(entity, { system: 'zv', ...options });
  if (!convert) return request;
  const usable = (answer: Answer<T>) => !hasErrors(answer) && answer?.value !== null && answer?.value !== undefined;
  return request.pipe(map((answer) => (usable(answer) ? { ...answer, value: convert(answer) } : answer)));
}
