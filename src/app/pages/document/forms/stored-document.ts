import { Observable, tap } from 'rxjs';
import { Answer, Failure } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { filter, orderBy, text, top } from '@core/backend/query';
import { send } from '@core/backend/read';
import { isAsSent, soundAnswer, toDocumentFailure } from './calls';
import { DocumentFailure, DocumentReturnEvent, RequestFormData } from './contract';
import { Ask, DocumentStore } from './document-definition';
import { StoredRows } from './stored-rows';

/** How far the document of a request that doesn't exist yet has come. */
interface Progress<V> {
  id: number;
  /** The entries that it was made of; null when it may be out of use, so that nothing more can be built on it. */
  source: string | null;
  answer: Answer;
  rows: StoredRows<V>[];
  /** How many of the steps that follow the first write are done. */
  done: number;
}

/** A first write whose answer got lost. */
interface Doubt {
  sent: Record<string, unknown>;
  source: string;
}

/**
 * Reads a document, and stores it in several writes. When one of them fails, or the request after them, the next attempt goes
 * on from what is stored; after changed entries it first takes the stored document out of use.
 */
export class StoredDocument<V extends object> {
  private progress: Progress<V> | null = null;
  private doubt: Doubt | null = null;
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
      const source = sourceOf(values, data);
      if (this.doubt) await this.findLost(this.doubt);
      if (this.progress && this.progress.source !== source) await this.withdraw(this.progress);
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
    return this.setActive(id, false);
  }

  reopen(id: number): Promise<DocumentReturnEvent> {
    return this.setActive(id, true);
  }

  /** A new document is stored, or may be, and no request has taken it. */
  holdsStored(): boolean {
    return !!this.progress || !!this.doubt;
  }

  /** Nothing was stored yet, or just these entries. */
  isStored(values: V, data: RequestFormData): boolean {
    return !this.progress || this.progress.source === sourceOf(values, data);
  }

  /** A request points to the document from now on: the next save stores another one. */
  taken(): void {
    this.progress = null;
    this.doubt = null;
  }

  /** No request will follow: what is stored goes out of use. After a failure it can be tried again. */
  async giveUp(): Promise<DocumentFailure | null> {
    try {
      if (this.doubt) await this.findLost(this.doubt);
      if (this.progress) await this.withdraw(this.progress);
      return null;
    } catch (reason) {
      return toDocumentFailure(reason);
    }
  }

  private async create(values: V, { description }: RequestFormData, source: string): Promise<Progress<V>> {
    const { entity, body, workflow, firstStatus } = this.store;
    const DocStatus = workflow === 'at once' ? 'IP' : (firstStatus?.(values) ?? 'DR');
    const sent = { ...body(values, description), ...(workflow ? { DocStatus } : {}) };
    // A second document could be approved as well, and some take effect as a draft already: a rescue lowers the balance.
    const note = (reason: Failure) => (this.doubt = mayHaveHappened(reason) ? { sent, source } : null);
    return this.begun(await soundAnswer(this.post(entity, sent).pipe(tap({ error: note }))), source);
  }

  /** Goes on from the document in doubt, if it has arrived. Its description names its author. */
  private async findLost({ sent, source }: Doubt): Promise<void> {
    const { entity, searchEntity = entity, key } = this.store;
    const newest = await this.ask<Record<string, unknown>[]>({
      entity: searchEntity,
      query: [...filter(text('Description', String(sent['Description']))), ...orderBy(key, 'desc'), ...top(20)],
    });
    // The workflow notes its own next action.
    const { DocAction: _, ...entries } = sent;
    const value = newest?.find((stored) => isAsSent(stored, { ...entries, IsActive: true }));
    this.doubt = null;
    if (value) this.progress = this.begun({ value }, source);
  }

  private begun(answer: Answer, source: string): Progress<V> {
    const id = (answer.value as Record<string, number>)[this.store.key];
    return { id, source, answer, rows: this.rowsOf(id), done: 0 };
  }

  private async withdraw(progress: Progress<V>): Promise<void> {
    const note = (reason: Failure) => mayHaveHappened(reason) && (progress.source = null);
    await soundAnswer(this.write(progress.id, { IsActive: false }).pipe(tap({ error: note })));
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

  private write(id: number, body: object): Observable<Answer> {
    const { entity, updateEntity = entity, timeout } = this.store;
    return this.http.put(`${updateEntity}(${id})`, body, { system: 'zv', timeout });
  }

  private put(id: number, body: object): Promise<Answer> {
    return soundAnswer(this.write(id, body));
  }

  private setActive(id: number, IsActive: boolean): Promise<DocumentReturnEvent> {
    return outcome(async () => ({ res: await this.put(id, { IsActive }), record: id }));
  }
}

const sourceOf = (values: object, { description, attachments }: RequestFormData): string =>
  JSON.stringify([values, description, attachments]);

const rowsIn = <V>(values: V, { kind }: StoredRows<V>): readonly unknown[] => values[kind.of] as readonly unknown[];

const outcome = (write: () => Promise<{ res: Answer; record: number }>): Promise<DocumentReturnEvent> =>
  write().then((written) => ({ success: true, ...written }), toDocumentFailure);
