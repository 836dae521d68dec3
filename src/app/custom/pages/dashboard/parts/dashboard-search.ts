import { inject, Signal, signal } from '@angular/core';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { Ask, Search } from '@lists/search';

/** Data that arrives after the panels are shown: undefined while it is loading, null if that failed. */
export type Later<T> = Signal<T | null | undefined>;

/**
 * The search of a dashboard. Its panels don't say whose figures they show, so the old figures disappear when a search begins,
 * and stay away if it fails. `load` returns null if nothing was found; the alert panel then says so.
 */
export class DashboardSearch<Q, A> extends Search<Q, A | null> {
  constructor(
    screen: Screen,
    load: (asked: Q, ask: Ask) => Promise<A | null>,
    answered?: (answer: NoInfer<A>, asked: NoInfer<Q>) => void,
  ) {
    const texts = inject(TextsService);
    const tellNone = () => screen.inform(texts.translateLabel('APP.MESSAGES.NO_RESULTS_FOUND'));
    super(screen, load, {
      hidesOld: true,
      answered: ({ asked, answer }) => (answer === null ? tellNone() : answered?.(answer, asked)),
    });
  }

  /** The answer that the panels show, or null if there is none. */
  answer(): A | null {
    return this.result()?.answer ?? null;
  }

  /** Sends a request that the panels don't wait for. */
  fillIn<T>(request: Parameters<typeof this.later<T>>[0]): Later<T> {
    const found = signal<T | null | undefined>(undefined);
    this.later(request, ({ value }) => found.set(value ?? null), { failed: () => found.set(null) });
    return found;
  }
}
