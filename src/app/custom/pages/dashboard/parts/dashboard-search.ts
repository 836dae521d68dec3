import { inject, Signal, signal } from '@angular/core';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { scrollToMessages } from '@core/values/page';
import { Ask, Search } from '@lists/search';

/** What a read that fills in later has brought: undefined while it is under way, null when it went wrong. */
export type Later<T> = Signal<T | null | undefined>;

/**
 * The search of a dashboard. Nothing on its panels says whose figures they are, so they go when a search begins and stay away
 * when it fails. `load` gives null for an empty answer, which the alert panel then tells.
 */
export class DashboardSearch<Q, A> extends Search<Q, A | null> {
  constructor(
    screen: Screen,
    load: (asked: Q, ask: Ask) => Promise<A | null>,
    answered?: (answer: NoInfer<A>, asked: NoInfer<Q>) => void,
  ) {
    const texts = inject(TextsService);
    const tellNone = () => {
      screen.inform(texts.translateLabel('APP.MESSAGES.NO_RESULTS_FOUND'));
      scrollToMessages();
    };
    super(screen, load, {
      hidesOld: true,
      answered: ({ asked, answer }) => (answer === null ? tellNone() : answered?.(answer, asked)),
    });
  }

  /** What the panels show, when there are any. */
  answer(): A | null {
    return this.result()?.answer ?? null;
  }

  /** Sends a read that the panels don't wait for. */
  fillIn<T>(request: Parameters<typeof this.later<T>>[0]): Later<T> {
    const found = signal<T | null | undefined>(undefined);
    this.later(request, ({ value }) => found.set(value ?? null), { failed: () => found.set(null) });
    return found;
  }
}
