import { firstValueFrom, Observable } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { HttpClientService } from '@core/backend/http-client.service';
import { DocumentReturnEvent, RequestFormData } from './contract';
import { DocumentEntity } from './form-spec';

const SYSTEM = { system: 'zv' };

/** How far the document of a request that doesn't exist yet has come. */
interface Kept {
  id: number;
  /** What it was made of. */
  source: string;
  last: Answer;
  /** How many of the writes that follow the first one are done. */
  done: number;
}

/** The backend answered with errors. */
class Refused {
  constructor(readonly answer: Answer) {}
}

/**
 * Stores a document in several writes. When one of them fails, or the request after them, the next attempt goes on from
 * what is stored; after changed entries it first takes the stored document out of use.
 */
export class StoredDocument<V extends object> {
  private kept: Kept | null = null;

  constructor(
    private readonly http: HttpClientService,
    private readonly app: AppService,
    private readonly store: DocumentEntity<V, any>,
  ) {}

  save(values: V, data: RequestFormData): Promise<DocumentReturnEvent> {
    return outcome(async () => {
      const source = JSON.stringify([values, data.description, data.attachments]);
      if (this.kept && this.kept.source !== source) await this.withdraw(this.kept.id);
      const kept = (this.kept ??= await this.create(values, data, source));
      for (const write of this.following(kept.id, values, data).slice(kept.done)) {
        kept.last = await answerTo(write);
        kept.done++;
      }
      return { res: kept.last, record: kept.id };
    });
  }

  update(id: number, status: string, values: V, { description }: RequestFormData): Promise<DocumentReturnEvent> {
    const body = { ...this.store.body(values, description), ...this.withStatus(status) };
    return outcome(async () => ({ res: await answerTo(this.put(id, body)), record: id }));
  }

  close(id: number): Promise<DocumentReturnEvent> {
    return outcome(async () => ({ res: await answerTo(this.put(id, { IsActive: false })), record: id }));
  }

  /** The request has taken the document, or the user has given it up. */
  forget(): void {
    this.kept = null;
  }

  private async create(values: V, { description }: RequestFormData, source: string): Promise<Kept> {
    const { entity, key, body } = this.store;
    const record = { ...body(values, description), ...this.withStatus('DR') };
    const last = await answerTo(this.http.odataPost<Record<string, number>>(entity, record, SYSTEM));
    return { id: last.value[key], source, last, done: 0 };
  }

  private async withdraw(id: number): Promise<void> {
    await answerTo(this.put(id, { IsActive: false }));
    this.kept = null;
  }

  /** The writes after the first one, in their order. Nothing is sent before somebody subscribes. */
  private following(id: number, values: V, { attachments = [], tableID }: RequestFormData): Observable<Answer>[] {
    const { key, rows, workflow } = this.store;
    const files = workflow ? attachments : [];
    return [
      ...files.map((file) => this.app.sendFiles(tableID!, id, [file], 'File_Name', 'File_Content')),
      ...(rows?.(values) ?? []).map(({ entity, body }) => this.http.odataPost(entity, { ...body, [key]: id }, SYSTEM)),
      ...(workflow ? [this.put(id, this.withStatus('IP'))] : []),
    ];
  }

  private withStatus(status: string): object {
    return this.store.workflow ? { DocStatus: status } : {};
  }

  private put(id: number, body: object): Observable<Answer> {
    return this.http.put(`${this.store.entity}(${id})`, body, SYSTEM);
  }
}

async function answerTo<T>(request: Observable<Answer<T>>): Promise<Answer<T>> {
  const answer = await firstValueFrom(request);
  if (hasErrors(answer)) throw new Refused(answer);
  return answer;
}

async function outcome(write: () => Promise<{ res: Answer; record: number }>): Promise<DocumentReturnEvent> {
  try {
    return { success: true, ...(await write()) };
  } catch (reason) {
    const refused = reason instanceof Refused;
    return {
      success: false,
      type: 'service',
      res: refused ? reason.answer : null,
      content: refused ? null : (reason as Failure),
    };
  }
}
