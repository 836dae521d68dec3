import { computed, signal, WritableSignal } from '@angular/core';
import { concatMap, defer, Observable, of, tap } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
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

/** The screen in which a statement stands. */
export interface StatementHost {
  readonly screen: Screen;
  readonly http: HttpClientService;
  readonly role: string | null;
  /** The statement that is open now. */
  readonly statement: () => Statement | null;
  /** A closure has been read anew. */
  refreshed(closure: Closure): void;
  /** Shows the messages of a sound answer, or else this text. */
  tellSuccess(text: TextKey, answer?: Answer): void;
}

const TEXTS = 'REPORT.OUTSOURCING.MONTHLY_CLOSED';
/** The name of a statement's reads: those of the next one take their place. */
export const READING = 'statement';

/** Goes on only after a sound answer; one with errors is the outcome. */
const ifSound = <T>(next: (answer: Answer<T>) => Observable<Answer>) =>
  concatMap((answer: Answer<T>): Observable<Answer> => (hasErrors(answer) ? of(answer) : next(answer)));

/** One opening of one closure. Nothing of it is left when the next one opens. */
export class Statement {
  readonly closure: WritableSignal<Closure>;
  private readonly record = signal<ClosureRecord | null>(null);
  private readonly entries = signal<readonly Entry[]>([]);
  /** "saved": the backend has taken the entries, and they have not been read back yet. */
  private readonly state = signal<'unread' | 'read' | 'changed' | 'saved'>('unread');
  private readonly decided = signal(false);
  /** What a save carried whose answer got lost. */
  private inDoubt: readonly Entry[] | null = null;

  readonly adjustments = computed(() => this.entries().filter(({ action }) => action !== 'E'));
  readonly hasAdjustmentsRead = computed(() => this.state() !== 'unread');
  readonly hasChanges = computed(() => this.state() === 'changed');
  readonly rights = computed(() => {
    const record = this.record();
    const rights = record ? rightsOf(this.host.role, record.ZVX_ClosureStatus) : noRights;
    return this.decided() ? { ...rights, confirms: false, refuses: false } : rights;
  });
  /** Also while an action is under way that began at an earlier opening of this closure. */
  readonly busy = computed(() => [READING, this.action].some((name) => this.host.screen.sending(name)));
  readonly canReprocess = computed(() => this.state() !== 'unread' && !this.busy() && !isFrozen(this.closure()));
  readonly canEdit = computed(() => this.canReprocess() && this.state() !== 'saved');

  private readonly id: number;
  /** The name under which this closure's decisions and reprocessings are sent, one at a time. */
  private readonly action: string;

  constructor(
    private readonly host: StatementHost,
    closure: Closure,
  ) {
    this.closure = signal(closure);
    this.id = closure.ZVX_ContractClosureProcess_ID;
    this.action = `closure ${this.id}`;
  }

  read(): void {
    const { screen, http } = this.host;
    this.distrustEntries();
    screen.run(READING, send(http, getDetails(this.id)), ({ value: record }) => {
      if (!record) return screen.tell('warning', 'CRUD.MESSAGES.RECORD_MISSING');
      this.record.set(record);
      this.decided.set(false);
      this.closure.update((row) => ({
        ...row,
        Closure_Status: record.ZVX_ClosureStatus,
        Qty_Adjustment: record.ZVX_QtyAdjustment,
      }));
      this.host.refreshed(this.closure());
      this.readAdjustments();
    });
  }

  /** Changes an entry, or adds one. Nothing is sent before Reprocess. */
  keep(typed: Typed, entry: Entry | null): void {
    this.edit(entry ? changed(this.entries(), entry, typed) : inserted(this.entries(), this.closure(), typed));
  }

  remove(entry: Entry): void {
    this.edit(removed(this.entries(), entry));
  }

  decide(decision: Decision): void {
    const { screen, http } = this.host;
    const record = this.record();
    if (!record || this.busy()) return;
    screen.clear();
    const done = (answer: Answer) => {
      this.decided.set(true);
      this.reopened()?.decided.set(true);
      this.host.tellSuccess(`${TEXTS}.WORKFLOW_SUCCESS`, answer);
    };
    screen.send(this.action, workFlowClosure(http, record.ZVX_ContractClosureProcess_ID, decision), done, {
      messages: false,
    });
  }

  /** Saves the adjustments and has the closure worked out anew. It is one request to the screen, so both happen also when the user leaves. */
  reprocess(): void {
    const { screen, http } = this.host;
    if (!this.canReprocess()) return;
    screen.clear();
    const request = this.catchUp().pipe(
      ifSound(() => this.save()),
      ifSound(() => send(http, reprocessContract(this.id))),
    );
    const done = () => {
      this.host.tellSuccess(`${TEXTS}.REPROCESS_PROGRESS`);
      this.reopened()?.read();
    };
    const failed = () => {
      if (this.state() === 'saved' || this.host.statement() !== this) this.reopened()?.readAdjustments();
      else if (this.inDoubt) screen.tell('warning', 'CRUD.UNCONFIRMED.CREATE');
    };
    screen.send(this.action, request, done, { messages: false, failed });
  }

  /** Looks what is stored, where the entries in hand may have been sent already. */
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
    // Without its record a statement is still being read, or offers nothing.
    if (this.record()) screen.run(READING, send(http, getAdjustments(this.closure())), ({ value }) => this.take(value));
  }

  /** A statement that was opened during a save holds the entries of before. They must not be sent if the new reading fails. */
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

  /** The open statement if it is of this closure: this one, or a later opening. */
  private reopened(): Statement | null {
    const open = this.host.statement();
    return open?.id === this.id ? open : null;
  }
}
