import { Observable } from 'rxjs';
import { Answer } from './answer';
import { CallOptions, HttpClientService } from './http-client.service';

/**
 * A read of the backend as data; of the firm's entities ("zv") unless it says otherwise. T is the `value` of its answer, with
 * the fields in use: `const getOrgs = (): Read<{ AD_Org_ID: number; Name: string }[]> => …`.
 */
export interface Read<T = unknown> extends Pick<CallOptions, 'query' | 'system' | 'timeout'> {
  entity: string;
  /** Never set: it only carries the type from where a read is written to where its answer is used. */
  readonly answers?: T;
}

export const send = <T>(http: HttpClientService, { entity, ...options }: Read<T>): Observable<Answer<T>> =>
  http.odata<T>(entity, { system: 'zv', ...options });
