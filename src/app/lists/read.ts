import { Observable } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { CallOptions, HttpClientService } from '@core/backend/http-client.service';

/** A read of the backend as data: what a definition asks for. The firm's entities ("zv") unless it says otherwise. */
export interface Read extends Pick<CallOptions, 'query' | 'system' | 'timeout'> {
  entity: string;
}

export const send = (http: HttpClientService, { entity, ...options }: Read): Observable<Answer> =>
  http.odata(entity, { system: 'zv', ...options });
