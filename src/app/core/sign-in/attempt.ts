import { firstValueFrom, Observable, ReplaySubject, takeUntil } from 'rxjs';
import { Answer, Failure } from '../backend/answer';
import { Screen } from '../screen/screen';
import { RoleDecision } from '../session/role-decision';

export type RoleQuestion = Extract<RoleDecision, { kind: 'ask' }>;

/** Why somebody can't sign in, in the format of the access endpoint's errors. */
export interface Refusal {
  status: number;
  name: string;
  message: string;
  error: { error?: string; error_description?: string } | null;
}

/** Result of an attempt to sign in. After "stopped" the reason is already shown; a refusal is shown by the caller. */
export type Outcome =
  'opened' | 'stopped' | 'change password' | { kind: 'refuse'; refusal: Refusal | null } | RoleQuestion;

export const refuse = (refusal: Refusal | null): Outcome => ({ kind: 'refuse', refusal });

const because = (error: Refusal['error']): Refusal => ({
  status: 401,
  name: 'Refusal',
  message: 'Unauthorized',
  error,
});

export const withoutRole = because({ error: 'invalid_request', error_description: 'user_without_role' });
/** For an answer that lacks something it must contain. */
export const oddAnswer = because(null);

/** Thrown to end an attempt to sign in. */
export class Stop extends Error {
  constructor(readonly outcome: Outcome = 'stopped') {
    super();
  }
}

type ShowFailure = (failure: Failure) => Outcome | void;

/**
 * An attempt to sign in: a chain of requests. Each answer is checked, and errors are shown on the sign-in screen. Once the
 * attempt has ended, late answers are ignored.
 */
export class Attempt {
  /** A ReplaySubject, so that requests which start after the end are stopped too. */
  private readonly over = new ReplaySubject<void>(1);

  constructor(
    readonly screen: Screen,
    /** Whether the attempt was started by opening an address, not by the sign-in form. */
    readonly byItself: boolean,
  ) {}

  end(): void {
    this.over.next();
  }

  /** Waits for an answer. If the request fails, the attempt ends. */
  async answer<A>(request: Observable<A>, show: ShowFailure = this.showFailure): Promise<A> {
    const ended = Symbol();
    const answer = await firstValueFrom(request.pipe(takeUntil(this.over)), { defaultValue: ended }).catch(
      (failure) => {
        throw new Stop(show(failure) ?? 'stopped');
      },
    );
    if (answer === ended) throw new Stop();
    return answer as A;
  }

  /** Waits for an answer and returns its value. If the request fails or the answer has errors, the attempt ends. */
  async ask<T>(request: Observable<Answer<T>>, show?: ShowFailure): Promise<T> {
    const answer = await this.answer(request, show);
    if (!this.screen.verifyErrors(answer)) throw new Stop();
    return answer.value;
  }

  /** For data that isn't essential: errors are shown, but the attempt continues. */
  async hope<A>(request: Observable<A>, use: (answer: A) => void): Promise<void> {
    const answer = await this.answer(request).catch(() => null);
    if (answer && this.screen.verifyErrors(answer)) use(answer);
  }

  /** Handles the failure of a request that decides whether the user may sign in. */
  readonly showRefusal = (failure: Failure): Outcome => {
    const { status, error } = failure as Refusal;
    if (status === 404) {
      this.showFailure(failure);
      return 'stopped';
    }
    if (['user_must_reset_password', 'password_expired'].includes(error?.error_description ?? ''))
      return 'change password';
    // If the connection broke, it timed out or the backend sent its own errors, these say more than a general refusal, so they
    // are shown instead.
    const tellsMore = !status || (!!error && 'errors' in error);
    if (tellsMore) this.showFailure(failure);
    return refuse(tellsMore ? null : (failure as Refusal));
  };

  readonly showFailure = (failure: Failure): void => this.screen.buildHttpError(failure);
}
