import { inject, signal } from '@angular/core';
import { isObservable, Observable } from 'rxjs';
import { Answer, Failure } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { Read, send } from '@core/backend/read';
import { RunOptions, Screen } from '@core/screen/screen';

type Request<T> = Read<T> | Observable<Answer<T>>;

/**
 * Sends one read of a search and gives its sound answer. Errors and failures are shown and end the search, unless it goes on
 * with `.catch(…)`. For a search that a newer one has replaced it never returns.
 */
export type Ask = <T>(request: Request<T>, options?: Pick<RunOptions, 'messages'>) => Promise<Answer<T>>;

/** What was asked, and all that came of it. */
export interface Result<Q, A> {
  asked: Q;
  answer: A;
}

export interface SearchSettings<Q, A> {
  answered?: (result: Result<Q, A>) => void;
  /** The last result goes when a search begins: for figures that don't tell whose they are. Else it stays until it is replaced. */
  hidesOld?: boolean;
}

/** Ends a search whose read went wrong; the screen shows the reason already. */
const SHOWN = Symbol('shown');

let searches = 0;

/**
 * A search of one read or several, together or in turn:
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
  /** The names of the reads of the latest search; a new list is a new search. */
  private reads: string[] = [];

  readonly result = this.last.asReadonly();
  readonly loading = () => this.state() === 'loading';
  /** The latest search was refused or failed. */
  readonly failed = () => this.state() === 'failed';

  constructor(
    private readonly screen: Screen,
    private readonly load: (asked: Q, ask: Ask) => Promise<A>,
    private readonly settings: NoInfer<SearchSettings<Q, A>> = {},
  ) {}

  /** Drops all that is still on its way for an older search. What the alert panel shows stays. */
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
      // An answer that makes no sense is a failed search, not a dead page.
      console.error(reason);
      this.screen.buildHttpError(reason as Failure);
    };
    this.load(asked, (request, options) => this.ask(reads, request, options)).then(answered, failed);
  }

  /** A read that fills in after the result shows. It ends with its search, and its failure touches nothing else. */
  later<T>(request: Request<T>, use: (answer: Answer<T>) => void, options: RunOptions = {}): void {
    const name = `${this.name} read ${this.reads.length}`;
    this.reads.push(name);
    this.screen.run(name, isObservable(request) ? request : send(this.http, request), use, { quiet: true, ...options });
  }

  /** No result, and none to come. */
  clear(): void {
    this.dropReads();
    this.last.set(null);
    this.state.set('resting');
  }

  private ask<T>(reads: string[], request: Request<T>, options: RunOptions = {}): Promise<Answer<T>> {
    const answer = new Promise<Answer<T>>((resolve, reject) => {
      if (reads === this.reads) this.later(request, resolve, { ...options, failed: () => reject(SHOWN) });
    });
    // Of two reads that fail, only the first is waited for.
    answer.catch(() => undefined);
    return answer;
  }

  private dropReads(): string[] {
    this.reads.forEach((name) => this.screen.drop(name));
    return (this.reads = []);
  }
}
