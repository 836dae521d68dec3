import { Observable, tap } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { isDone, Outcome, sendEach } from '@core/screen/send-each';
import { storedTwins } from '@core/values/stored-twins';
import { isAsSent, soundAnswer } from './calls';
import { ChildRows } from './document-definition';

type StoredRow = Record<string, unknown>;

/** A row of the form that is stored in the backend, or may be. */
interface Entry {
  row: unknown;
  id?: number;
  /** Whether the answer to the last request for this row got lost. */
  inDoubt?: boolean;
  /** Set if somebody else has deleted the row. The form still shows it, but it must not be stored again. */
  gone?: true;
}

/** Keeps track of which rows of a document are stored, and saves only the differences to those in the form. */
export class StoredRows<V> {
  private readonly entries = new Map<unknown, Entry>();
  /** Whether the rows of a stored document were loaded, which others may change too. */
  private opened = false;
  private readonly key: string;

  constructor(
    private readonly http: HttpClientService,
    readonly kind: ChildRows<V>,
    private readonly document: { key: string; id: number },
  ) {
    this.key = `${kind.entity}_ID`;
  }

  /** Loads the stored rows for the form, without duplicates. */
  async load(): Promise<unknown[]> {
    this.opened = true;
    for (const stored of await this.read(true)) {
      const row = this.kind.fill(stored);
      if (!this.entries.has(this.identity(row))) this.entries.set(this.identity(row), { row, id: this.idOf(stored) });
    }
    return [...this.entries.values()].map(({ row }) => row);
  }

  /** Deletes and adds rows, all at the same time. */
  async write(rows: readonly unknown[]): Promise<void> {
    const wanted = new Set(rows.map((row) => this.identity(row)));
    const dropped = () => [...this.entries.values()].filter(({ row }) => !wanted.has(this.identity(row)));
    const added = () => rows.filter((row) => !this.entries.has(this.identity(row))).map((row): Entry => ({ row }));
    const inDoubt = [...this.entries.values()].some((entry) => entry.inDoubt);
    if (inDoubt || (this.opened && dropped().length + added().length)) await this.reread(added(), wanted);
    const [old, fresh] = [dropped(), added()];
    if (!old.length && !fresh.length) return;
    const sent = sendEach([...old, ...fresh], (entry) => (old.includes(entry) ? this.delete(entry) : this.post(entry)));
    const note = (value: Outcome<Entry>[]) => value.forEach((one) => this.note(one, fresh.includes(one.item)));
    const { failures } = await soundAnswer(sent.pipe(tap(({ value }) => note(value))));
    if (failures.length) throw failures[0];
  }

  /**
   * Reads the rows again to learn the ids of new ones, whether changes were stored whose answers got lost, and what others have
   * changed: they may have stored the same rows as those to be `added`, or deleted some that the form still shows.
   */
  private async reread(added: readonly Entry[], wanted: ReadonlySet<unknown>): Promise<void> {
    const before = [...this.entries.values()];
    const twins = storedTwins(
      [...before, ...added],
      await this.read(false),
      ({ id }, stored) => !!id && this.idOf(stored) === id,
      // A new row has no key yet. One that somebody else has removed and added again has got another.
      ({ row }, stored) => isAsSent(stored, this.kind.body(row)),
    );
    const gone = before.filter((entry) => (entry.id || entry.gone) && !entry.inDoubt && !twins.has(entry));
    this.entries.clear();
    twins.forEach((stored, { row }) => this.entries.set(this.identity(row), { row, id: this.idOf(stored) }));
    for (const { row } of gone)
      if (wanted.has(this.identity(row))) this.entries.set(this.identity(row), { row, gone: true });
  }

  private note({ item, answer, failure }: Outcome<Entry>, added: boolean): void {
    const identity = this.identity(item.row);
    if (failure && mayHaveHappened(failure)) this.entries.set(identity, { ...item, inDoubt: true });
    if (!isDone({ item, answer })) return;
    if (added) this.entries.set(identity, { row: item.row, id: this.idOf(answer?.value as StoredRow | null) });
    else this.entries.delete(identity);
  }

  private async read(opening: boolean): Promise<StoredRow[]> {
    const { value } = await soundAnswer(send(this.http, this.kind.read(this.document.id, opening)));
    return (value ?? []) as StoredRow[];
  }

  private post({ row }: Entry): Observable<Answer> {
    const { key, id } = this.document;
    return this.http.odataPost(this.kind.entity, { ...this.kind.body(row), [key]: id }, { system: 'zv' });
  }

  private delete({ id }: Entry): Observable<Answer> {
    return this.http.delete(`${this.kind.entity}(${id})`, { system: 'zv' });
  }

  private identity(row: unknown): unknown {
    return this.kind.identity?.(row) ?? row;
  }

  private idOf(stored: StoredRow | null | undefined): number | undefined {
    return stored?.[this.key] as number | undefined;
  }
}
