import { computed, DestroyRef, inject, signal } from '@angular/core';
import { Observable, Subscription, takeUntil } from 'rxjs';
import { Answer, Failure, isOauthError, ServiceError, ServiceMessage } from '../backend/answer';
import { MessageRow } from '../backend/app-records';
import { local } from '../storage/storage';
import { OwnSession } from '../session/own-session';
import { Session } from '../session/session.service';
import { Viewport } from '../platform/viewport.service';
import { TextKey } from '../texts/dictionaries';
import { TextsService } from '../texts/texts.service';
import { AlertEntry } from './alert';
import { named, reasonsOf } from './failure-text';
import { mergeAnswers } from './merge-answers';
import { Toasts } from './toasts.service';

export interface RunOptions {
  /** Whether the messages of a sound answer are shown; they are unless this is false. */
  messages?: boolean;
  /** Without the screen's loading mark. */
  quiet?: boolean;
  /** After an answer with errors or a failed request, both already shown. */
  failed?: (reason: Answer | Failure) => void;
  /** Asks again after errors or a failure, when `retryFailed` is called. */
  retry?: () => void;
}

export function errorOf({ Value, MsgText, MsgTip }: MessageRow): ServiceError {
  const [type, code] = Value.split('-');
  const message = MsgText.replace('{0}', () => String(local.get('firstParameterError')));
  return { status: '400', type, code, message, moreInfo: MsgTip };
}

interface Missing {
  retry: () => void;
  /** The answer or failure that the alert panel tells about. */
  reason: Answer | Failure;
}

/** The state that every screen has: what is loading, and what its alert panel shows. */
export class Screen {
  private readonly session = inject(Session);
  private readonly own = inject(OwnSession);
  private readonly viewport = inject(Viewport);
  private readonly toasts = inject(Toasts);
  private readonly texts = inject(TextsService);
  private readonly busy = signal(false);
  private readonly pending = signal<readonly string[]>([]);
  private readonly requests = new Map<string, Subscription>();
  /** What the screen cannot do without, by the names of the requests: null while it is on its way, else why it is missing. */
  private readonly needed = signal<ReadonlyMap<string, Missing | null>>(new Map());
  private left = false;

  /** A request of the screen is under way. */
  readonly loading = computed(() => this.busy() || this.pending().length > 0);
  /** `retryFailed` has something to ask for again, and nothing else that the screen needs is on its way. */
  readonly canRetry = computed(() => this.needed().size > 0 && ![...this.needed().values()].includes(null));
  readonly alerts = signal<AlertEntry[]>([]);
  readonly errors = signal<ServiceError[] | null>(null);
  readonly msgs = signal<ServiceMessage[] | null>(null);
  /** The requests that have failed since the panel was emptied. */
  readonly httpErrors = signal<readonly Failure[]>([]);
  /** The window is too narrow for wide tables. */
  readonly isMobile = this.viewport.isMobile;
  readonly placement = this.viewport.placement;

  /** The alert panel shows something. */
  readonly hasMessages = computed(() =>
    [this.alerts(), this.errors(), this.msgs(), this.httpErrors()].some((shown) => shown?.length),
  );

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

  /** Empties the alert panel. */
  clear(): void {
    this.alerts.set([]);
    this.errors.set(null);
    this.msgs.set(null);
    this.httpErrors.set([]);
  }

  /** Adds a box with a text of the dictionaries. */
  tell(type: AlertEntry['type'], key: TextKey): void {
    const text = this.texts.translateLabel(key);
    if (type === 'info') this.inform(text);
    else this.alerts.update((shown) => [...shown, { type, msg: text }]);
  }

  /** Adds a text to those of the backend that are headed "Info", once. */
  inform(text: string): void {
    this.msgs.update((shown) => [...(shown ?? []).filter((message) => message.text !== text), { type: 'I', text }]);
  }

  /** Shows the errors and messages of an answer. True when this answer is sound, whatever earlier ones held. */
  verifyErrors(answer: Partial<Answer> | null | undefined, withMessages = true): boolean {
    return this.judge(answer?.errors ?? [], withMessages ? answer?.messages : []);
  }

  /** The same for the answers to several requests of one action; true when all are sound. */
  verifyForkErrors(answers: readonly (Partial<Answer> | null | undefined)[], withMessages = true): boolean {
    const { errors, messages } = mergeAnswers(answers);
    return this.judge(errors, withMessages ? messages : []);
  }

  private judge(errors: ServiceError[], messages: ServiceMessage[] | null | undefined): boolean {
    // Two answers may come before the panel is drawn again; none hides what the other said.
    if (messages?.length) this.msgs.update((shown) => [...(shown ?? []), ...messages]);
    if (!errors.length) return true;
    this.errors.update((shown) => [...(shown ?? []), ...errors]);
    this.ready();
    return false;
  }

  /**
   * Shows why a request failed, beside what other answers have said: an action empties the panel when it starts. A lost
   * session ends in the sign-in screen.
   */
  buildHttpError(failure: Failure): void {
    const { status, errors } = failure as { status?: unknown; errors?: ServiceError[] };
    // A refused upload fails with the body of its answer alone.
    const refusals = status === undefined && errors?.length ? errors : null;
    const lost = refusals ? refusals[0].status === '401' : status === 401 && isOauthError(failure);
    if (lost && this.session.endRefused()) return;
    if (refusals) this.errors.update((shown) => [...(shown ?? []), ...refusals]);
    else this.httpErrors.update((shown) => [...shown, named(failure)]);
  }

  /** Shows a server message, asked for by its id, as an error. */
  buildErrorFromMessage(answer: Answer<MessageRow[]>): void {
    if (!answer?.value) return this.buildHttpError(answer as unknown as Failure);
    const [row] = answer.value;
    if (row) this.errors.set([errorOf(row)]);
  }

  /**
   * Asks for something. A newer request of the same name drops the older one's answer, and leaving the screen drops
   * all; only a sound answer reaches `use`, everything else is shown.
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

  /** Asks again for what the screen cannot do without and could not load, such as option lists. False when there is nothing. */
  retryFailed(): boolean {
    const missing = [...this.needed()].flatMap(([name, state]) => (state ? { name, ...state } : []));
    for (const { name, retry } of missing) {
      this.drop(name);
      retry();
    }
    return missing.length > 0;
  }

  /**
   * Saves something. While a request of that name is under way another one is not sent, so that nothing is stored
   * twice; one that is under way is carried out even when the screen is left, and a toast tells if it went wrong.
   */
  send<A extends Partial<Answer>>(
    name: string,
    request: Observable<A>,
    use: (answer: A) => void,
    options: RunOptions = {},
  ): void {
    if (!this.sending(name)) this.follow(name, this.own.carryOut(request), use, options);
  }

  /** Nobody waits any more for what was asked under that name. If it is missing, the panel no longer says why. */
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

  /** Whether a request of that name is under way. */
  sending(name: string): boolean {
    return this.pending().includes(name);
  }

  private follow<A extends Partial<Answer>>(
    name: string,
    request: Observable<A>,
    use: (answer: A) => void,
    { messages, quiet, failed }: RunOptions,
  ): Subscription {
    const mark = quiet ? null : name;
    if (mark) this.pending.update((names) => [...names, mark]);
    // What is not a plain call, such as a row of steps, can fail by the end of the session: the next user must not read that.
    const subscription = request.pipe(takeUntil(this.own.ended)).subscribe({
      next: (answer) => {
        if (this.left) return this.tellAfterLeaving(refusalsOf(answer));
        if (this.verifyErrors(answer, messages)) use(answer);
        else failed?.(answer as Answer);
      },
      error: (reason: Failure) => {
        const failure = named(reason);
        if (this.left) return this.tellAfterLeaving([failure]);
        this.buildHttpError(failure);
        failed?.(failure);
      },
    });
    subscription.add(() => mark && this.pending.update((names) => without(names, mark)));
    return subscription;
  }

  private tellAfterLeaving(failures: Failure[]): void {
    const reasons = failures.flatMap((failure) => reasonsOf(failure, (key) => this.texts.translateLabel(key)));
    new Set(reasons).forEach((reason) => this.toasts.show('error', reason));
  }
}

/** All that an answer says went wrong. That of `sendEach` also names the requests that failed. */
function refusalsOf(answer: (Partial<Answer> & { failures?: Failure[] }) | null): Failure[] {
  const { errors, messages, failures = [] } = answer ?? {};
  const told = (messages ?? []).filter(({ type }) => type === 'E').map(({ text }) => ({ message: text }));
  return [...(errors?.length ? [{ errors }] : []), ...told, ...failures.map(named)];
}

const without = (names: readonly string[], name: string): readonly string[] => {
  const at = names.indexOf(name);
  return names.filter((_, i) => i !== at);
};

/** A screen's own state: `readonly screen = injectScreen()`. */
export const injectScreen = (): Screen => new Screen();
