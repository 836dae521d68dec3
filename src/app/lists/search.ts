import { inject, signal } from '@angular/core';
import { isObservable, Observable } from 'rxjs';
import { Answer, Failure } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { Read, send } from '@core/backend/read';
import { RunOptions, Screen } from '@core/screen/screen';

type Request<T> = Read<T> | Observable<Answer<T>>;

/**
 * Sends one request of a search and resolves with its successful answer. Errors are shown and end the search, unless the caller
 * handles them with `.catch(…)`. If a newer search has started, the promise never resolves.
 */
export type Ask = <T>(request: Request<T>, options?: Pick<RunOptions, 'messages'>) => Promise<Answer<T>>;

/** The result of a search, together with what was searched for. */
export interface Result<Q, A> {
  asked: Q;
  answer: A;
}

export interface SearchSettings<Q, A> {
  answered?: (result: Result<Q, A>) => void;
  /**
   * Hides the last result as soon as a new search begins. Use it for figures that don't say what they belong to. By default the
   * old result stays until the new one arrives.
   */
  hidesOld?: boolean;
}

/** Rejects the requests of a search whose errors are already shown on the screen. */
const SHOWN = Symbol('shown');

let searches = 0;

/**
 * A search that consists of one or more requests, in parallel or one after the other:
 *
 *     new Search(screen, async (asked: Filter, ask) => {
 *       const [sales, costs] = await Promise.all([ask(getSales(asked)), ask(getCosts(asked))]);
 *       return { sales: sales.value, costs: costs.value };
 *     });
 */
export class Search<Q, A> {
  private readonly http = inject(HttpClientService);
  private readonly name = `search ${++searches}`;
  private readonly last = signal<Result<Q, A> | null>(null);
  private readonly state = signal<'resting' | 'loading' | 'failed'>('resting');
  /**
   * Names of the requests of the latest search. Each search gets a new array, by which late answers recognise that they are
   * outdated.
   */
  private reads: string[] = [];

  readonly result = this.last.asReadonly();
  readonly loading = () => this.state() === 'loading';
  /** Whether the latest search was refused or failed. */
  readonly failed = () => this.state() === 'failed';

  constructor(
    private readonly screen: Screen,
    private readonly load: (asked: Q, ask: Ask) => Promise<A>,
    private readonly settings: NoInfer<SearchSettings<Q, A>> = {},
  ) {}

  /** Starts a search and cancels the requests of the previous one. Messages in the alert panel stay. */
  run(asked: Q): void {
    const reads = this.dropReads();
    if (this.settings.hidesOld) this.last.set(null);
    this.state.set('loading');
    const answered = (answer: A) => {
      if (reads !== this.reads) return;
      this.state.set('resting');
      this.last.set({ asked, answer });
      this.settings.answered?.({ asked, answer });
    };
    const failed = (reason: unknown) => {
      if (reads !== this.reads) return;
      this.state.set('failed');
      if (reason === SHOWN) return;
      // An answer with unexpected content counts as a failed search; it must not break the page.
      console.error(reason);
      this.screen.buildHttpError(reason as Failure);
    };
    this.load(asked, (request, options) => this.ask(reads, request, options)).then(answered, failed);
  }

  /** Sends a request that completes the result after it is shown. A new search cancels it. If it fails, the result stays. */
  later<T>(request: Request<T>, use: (answer: Answer<T>) => void, options: RunOptions = {}): void {
    const name = `${this.name} read ${this.reads.length}`;
    this.reads.push(name);
    this.screen.run(name, isObservable(request) ? request : send(this.http, request), use, { quiet: true, ...options });
  }

  /** Removes the result and cancels a search that is under way. */
  clear(): void {
    this.dropReads();
    this.last.set(null);
    this.state.set('resting');
  }

  private ask<T>(reads: string[], request: Request<T>, options: RunOptions = {}): Promise<Answer<T>> {
    const answer = new Promise<Answer<T>>((resolve, reject) => {
      if (reads === this.reads) this.later(request, resolve, { ...options, failed: () => reject(SHOWN) });
    });
    // When several requests fail, the search only waits for the first; without this, the browser would report the others as
    // unhandled.
    answer.catch(() => undefined);
    return answer;
  }

  private dropReads(): string[] {
    this.reads.forEach((name) => this.screen.drop(name));
    return (this.reads = []);
  }
}
