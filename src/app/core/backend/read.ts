import { map, Observable } from 'rxjs';
import { removeExtraWhiteSpaces } from '../values/lists';
import { Answer, hasErrors } from './answer';
import { CallOptions, HttpClientService } from './http-client.service';

/**
 * A GET request as plain data, which `send` or a screen carries out. T is the type of the answer's `value`, with the fields
 * that the portal uses: `const getOrgs = (): Read<{ AD_Org_ID: number; Name: string }[]> => …`. By default it goes to the
 * firm's entities ("zv").
 */
export interface Read<T = unknown> extends Pick<CallOptions, 'query' | 'system' | 'timeout'> {
  entity: string;
  /** Converts the received answer to T, if the backend sends something else. Use `mapRead` to set it. */
  readonly convert?: (received: Answer<unknown>) => T;
}

/**
 * Derives a request whose value is converted: `mapRead(getContracts(), ([first]) => first?.Lt_Contracts)`. Answers with errors
 * or without a value aren't converted.
 */
export const mapRead = <T, U>(read: Read<T>, change: (value: T, answer: Answer<unknown>) => U): Read<U> => ({
  ...read,
  convert: (received) => change(read.convert ? read.convert(received) : (received.value as T), received),
});

/**
 * Derives a request for a list that reduces repeated blanks in its texts to one, as some of the backend's systems pad names.
 */
export const tidied = <T>(read: Read<T[]>): Read<T[]> => mapRead(read, removeExtraWhiteSpaces);

export function send<T>(http: HttpClientService, { entity, convert, ...options }: Read<T>): Observable<Answer<T>> {
  const request = http.odata<T>(entity, { system: 'zv', ...options });
  if (!convert) return request;
  const usable = (answer: Answer<T>) => !hasErrors(answer) && answer?.value !== null && answer?.value !== undefined;
  return request.pipe(map((answer) => (usable(answer) ? { ...answer, value: convert(answer) } : answer)));
}
