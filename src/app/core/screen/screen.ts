import { computed, DestroyRef, inject, signal } from '@angular/core';
import { EmptyError, Observable, Subscription, takeUntil } from 'rxjs';
import { Answer, Failure, ServiceError, ServiceMessage } from '../backend/answer';
import { MessageRow } from '../backend/app-records';
import { mayHaveHappened } from '../backend/failure';
import { local } from '../storage/storage';
import { OwnSession } from '../session/own-session';
import { MenuService } from '../session/menu.service';
import { Session } from '../session/session.service';
import { Viewport } from '../platform/viewport.service';
import { TextKey } from '../texts/dictionaries';
import { injectTranslate } from '../texts/texts.service';
import { endsSession, named, reasonsOf, uploadErrorsOf } from './failure-text';
import { mergeAnswers } from './merge-answers';
import { Toasts } from './toasts.service';

/** A box in the alert panel. `msg` is HTML, which is sanitised when shown. */
export interface AlertEntry {
  type: 'info' | 'warning' | 'danger';
  msg: string;
}

export interface RunOptions {
  /** Whether to show the messages of a successful answer; true by default. */
  messages?: boolean;
  /** For what goes on in the background: the loading sign isn't shown, and what the alert panel says stays. */
  quiet?: boolean;
  /** Called after an answer with errors or a failed request. The errors are already shown. */
  failed?: (reason: Answer | Failure) => void;
  /**
   * For `send`: the request stores nothing, such as a download. If it fails after the screen was left, the toast tells why, not that
   * it may have been carried out.
   */
  reads?: boolean;
  /** For data that the screen can't do without. If the request fails, `retryFailed` calls this to repeat it. */
  retry?: () => void;
}

export function errorOf({ Value, MsgText, MsgTip }: MessageRow): ServiceError {
  const [type, code] = Value.split('-');
  const message = MsgText.replace('{0}', () => String(local.get('firstParameterError')));
  return { status: '400', type, code, message, moreInfo: MsgTip };
}

interface Missing {
  retry: () => void;
  /** The answer with errors or the failure, which the alert panel shows. */
  reason: Answer | Failure;
}

/** The state that every screen has: what is loading, and what its alert panel shows. It also runs the screen's requests. */
export class Screen {
  private readonly session = inject(Session);
  private readonly own = inject(OwnSession);
  private readonly menu = inject(MenuService);
  private readonly viewport = inject(Viewport);
  private readonly toasts = inject(Toasts);
  private readonly look = injectTranslate();
  private readonly busy = signal(false);
  private readonly pending = signal<readonly string[]>([]);
  private readonly requests = new Map<string, Subscription>();
  /**
   * Requests for data that the screen can't do without, by name. The value is null while one is under way, otherwise why it
   * failed. Successful ones are removed.
   */
  private readonly needed = signal<ReadonlyMap<string, Missing | null>>(new Map());
  private left = false;

  /** Whether a request of this screen is under way. */
  readonly loading = computed(() => this.busy() || this.pending().length > 0);
  /** Whether `retryFailed` has something to repeat, and no other necessary data is still loading. */
  readonly canRetry = computed(() => this.needed().size > 0 && ![...this.needed().values()].includes(null));
  readonly alerts = signal<AlertEntry[]>([]);
  readonly errors = signal<ServiceError[] | null>(null);
  readonly msgs = signal<ServiceMessage[] | null>(null);
  /** Requests that have failed since the alert panel was last cleared. */
  readonly httpErrors = signal<readonly Failure[]>([]);
  /** Whether the window is too narrow for wide tables. */
  readonly isMobile = this.viewport.isMobile;
  readonly placement = this.viewport.placement;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.left = true;
      this.requests.forEach((request) => request.unsubscribe());
    });
  }

  standby(): void {
    this.busy.set(true);
  }

  ready(): void {
    this.busy.set(false);
  }

  /** Clears the alert panel. */
  clear(): void {
    this.alerts.set([]);
    this.errors.set(null);
    this.msgs.set(null);
    this.httpErrors.set([]);
  }

  /** Removes what the last save has told. Call it where the next one may be refused before it is sent; `send` does it too. */
  clearOutcome(): void {
    this.clear();
    this.toasts.closeDone();
  }

  /** Adds a box with one of the portal's texts to the alert panel. */
  tell(type: AlertEntry['type'], key: TextKey): void {
    const text = this.look(key);
    if (type === 'info') this.inform(text);
    else this.alerts.update((shown) => [...shown, { type, msg: text }]);
  }

  /** Adds a text to the box "Info", which also holds the backend's messages. A text that is already there isn't repeated. */
  inform(text: string): void {
    this.msgs.update((shown) => [...(shown ?? []).filter((message) => message.text !== text), { type: 'I', text }]);
  }

  /** Shows the errors and messages of an answer. Returns true if this answer has no errors. */
  verifyErrors(answer: Partial<Answer> | null | undefined, withMessages = true): boolean {
    return this.judge(answer?.errors ?? [], withMessages ? answer?.messages : []);
  }

  /** Like `verifyErrors`, for the answers to several requests of one action. Returns true if none has errors. */
  verifyForkErrors(answers: readonly (Partial<Answer> | null | undefined)[], withMessages = true): boolean {
    const { errors, messages } = mergeAnswers(answers);
    return this.judge(errors, withMessages ? messages : []);
  }

  private judge(errors: ServiceError[], messages: ServiceMessage[] | null | undefined): boolean {
    // Two answers can arrive at almost the same time, so each adds to what is shown and never replaces it.
    if (messages?.length) this.msgs.update((shown) => [...(shown ?? []), ...messages]);
    if (!errors.length) return true;
    this.errors.update((shown) => [...(shown ?? []), ...errors]);
    this.ready();
    return false;
  }

  /**
   * Shows why a request failed, in addition to earlier errors (an action clears the panel when it starts). If the session was
   * lost, it leads to the sign-in screen instead.
   */
  buildHttpError(failure: Failure): void {
    if (endsSession(failure) && this.session.endRefused()) return;
    const refusals = uploadErrorsOf(failure);
    if (refusals) this.errors.update((shown) => [...(shown ?? []), ...refusals]);
    else this.httpErrors.update((shown) => [...shown, named(failure)]);
  }

  /** Shows a text that was read from the backend by its id as an error. */
  buildErrorFromMessage(answer: Answer<MessageRow[]>): void {
    if (!answer?.value) return this.buildHttpError(answer as unknown as Failure);
    const [row] = answer.value;
    if (row) this.errors.set([errorOf(row)]);
  }

  /**
   * Loads something. `use` only gets a successful answer; errors and failures are shown. A newer request with the same name
   * cancels the older one, and leaving the screen cancels all.
   */
  run<A extends Partial<Answer>>(
    name: string,
    request: Observable<A>,
    use: (answer: A) => void,
    options: RunOptions = {},
  ): void {
    this.drop(name);
    const { retry } = options;
    if (retry) this.setNeeded(name, null);
    const answered = (answer: A) => {
      if (retry) this.setNeeded(name);
      use(answer);
    };
    const failed = (reason: Answer | Failure) => {
      if (retry) this.setNeeded(name, { retry, reason });
      options.failed?.(reason);
    };
    this.requests.set(name, this.follow(name, request, answered, { ...options, failed }));
  }

  /**
   * Repeats failed requests for data that the screen can't do without, such as option lists. Returns false if there were none.
   */
  retryFailed(): boolean {
    const missing = [...this.needed()].flatMap(([name, state]) => (state ? { name, ...state } : []));
    for (const { name, retry } of missing) {
      this.drop(name);
      retry();
    }
    return missing.length > 0;
  }

  /**
   * Saves something, and removes before what the last save has told. While a request with the same name is under way nothing is
   * sent, so that a double click stores nothing twice. The request is completed even if the user leaves the screen; a toast then
   * tells him what came of it.
   */
  send<A extends Partial<Answer>>(
    name: string,
    request: Observable<A>,
    use: (answer: A) => void,
    options: RunOptions = {},
  ): void {
    if (this.sending(name)) return;
    if (!options.quiet) this.clearOutcome();
    const title = this.menu.currentTitle() ?? '';
    const cutOff = this.own.ended.subscribe(() => this.toasts.keep(this.look('APP.MESSAGES.UNCONFIRMED'), title));
    this.follow(name, this.own.carryOut(request), use, options, title).add(cutOff);
  }

  /** Cancels the request with this name. If it had failed before, its error is removed from the alert panel. */
  drop(name: string): void {
    this.requests.get(name)?.unsubscribe();
    const reason = this.needed().get(name)?.reason;
    this.setNeeded(name);
    if (!reason) return;
    const told: readonly unknown[] = [reason, ...((reason as Answer).errors ?? [])];
    const others = (entry: unknown) => !told.includes(entry);
    this.errors.update((errors) => errors?.filter(others) ?? null);
    this.httpErrors.update((failures) => failures.filter(others));
  }

  private setNeeded(name: string, state?: Missing | null): void {
    if (state === undefined && !this.needed().has(name)) return;
    const others = [...this.needed()].filter(([other]) => other !== name);
    this.needed.set(new Map(state === undefined ? others : [...others, [name, state]]));
  }

  /** Whether a request with this name is under way. */
  sending(name: string): boolean {
    return this.pending().includes(name);
  }

  private follow<A extends Partial<Answer>>(
    name: string,
    request: Observable<A>,
    use: (answer: A) => void,
    { messages, quiet, reads, failed }: RunOptions,
    title?: string,
  ): Subscription {
    const mark = quiet ? null : name;
    if (mark) this.pending.update((names) => [...names, mark]);
    let answered = false;
    // `request` may consist of several steps and fail because the session has ended. The next user must not see that error.
    const subscription = request.pipe(takeUntil(this.own.ended)).subscribe({
      next: (answer) => {
        answered = true;
        if (this.left) return this.tellAfterLeaving(name, answer, title);
        if (this.verifyErrors(answer, messages)) use(answer);
        else failed?.(answer as Answer);
      },
      error: (reason: Failure) => {
        const failure = named(reason);
        if (this.left) return this.tellFailures([failure], title, reads);
        this.buildHttpError(failure);
        failed?.(failure);
      },
      // Nothing is sent in a session that the backend no longer accepts.
      complete: () => this.left && !answered && this.own.isRefused() && this.tellFailures([new EmptyError()], title),
    });
    subscription.add(() => mark && this.pending.update((names) => without(names, mark)));
    return subscription;
  }

  private tellAfterLeaving(name: string, answer: Partial<Answer>, title?: string): void {
    const failures = refusalsOf(answer);
    if (failures.length) return this.tellFailures(failures, title);
    const told = answer?.messages ?? [];
    told.forEach(({ type, text }) => this.toasts.show(type === 'S' ? 'success' : 'info', text, title));
    // Forms are sent under this name. Other requests, such as downloads, show by themselves what they have done.
    if (!told.length && name === 'save') this.toasts.show('success', this.look('APP.MESSAGES.SAVED'), title);
  }

  private tellFailures(failures: Failure[], title?: string, reads = false): void {
    if (failures.some(endsSession)) this.session.endRefused();
    // Once a session has been refused nothing more is sent, and a chain of requests ends in an `EmptyError`.
    if (this.own.isRefused() && failures.some((failure) => endsSession(failure) || failure instanceof EmptyError))
      return this.toasts.keep(this.look('APP.MESSAGES.NOT_SENT'), title);
    const isInDoubt = (failure: Failure) => !reads && mayHaveHappened(failure);
    if (failures.some(isInDoubt)) this.toasts.keep(this.look('APP.MESSAGES.UNCONFIRMED'), title);
    const known = failures.filter((failure) => !isInDoubt(failure));
    const reasons = known.flatMap((failure) => reasonsOf(failure, this.look));
    new Set(reasons).forEach((reason) => this.toasts.show('error', reason, title));
  }
}

/** Everything that went wrong according to an answer. An answer of `sendEach` also contains the requests that failed. */
function refusalsOf(answer: (Partial<Answer> & { failures?: Failure[] }) | null): Failure[] {
  const { errors, messages, failures = [] } = answer ?? {};
  const told = (messages ?? []).filter(({ type }) => type === 'E').map(({ text }) => ({ message: text }));
  return [...(errors?.length ? [{ errors }] : []), ...told, ...failures.map(named)];
}

const without = (names: readonly string[], name: string): readonly string[] => {
  const at = names.indexOf(name);
  return names.filter((_, i) => i !== at);
};

/** Creates the state of a screen: `readonly screen = injectScreen()`. */
export const injectScreen = (): Screen => new Screen();
