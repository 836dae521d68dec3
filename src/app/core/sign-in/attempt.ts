import { firstValueFrom, Observable, ReplaySubject, takeUntil } from 'rxjs';
import { Answer, Failure } from '../backend/answer';
import { Screen } from '../screen/screen';
import { RoleDecision } from './role-decision';

export type RoleQuestion = Extract<RoleDecision, { kind: 'ask' }>;

/** Somebody is not let in: in the form in which the access endpoint says so. */
export interface Refusal {
  status: number;
  name: string;
  message: string;
  error: { error?: string; error_description?: string } | null;
}

/** How an attempt ended. What stopped it is shown on its screen; a refusal is shown by who asked. */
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
/** An answer lacks what it must hold. */
export const oddAnswer = because(null);

/** Ends an attempt from within. */
export class Stop extends Error {
  constructor(readonly outcome: Outcome = 'stopped') {
    super();
  }
}

type ShowFailure = (failure: Failure) => Outcome | void;

/**
 * One attempt to sign in: a chain of requests. Each answer is judged by itself, what goes wrong is shown on the
 * sign-in screen, and once the attempt is over no late answer carries it on.
 */
export class Attempt {
  /** Also ends what is only asked for later. */
  private readonly over = new ReplaySubject<void>(1);

  constructor(
    readonly screen: Screen,
    /** Started by opening an address, and not by the form. */
    readonly byItself: boolean,
  ) {}

  end(): void {
    this.over.next();
  }

  /** What a request answers. A failed request stops the attempt. */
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

  /** The value of a sound answer. Errors in it stop the attempt too. */
  async ask<T>(request: Observable<Answer<T>>, show?: ShowFailure): Promise<T> {
    const answer = await this.answer(request, show);
    if (!this.screen.verifyErrors(answer)) throw new Stop();
    return answer.value;
  }

  /** For what is nice to have: whatever goes wrong is shown and stops nothing. */
  async hope<A>(request: Observable<A>, use: (answer: A) => void): Promise<void> {
    const answer = await this.answer(request).catch(() => null);
    if (answer && this.screen.verifyErrors(answer)) use(answer);
  }

  /** The failure of a grant, or of what else decides who is let in. */
  readonly showRefusal = (failure: Failure): Outcome => {
    const { status, error } = failure as Refusal;
    if (status === 404) {
      this.showFailure(failure);
      return 'stopped';
    }
    if (['user_must_reset_password', 'password_expired'].includes(error?.error_description ?? ''))
      return 'change password';
    // A lost connection, a time-out or the backend's own errors tell more than that somebody is not let in.
    const tellsMore = !status || (!!error && 'errors' in error);
    if (tellsMore) this.showFailure(failure);
    return refuse(tellsMore ? null : (failure as Refusal));
  };

  readonly showFailure = (failure: Failure): void => this.screen.buildHttpError(failure);
}
