import { defer, map, Observable, of, tap } from 'rxjs';
import { Answer, Failure } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { filter, orderBy, text, top } from '@core/backend/query';
import { send } from '@core/backend/read';
import { injectSaveChanges } from '@core/screen/save-changes';
import { isAsSent, soundAnswer, toDocumentFailure } from './calls';
import { DocumentFailure, DocumentReturnEvent, RequestFormData } from './contract';
import { Ask, DocumentStore } from './document-definition';
import { StoredRows } from './stored-rows';

/** How far a new document has been stored whose request doesn't exist yet. */
interface Progress<V> {
  id: number;
  /**
   * The entries from which the document was created. Null if it may have been deactivated, so that it can't be used any more.
   */
  source: string | null;
  answer: Answer;
  rows: StoredRows<V>[];
  /** Number of completed steps after the first request. */
  done: number;
}

/** The first request of a new document, if its answer got lost. */
interface Doubt {
  sent: Record<string, unknown>;
  source: string;
}

/**
 * Reads a document, and stores it in several steps. If a step fails, or the request that is created afterwards, the next
 * attempt continues from there. If the entries have changed in the meantime, it first deactivates the stored document and
 * begins again.
 */
export class StoredDocument<V extends object> {
  private progress: Progress<V> | null = null;
  private doubt: Doubt | null = null;
  /** Ids of the documents that already have a request. */
  private readonly requested = new Set<unknown>();
  /** The rows of the document that was read. */
  private rows: StoredRows<V>[] = [];
  /** Those rows as the form knows them to be stored. */
  private children: Partial<V> = {};
  /** Whether a stored record is as this form has read or saved it. */
  private isKnown: (record: object) => boolean = () => false;
  /** The status of the stored record as it was last read. A change of the document leaves it as it is. */
  private status?: string;

  readonly ask: Ask = async (read) => (await soundAnswer(send(this.http, read))).value;

  constructor(
    private readonly http: HttpClientService,
    private readonly app: AppService,
    private readonly store: DocumentStore<V, unknown>,
    private readonly saveChanges: ReturnType<typeof injectSaveChanges>,
  ) {}

  /** Reads a document; null if it doesn't exist. */
  async read(id: number): Promise<{ values: Partial<V>; status?: string } | null> {
    const rows = (this.rows = this.rowsOf(id));
    const [records, ...lists] = await Promise.all([this.ask(this.store.read(id)), ...rows.map((kind) => kind.load())]);
    const record = records?.[0] as { DocStatus?: string } | undefined;
    if (!record) return null;
    this.children = Object.fromEntries(rows.map(({ kind }, at) => [kind.of, lists[at]])) as Partial<V>;
    const known = JSON.stringify(record);
    this.isKnown = (other) => JSON.stringify(other) === known;
    return { values: { ...(await this.store.fill(record, this.ask)), ...this.children }, status: record.DocStatus };
  }

  /** Reads a document again that is about to be changed. Returns null if nobody else has changed it since. */
  async newest(id: number): Promise<Partial<V> | null> {
    const read = defer(() => send(this.http, this.store.read(id))).pipe(
      map((answer) => ({ ...answer, value: answer.value?.[0] as object | undefined })),
    );
    const { value } = await soundAnswer(this.saveChanges(read, (newest) => of({ value: newest })));
    const record = value as { DocStatus?: string };
    this.status = record.DocStatus;
    return this.isKnown(record) ? null : { ...(await this.store.fill(record, this.ask)), ...this.children };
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

  update(id: number, status: string, values: V, { description }: RequestFormData): Promise<DocumentReturnEvent> {
    const DocStatus = this.status ?? status;
    const body = this.store.updateBody?.(values) ?? { ...this.store.body(values, description), DocStatus };
    const { isKnown } = this;
    const isSent = (record: object) => isAsSent(record as Record<string, unknown>, body);
    // If the answer gets lost, either state may be stored.
    this.isKnown = (record) => isKnown(record) || isSent(record);
    return outcome(async () => {
      const res = await this.put(id, body);
      this.isKnown = isSent;
      for (const rows of this.rows) await rows.write(rowsIn(values, rows));
      this.children = Object.fromEntries(this.rows.map((rows) => [rows.kind.of, rowsIn(values, rows)])) as Partial<V>;
      return { res, record: id };
    });
  }

  /** Deactivates a stored document. */
  close(id: number): Promise<DocumentReturnEvent> {
    return this.setActive(id, false);
  }

  /** Reactivates a closed document. */
  reopen(id: number): Promise<DocumentReturnEvent> {
    return this.setActive(id, true);
  }

  /** Whether a new document has been stored, or may have been, for which there is no request yet. */
  holdsStored(): boolean {
    return !!this.progress || !!this.doubt;
  }

  /** Call this when a request refers to the document. The next save then creates a new document. */
  taken(): void {
    if (this.progress) this.requested.add(this.progress.id);
    this.progress = null;
    this.doubt = null;
  }

  /**
   * Deactivates the stored document, because there won't be a request for it. Returns null if that succeeded; otherwise it can be
   * called again.
   */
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
    // Remembers a lost answer, because a duplicate would do harm: it could also be approved, and some documents take effect
    // even as a draft. A rescue, for example, lowers the balance.
    const note = (reason: Failure) => (this.doubt = mayHaveHappened(reason) ? { sent, source } : null);
    return this.begun(await soundAnswer(this.post(entity, sent).pipe(tap({ error: note }))), source);
  }

  /**
   * Looks for the document whose answer got lost, and continues with it if it was stored. It is found by its description, which
   * contains the author's name.
   */
  private async findLost({ sent, source }: Doubt): Promise<void> {
    const { entity, searchEntity = entity, key } = this.store;
    const newest = await this.ask<Record<string, unknown>[]>({
      entity: searchEntity,
      query: [...filter(text('Description', String(sent['Description']))), ...orderBy(key, 'desc'), ...top(20)],
    });
    // The workflow changes this field, so it can't be compared.
    const { DocAction: _, ...entries } = sent;
    // The user may have requested the same before.
    const free = newest?.filter((stored) => !this.requested.has(stored[key]));
    const value = free?.find((stored) => isAsSent(stored, { ...entries, IsActive: true }));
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
