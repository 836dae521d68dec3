import { Observable } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { soundAnswer, toDocumentFailure } from './calls';
import { DocumentReturnEvent, RequestFormData } from './contract';
import { Ask, DocumentStore } from './document-definition';
import { StoredRows } from './stored-rows';

/** How far the document of a request that doesn't exist yet has come. */
interface Progress<V> {
  id: number;
  /** What it was made of. */
  source: string;
  answer: Answer;
  rows: StoredRows<V>[];
  /** How many of the steps that follow the first write are done. */
  done: number;
}

/**
 * Reads a document, and stores it in several writes. When one of them fails, or the request after them, the next attempt goes
 * on from what is stored; after changed entries it first takes the stored document out of use.
 */
export class StoredDocument<V extends object> {
  private progress: Progress<V> | null = null;
  /** The rows of the document that was read. */
  private rows: StoredRows<V>[] = [];

  readonly ask: Ask = async (read) => (await soundAnswer(send(this.http, read))).value;

  constructor(
    private readonly http: HttpClientService,
    private readonly app: AppService,
    private readonly store: DocumentStore<V, unknown>,
  ) {}

  /** Null when there is no such document. */
  async read(id: number): Promise<{ values: Partial<V>; status?: string } | null> {
    const rows = (this.rows = this.rowsOf(id));
    const [records, ...lists] = await Promise.all([this.ask(this.store.read(id)), ...rows.map((kind) => kind.load())]);
    const record = records?.[0] as { DocStatus?: string } | undefined;
    if (!record) return null;
    const children = Object.fromEntries(rows.map(({ kind }, at) => [kind.of, lists[at]]));
    return { values: { ...(await this.store.fill(record, this.ask)), ...children }, status: record.DocStatus };
  }

  async save(values: V, data: RequestFormData): Promise<DocumentReturnEvent> {
    const { withRequest, body } = this.store;
    if (withRequest) {
      const all = withRequest.body({ ...body(values, data.description), DocStatus: 'IP' }, data);
      return { success: true, type: 'no-request', call: this.post(withRequest.entity, all) };
    }
    return outcome(async () => {
      const source = JSON.stringify([values, data.description, data.attachments]);
      if (this.progress && this.progress.source !== source) await this.withdraw(this.progress.id);
      const progress = (this.progress ??= await this.create(values, data, source));
      for (const step of this.stepsAfter(progress, values, data).slice(progress.done)) {
        await step();
        progress.done++;
      }
      return { res: progress.answer, record: progress.id };
    });
  }

  update(id: number, DocStatus: string, values: V, { description }: RequestFormData): Promise<DocumentReturnEvent> {
    const body = this.store.updateBody?.(values) ?? { ...this.store.body(values, description), DocStatus };
    return outcome(async () => {
      const res = await this.put(id, body);
      for (const rows of this.rows) if (await rows.write(rowsIn(values, rows))) await rows.reread();
      return { res, record: id };
    });
  }

  close(id: number): Promise<DocumentReturnEvent> {
    return outcome(async () => ({ res: await this.put(id, { IsActive: false }), record: id }));
  }

  /** The request has taken the document, or the user has given it up. */
  forget(): void {
    this.progress = null;
  }

  private async create(values: V, { description }: RequestFormData, source: string): Promise<Progress<V>> {
    const { entity, key, body, workflow, firstStatus } = this.store;
    const status = workflow ? { DocStatus: workflow === 'at once' ? 'IP' : (firstStatus?.(values) ?? 'DR') } : {};
    const answer = await soundAnswer(this.post(entity, { ...body(values, description), ...status }));
    const id = (answer.value as Record<string, number>)[key];
    return { id, source, answer, rows: this.rowsOf(id), done: 0 };
  }

  private async withdraw(id: number): Promise<void> {
    await this.put(id, { IsActive: false });
    this.progress = null;
  }

  private stepsAfter(
    { id, rows }: Progress<V>,
    values: V,
    { attachments, tableID }: RequestFormData,
  ): (() => Promise<unknown>)[] {
    const { workflow } = this.store;
    const files = workflow ? attachments : [];
    return [
      ...files.map((file) => () => soundAnswer(this.app.sendFiles(tableID!, id, [file], 'File_Name', 'File_Content'))),
      ...rows.map((kind) => () => kind.write(rowsIn(values, kind))),
      ...(workflow === true ? [() => this.put(id, { DocStatus: 'IP' })] : []),
    ];
  }

  private rowsOf(id: number): StoredRows<V>[] {
    return (this.store.rows ?? []).map((kind) => new StoredRows(this.http, kind, { key: this.store.key, id }));
  }

  private post(entity: string, body: object): Observable<Answer> {
    return this.http.odataPost(entity, body, { system: 'zv', timeout: this.store.timeout });
  }

  private put(id: number, body: object): Promise<Answer> {
    const { entity, updateEntity = entity, timeout } = this.store;
    return soundAnswer(this.http.put(`${updateEntity}(${id})`, body, { system: 'zv', timeout }));
  }
}

const rowsIn = <V>(values: V, { kind }: StoredRows<V>): readonly unknown[] => values[kind.of] as readonly unknown[];

const outcome = (write: () => Promise<{ res: Answer; record: number }>): Promise<DocumentReturnEvent> =>
  write().then((written) => ({ success: true, ...written }), toDocumentFailure);
