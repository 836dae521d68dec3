import { computed, signal, WritableSignal } from '@angular/core';
import { concatMap, map, Observable, of, tap } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { send } from '@core/backend/read';
import { Adjustments, ifSound } from './adjustments';
import { looksAlike } from './closure-columns';
import { Closure, ClosureRecord, Decision, getDetails, reprocessContract, workFlowClosure } from './closure-requests';
import { isFrozen, noRights, rightsOf } from './closure-rights';
import type { MonthlyClosure } from './monthly-closure';

const TEXTS = 'REPORT.OUTSOURCING.MONTHLY_CLOSED';
/**
 * Name of the requests that read a statement. A new request replaces a running one of the same name, so opening another
 * statement drops those of the last.
 */
const READING = 'statement';

/** Name of the requests that decide on a closure or reprocess it. As they share it, only one of them is sent at a time. */
const ACTION = 'decision';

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

/**
 * The statement of a closure. Each opening creates a new object, so that nothing is left of the last one. It stays open while
 * something is sent.
 */
export class Statement {
  readonly closure: WritableSignal<Closure>;
  private readonly record = signal<ClosureRecord | null>(null);
  /**
   * Status of the closure when the user decided on it. As long as the backend still reports that status, no second decision is
   * offered.
   */
  private readonly decidedAt = signal<string | null>(null);
  readonly adjustments: Adjustments;

  readonly rights = computed(() => {
    const record = this.record();
    const rights = record ? rightsOf(this.host.role, record.ZVX_ClosureStatus) : noRights;
    const decided = record?.ZVX_ClosureStatus === this.decidedAt();
    return decided ? { ...rights, confirms: false, refuses: false } : rights;
  });
  /** True if the balance lacks adjustments, so that nobody should decide on it yet. */
  readonly lacksAdjustments = computed(() => this.adjustments.isChanged() || this.host.unprocessed().includes(this.id));
  /** True if the user has to have the balance worked out anew before he decides, which only some users can. */
  readonly mustReprocess = computed(
    () => this.lacksAdjustments() && this.rights().adjusts && !isFrozen(this.closure()),
  );
  /** True while the statement is being read or an action is running. */
  readonly busy = computed(() => this.sending() || this.host.screen.sending(READING));
  /** True while a decision or the adjustments are being sent, whose outcome belongs above this statement. */
  readonly sending = computed(() => this.host.screen.sending(ACTION));
  readonly canReprocess = computed(() => this.adjustments.isRead() && !this.busy() && !isFrozen(this.closure()));
  readonly canEdit = computed(() => this.canReprocess() && !this.adjustments.isSaved());

  private readonly id: number;

  constructor(
    private readonly host: MonthlyClosure,
    closure: Closure,
  ) {
    this.closure = signal(closure);
    this.adjustments = new Adjustments(host, closure);
    this.id = closure.ZVX_ContractClosureProcess_ID;
  }

  /** Reads the closure again and calls `then` with its record. */
  read(then?: (record: ClosureRecord) => void): void {
    const { host } = this;
    const use = ({ value: found }: Answer<Reading | null>) => {
      if (!found) {
        this.record.set(null);
        return host.screen.tell('warning', 'CRUD.MESSAGES.RECORD_MISSING');
      }
      this.show(found);
      then?.(found.record);
      host.screen.run(READING, this.adjustments.read(), () => undefined);
    };
    // If reading fails the record is dropped, because nobody should decide on a closure that can't be read.
    host.screen.run(READING, this.readClosure(), use, { failed: () => this.record.set(null) });
  }

  private show({ record, figures }: Reading): void {
    const { ZVX_ClosureStatus, ZVX_QtyAdjustment } = record;
    const isWorkedOut = [ZVX_ClosureStatus, this.closure().Closure_Status].includes(REPROCESSING);
    if (isWorkedOut) this.setUnprocessed(false);
    else if (figures && !hasTotal(figures, record)) this.setUnprocessed(true);
    this.record.set(record);
    this.learn({ ...figures, Closure_Status: ZVX_ClosureStatus, Qty_Adjustment: ZVX_QtyAdjustment });
  }

  /**
   * Reads the closure's record. Its figures come from the list, and are read again only if they are older than the record, as
   * after a reprocessing, or if `all` is set.
   */
  private readClosure({ all = false } = {}): Observable<Answer<Reading | null>> {
    const isOutdated = (record: ClosureRecord) => {
      const { ZVX_ClosureStatus: status } = record;
      return status !== REPROCESSING && (status !== this.closure().Closure_Status || !hasTotal(this.closure(), record));
    };
    return send(this.host.http, getDetails(this.id)).pipe(
      concatMap((answer): Observable<Answer<Reading | null>> => {
        const record = answer.value;
        if (hasErrors(answer) || !record) return of({ ...answer, value: null });
        if (!all && !isOutdated(record)) return of({ ...answer, value: { record } });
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

  decide(decision: Decision): void {
    const { http, steps, texts } = this.host;
    const [record, seen] = [this.record(), this.closure()];
    if (!record || this.busy() || this.mustReprocess()) return;
    steps.take({
      name: ACTION,
      record: this.id,
      decision,
      send: workFlowClosure(http, record.ZVX_ContractClosureProcess_ID, decision),
      look: this.readClosure({ all: true }).pipe(tap(({ value }) => value && this.show(value))),
      isTaken: (now) => !!now && now.record.ZVX_ClosureStatus !== record.ZVX_ClosureStatus,
      // Somebody may have reprocessed the closure since it was opened.
      objection: (now) =>
        now && looksAlike(texts, seen, this.closure()) ? null : texts.translateLabel('APP.MESSAGES.CHANGED_SINCE'),
      done: (answer) => {
        this.host.tellSuccess(`${TEXTS}.WORKFLOW_SUCCESS`, answer);
        this.decidedAt.set(record.ZVX_ClosureStatus);
        this.read();
      },
      refused: () => this.read(),
    });
  }

  /**
   * Saves the adjustments and has the closure recalculated. To the screen both are one request, so the second part follows even
   * if the user leaves.
   */
  reprocess(): void {
    const { screen, http } = this.host;
    if (!this.canReprocess()) return;
    const request = this.adjustments.save().pipe(ifSound(() => send(http, reprocessContract(this.id))));
    const begun = () => {
      this.host.tellSuccess(`${TEXTS}.REPROCESS_PROGRESS`);
      this.decidedAt.set(null);
      // From now on the figures on the screen are out of date.
      this.learn({ Closure_Status: REPROCESSING });
      this.setUnprocessed(false);
    };
    const done = () => {
      begun();
      this.read();
    };
    const failed = (reason: Answer | Failure) => {
      const [isSaved, isInDoubt] = [this.adjustments.isSaved(), this.adjustments.isInDoubt()];
      // Adjustments that were stored, or may have been, aren't in the balance yet.
      if (isSaved || isInDoubt) this.setUnprocessed(true);
      if (isInDoubt) screen.tell('warning', 'CRUD.UNCONFIRMED.CREATE');
      if (!isSaved) return;
      this.read(({ ZVX_ClosureStatus }) => {
        // If the closure is being recalculated, the request has arrived and only its response was lost.
        if (ZVX_ClosureStatus !== REPROCESSING || !mayHaveHappened(reason)) return;
        screen.clear();
        begun();
      });
    };
    screen.send(ACTION, request, done, { messages: false, failed });
  }
}
