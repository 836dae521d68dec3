import { signal } from '@angular/core';
import { defer, Observable, of, switchMap, tap, throwError } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { Screen } from '@core/screen/screen';
import { sendEach } from '@core/screen/send-each';

interface Backend<R> {
  read: () => Observable<Answer<R[] | null>>;
  write: (id: number, on: boolean) => Observable<Answer>;
  /** Whether an answer without errors means that the change was stored; by default it does. */
  confirms?: (answer: Answer) => boolean;
}

type States = Readonly<Record<number, boolean | undefined>>;

let changes = 0;

/**
 * A list of switches that are saved as soon as they are clicked. A switch moves immediately, and moves back if the change can't
 * be stored.
 */
export class SwitchList<R> {
  /** The state that the user has chosen, for switches that are being saved. */
  private readonly wanted = signal<States>({});
  /** The states that were stored since the rows were loaded. */
  private readonly stored = signal<States>({});

  /** The rows; null until they are loaded. */
  readonly rows = signal<readonly R[] | null>(null);
  /** Whether loading has failed. Then an empty list doesn't mean that there are no rows. */
  readonly failed = signal(false);

  constructor(
    private readonly screen: Screen,
    private readonly name: string,
    private readonly backend: Backend<R>,
  ) {}

  load(): void {
    this.rows.set(null);
    this.stored.set({});
    this.failed.set(false);
    // If the answer contains rows as well as errors, the rows are shown too.
    const show = (answer: unknown) => this.rows.set((answer as Answer<R[] | null>).value ?? []);
    const failed = (reason: unknown) => {
      this.failed.set(true);
      show(reason);
    };
    this.screen.run(this.name, this.backend.read(), show, { messages: false, failed });
  }

  isOn(id: number, asRead: boolean): boolean {
    return this.wanted()[id] ?? this.stored()[id] ?? asRead;
  }

  set(ids: readonly number[], on: boolean): void {
    const resting = ids.filter((id) => this.wanted()[id] === undefined);
    this.wanted.update((wanted) => ({ ...wanted, ...Object.fromEntries(ids.map((id) => [id, on])) }));
    const tell = (answer: unknown) => {
      const { failures, messages } = answer as Answer & { failures: Failure[] };
      failures.forEach((failure) => this.screen.buildHttpError(failure));
      const refused = hasErrors(answer as Answer);
      this.screen.verifyErrors({ messages: messages?.filter(({ type }) => type === 'E' || (refused && type !== 'S')) });
    };
    const request = sendEach(resting, (id) => this.store(id));
    this.screen.send(`switches ${++changes}`, request, tell, { messages: false, failed: tell });
  }

  /**
   * Saves a switch. There is only one request for it at a time, because two could arrive in the wrong order. If the user has
   * clicked it again meanwhile, the latest state is saved next.
   */
  private store(id: number): Observable<Answer> {
    return defer(() => {
      const on = this.wanted()[id]!;
      const note = (answer: Answer) => {
        if (!hasErrors(answer) && (this.backend.confirms?.(answer) ?? true))
          this.stored.update((stored) => ({ ...stored, [id]: on }));
      };
      return sendEach([id], () => this.backend.write(id, on).pipe(tap(note))).pipe(
        switchMap(({ value: [{ answer, failure }] }) => {
          if (this.wanted()[id] !== on) return this.store(id);
          this.wanted.update((wanted) => ({ ...wanted, [id]: undefined }));
          return answer ? of(answer) : throwError(() => failure);
        }),
      );
    });
  }
}
