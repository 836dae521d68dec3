import { DestroyRef, inject, signal } from '@angular/core';
import { injectScreen } from '@core/screen/screen';
import { lookup } from '@forms/option-list';
import { FilterPanel } from '@lists/filter-panel';
import { Ask, Search } from '@lists/search';
import { ProcessCard, toCards } from './cards';
import { Environment, getAllQueries, getAllReturnResults, getEnvironments } from './monitor-reads';

interface Filter {
  environment: number | null;
}

/** Milliseconds for which each proactive environment is shown. */
const TURN = 70_000;
const MINUTE = 60_000;

async function loadCards({ environment }: Filter, ask: Ask): Promise<ProcessCard[]> {
  const queries = (await ask(getAllQueries(environment))).value ?? [];
  const returns = queries.flatMap((query) => query.ZV_MonWStoreRet_ID_Ex?.ZV_MonWStoreRet_ID ?? []);
  const met = returns.length ? (await ask(getAllReturnResults(returns))).value : [];
  return toCards(queries, met ?? []);
}

/** The state of the web-store monitor: which environment it shows, and its cards. */
export class Monitor {
  private readonly timers: ReturnType<typeof setInterval>[] = [];

  readonly screen = injectScreen();
  /** The current time, updated every minute: a card may begin to flash between two loads. */
  readonly now = signal(Date.now());
  readonly search = new Search(this.screen, loadCards);
  readonly panel = new FilterPanel<Filter>(
    this.screen,
    { run: (asked) => this.load(asked), clear: () => this.search.clear(), loading: this.search.loading },
    {
      panel: 'open',
      start: { environment: null },
      fields: [
        {
          kind: 'native',
          of: 'environment',
          holdsNumber: true,
          id: 'environment',
          label: 'DASHBOARD.MONITORING.ENVIRONMENT',
          options: lookup(getEnvironments, { id: 'ZV_MonWStore_ID', text: 'Name' })(this.screen, {
            loaded: (environments) => this.begin(environments),
          }),
          required: true,
          wide: true,
        },
      ],
      ready: ({ environment }) => environment !== null,
    },
  );

  constructor() {
    this.timers.push(setInterval(() => this.now.set(Date.now()), MINUTE));
    inject(DestroyRef).onDestroy(() => this.timers.forEach(clearInterval));
  }

  private begin(environments: readonly Environment[]): void {
    if (environments.length === 1) this.show(environments[0]);
    const proactive = environments.filter(({ ZV_IsProActiveMonitoring }) => ZV_IsProActiveMonitoring);
    let turn = 0;
    if (proactive.length) this.timers.push(setInterval(() => this.show(proactive[turn++ % proactive.length]), TURN));
  }

  /** Shows an environment, even while another one is loading or the user has chosen another. */
  private show({ ZV_MonWStore_ID: environment }: Environment): void {
    this.panel.form.set({ environment });
    this.screen.clear();
    this.load({ environment });
  }

  private load(asked: Filter): void {
    // If the load fails, the previous shop's cards must not stand under this one's name.
    if (this.search.result()?.asked.environment !== asked.environment) this.search.clear();
    this.now.set(Date.now());
    this.search.run(asked);
  }
}
