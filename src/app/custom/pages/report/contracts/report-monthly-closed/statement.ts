import { computed, signal, WritableSignal } from '@angular/core';
import { concatMap, defer, map, Observable, of, tap } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { StepOnce } from '@core/screen/step-once';
import { TextKey } from '@core/texts/dictionaries';
import { changed, Entry, inserted, removed, storedEntry, toBody, Typed, withoutArrived } from './adjustments';
import {
  Adjustment,
  Closure,
  ClosureRecord,
  Decision,
  getAdjustments,
  getDetails,
  reprocessContract,
  saveAdjustments,
  workFlowClosure,
} from './closure-requests';
import { isFrozen, noRights, rightsOf } from './closure-rights';

/** What a statement needs from the screen that shows it. */
export interface StatementHost {
  readonly screen: Screen;
  readonly http: HttpClientService;
  readonly role: string | null;
  /** The statement that is open now. */
  readonly statement: () => Statement | null;
  readonly steps: StepOnce;
  /** Ids of the closures whose balance lacks stored adjustments because a reprocessing has failed. */
  readonly unprocessed: WritableSignal<readonly number[]>;
  /** Reads the closures of the list again. */
  getClosures(): Observable<Answer<Closure[]>>;
  /** Updates these closures in the list. */
  refresh(closures: readonly Closure[]): void;
  /** Shows the messages of a successful response, or this text if there are none. */
  tellSuccess(text: TextKey, answer?: Answer): void;
}

const TEXTS = 'REPORT.OUTSOURCING.MONTHLY_CLOSED';
/**
 * Name of the requests that read a statement. A new request replaces a running one of the same name, so opening another
 * statement drops those of the last.
 */
export const READING = 'statement';

/** Status of a closure that is being recalculated. */
const REPROCESSING = 'RP';

/** A closure's record. `figures` is only there if those of the list were out of date. */
interface Reading {
  record: ClosureRecord;
  figures?: Closure;
}

/** Whether the figures of the list were worked out with the adjustments that are stored now. */
const hasTotal = ({ Qty_Adjustment }: Closure, { ZVX_QtyAdjustment }: ClosureRecord) =>
  Math.abs(Number(Qty_Adjustment) - Number(ZVX_QtyAdjustment)) < 0.005;

/** Sends the next request only if the last one succeeded. A response with errors ends the chain. */
const ifSound = <T>(next: (answer: Answer<T>) => Observable<Answer>) =>
  concatMap((answer: Answer<T>): Observable<Answer> => (hasErrors(answer) ? of(answer) : next(answer)));

/** The statement of a closure. Each opening creates a new object, so that nothing is left of the last one. */
export class Statement {
  readonly closure: WritableSignal<Closure>;
  private readonly record = signal<ClosureRecord | null>(null);
  private readonly entries = signal<readonly Entry[]>([]);
  /** "saved" means that the backend has stored the entries, but they haven't been read back yet. */
  private readonly state = signal<'unread' | 'read' | 'changed' | 'saved'>('unread');
  /**
   * Status of the closure when the user decided on it. As long as the backend still reports that status, no second decision is
   * offered.
   */
  private readonly decidedAt = signal<string | null>(null);
  /** Entries of a save whose response got lost, so that they may be stored or not. */
  private inDoubt: readonly Entry[] | null = null;

  readonly adjustments = computed(() => this.entries().filter(({ action }) => action !== 'E'));
  readonly hasAdjustmentsRead = computed(() => this.state() !== 'unread');
  readonly hasChanges = computed(() => this.state() === 'changed');
  readonly rights = computed(() => {
    const record = this.record();
    const rights = record ? rightsOf(this.host.role, record.ZVX_ClosureStatus) : noRights;
    const decided = record?.ZVX_ClosureStatus === this.decidedAt();
    return decided ? { ...rights, confirms: false, refuses: false } : rights;
  });
  /** True if the balance lacks adjustments, so that nobody should decide on it yet. */
  readonly lacksAdjustments = computed(() => this.hasChanges() || this.host.unprocessed().includes(this.id));
  /** True if the user has to have the balance worked out anew before he decides, which only some users can. */
  readonly mustReprocess = computed(
    () => this.lacksAdjustments() && this.rights().adjusts && !isFrozen(this.closure()),
  );
  /**
   * True while the statement is being read or an action is running, even one that began at an earlier opening of this closure.
   */
  readonly busy = computed(() => [READING, this.action].some((name) => this.host.screen.sending(name)));
  readonly canReprocess = computed(() => this.state() !== 'unread' && !this.busy() && !isFrozen(this.closure()));
  readonly canEdit = computed(() => this.canReprocess() && this.state() !== 'saved');

  private readonly id: number;
  /** Name of the requests that decide on this closure or reprocess it. As they share it, only one of them is sent at a time. */
  private readonly action: string;

  constructor(
    private readonly host: StatementHost,
    closure: Closure,
  ) {
    this.closure = signal(closure);
    this.id = closure.ZVX_ContractClosureProcess_ID;
    this.action = `closure ${this.id}`;
  }

  /** Reads the closure again and calls `then` with its record. */
  read(then?: (record: ClosureRecord) => void): void {
    const { host } = this;
    const isOpen = host.statement() === this;
    this.distrustEntries();
    const use = ({ value: found }: Answer<Reading | null>) => {
      this.record.set(found?.record ?? null);
      if (!found) return host.screen.tell('warning', 'CRUD.MESSAGES.RECORD_MISSING');
      const { ZVX_ClosureStatus, ZVX_QtyAdjustment } = found.record;
      const isWorkedOut = [ZVX_ClosureStatus, this.closure().Closure_Status].includes(REPROCESSING);
      if (isWorkedOut) this.setUnprocessed(false);
      else if (found.figures && !hasTotal(found.figures, found.record)) this.setUnprocessed(true);
      this.learn({ ...found.figures, Closure_Status: ZVX_ClosureStatus, Qty_Adjustment: ZVX_QtyAdjustment });
      then?.(found.record);
      if (isOpen) this.readAdjustments();
    };
    // If reading fails the record is dropped, because nobody should decide on a closure that can't be read.
    host.screen.run(isOpen ? READING : this.action, this.readClosure(), use, { failed: () => this.record.set(null) });
  }

  /**
   * Reads the closure's record. Its figures come from the list, and are read again only if they are older than the record, as
   * after a reprocessing.
   */
  private readClosure(): Observable<Answer<Reading | null>> {
    const isOutdated = (record: ClosureRecord) => {
      const { ZVX_ClosureStatus: status } = record;
      return status !== REPROCESSING && (status !== this.closure().Closure_Status || !hasTotal(this.closure(), record));
    };
    return send(this.host.http, getDetails(this.id)).pipe(
      concatMap((answer): Observable<Answer<Reading | null>> => {
        const record = answer.value;
        if (hasErrors(answer) || !record) return of({ ...answer, value: null });
        if (!isOutdated(record)) return of({ ...answer, value: { record } });
        return this.host.getClosures().pipe(
          map((list) => {
            const figures = list.value?.find((each) => each.ZVX_ContractClosureProcess_ID === this.id);
            return { ...list, value: figures ? { record, figures } : null };
          }),
        );
      }),
    );
  }

  private learn(news: Partial<Closure>): void {
    this.closure.update((closure) => ({ ...closure, ...news }));
    this.host.refresh([this.closure()]);
  }

  private setUnprocessed(isIt: boolean): void {
    this.host.unprocessed.update((ids) => [...ids.filter((id) => id !== this.id), ...(isIt ? [this.id] : [])]);
  }

  /** Changes an entry, or adds one. Nothing is sent until the user clicks Reprocess. */
  keep(typed: Typed, entry: Entry | null): void {
    this.edit(entry ? changed(this.entries(), entry, typed) : inserted(this.entries(), this.closure(), typed));
  }

  remove(entry: Entry): void {
    this.edit(removed(this.entries(), entry));
  }

  decide(decision: Decision): void {
    const { http, steps } = this.host;
    const record = this.record();
    if (!record || this.busy() || this.mustReprocess()) return;
    steps.take({
      name: this.action,
      record: this.id,
      send: workFlowClosure(http, record.ZVX_ContractClosureProcess_ID, decision),
      look: send(http, getDetails(this.id)),
      isTaken: (now) => !!now && now.ZVX_ClosureStatus !== record.ZVX_ClosureStatus,
      done: (answer) => {
        this.host.tellSuccess(`${TEXTS}.WORKFLOW_SUCCESS`, answer);
        const shown = this.reopened() ?? this;
        shown.decidedAt.set(record.ZVX_ClosureStatus);
        shown.read();
      },
      refused: () => (this.reopened() ?? this).read(),
    });
  }

  /**
   * Saves the adjustments and has the closure recalculated. To the screen both are one request, so the second part follows even
   * if the user leaves.
   */
  reprocess(): void {
    const { screen, http } = this.host;
    if (!this.canReprocess()) return;
    const request = this.catchUp().pipe(
      ifSound(() => this.save()),
      ifSound(() => send(http, reprocessContract(this.id))),
    );
    const begun = (shown: Statement) => {
      this.host.tellSuccess(`${TEXTS}.REPROCESS_PROGRESS`);
      shown.decidedAt.set(null);
      // From now on the figures on the screen are out of date.
      shown.learn({ Closure_Status: REPROCESSING });
      shown.setUnprocessed(false);
    };
    const done = () => {
      begun(this.reopened() ?? this);
      this.reopened()?.read();
    };
    const failed = (reason: Answer | Failure) => {
      const shown = this.reopened() ?? this;
      // Adjustments that were stored, or may have been, aren't in the balance yet.
      if (this.state() === 'saved' || this.inDoubt) this.setUnprocessed(true);
      if (this.state() === 'saved') {
        shown.read(({ ZVX_ClosureStatus }) => {
          // If the closure is being recalculated, the request has arrived and only its response was lost.
          if (ZVX_ClosureStatus !== REPROCESSING || !mayHaveHappened(reason)) return;
          screen.clear();
          begun(shown);
        });
      } else if (shown !== this) shown.readAdjustments();
      else if (this.inDoubt) screen.tell('warning', 'CRUD.UNCONFIRMED.CREATE');
    };
    screen.send(this.action, request, done, { messages: false, failed });
  }

  /** Reads what is stored if the entries may have been sent already, so that none is stored twice. */
  private catchUp(): Observable<Answer> {
    const { inDoubt } = this;
    if (!inDoubt && this.state() !== 'saved') return of({ value: null });
    return send(this.host.http, getAdjustments(this.closure())).pipe(
      tap((answer) => {
        if (hasErrors(answer)) return;
        if (inDoubt) this.entries.update((entries) => withoutArrived(entries, inDoubt, answer.value ?? []));
        else this.take(answer.value);
        this.inDoubt = null;
      }),
    );
  }

  private save(): Observable<Answer> {
    return defer(() => {
      const sent = this.entries();
      const next = (answer: Answer) => hasErrors(answer) || this.state.set('saved');
      const error = (failure: Failure) => (this.inDoubt = mayHaveHappened(failure) ? sent : null);
      return saveAdjustments(this.host.http, toBody(sent)).pipe(tap({ next, error }));
    });
  }

  private readAdjustments(): void {
    const { screen, http } = this.host;
    this.distrustEntries();
    // Without a record the closure is still being read, or couldn't be read.
    if (this.record()) screen.run(READING, send(http, getAdjustments(this.closure())), ({ value }) => this.take(value));
  }

  /**
   * Marks the entries as outdated while they are read again. A statement that was opened during a save shows the entries from
   * before it, which must not be sent if reading fails.
   */
  private distrustEntries(): void {
    if (this.state() === 'read') this.state.set('saved');
  }

  private take(stored: readonly Adjustment[] | null | undefined): void {
    this.entries.set((stored ?? []).map(storedEntry));
    this.state.set('read');
  }

  private edit(entries: readonly Entry[]): void {
    if (!this.canEdit()) return;
    this.entries.set(entries);
    this.state.set('changed');
  }

  /** The open statement if it belongs to this closure. It may be a later opening than this one. */
  private reopened(): Statement | null {
    const open = this.host.statement();
    return open?.id === this.id ? open : null;
  }
}
