import { computed, inject, signal } from '@angular/core';
import { defer, Observable, tap } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { mapRead, send } from '@core/backend/read';
import { injectSaveChanges } from '@core/screen/save-changes';
import { Screen } from '@core/screen/screen';
import { StepOnce } from '@core/screen/step-once';
import { holdUnsent } from '@core/screen/unsent';
import { local } from '@core/storage/storage';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { sortArray } from '@core/values/lists';
import { ListDefinition } from '@lists/definition';
import { List } from '@lists/list';
import { yearAndPeriod } from '@lookups/calendars';
import { ownContracts } from '@lookups/ticket-lists';
import { contractField } from '../contract-lists';
import { closureColumns, monthOf } from './closure-columns';
import { closeContractByPeriod, Closure, getMonthlyClosed } from './closure-requests';
import { canBeClosed, closesPeriods } from './closure-rights';
import { Statement } from './statement';

const start = { year: null as string | null, period: null as string | null, contract: null as string | null };
type Filter = typeof start;
type Closures = { Closures: Closure[] | null }[];

const idOf = (closure: Closure) => closure.ZVX_ContractClosureProcess_ID;

/**
 * Adds a text for the search box, which also finds what no column shows, such as the status code and the unformatted baseline.
 */
const toRow = (closure: Closure) => ({
  ...closure,
  searched: [closure.Contract, closure.Closure_Status, closure.Baseline].join(' '),
});
type Row = ReturnType<typeof toRow>;

/**
 * The state of the screen: the closures of a month, the statement that replaces the list while it is open, and the closing of
 * the period.
 */
export class MonthlyClosure {
  readonly texts = inject(TextsService);
  readonly http = inject(HttpClientService);
  readonly saveChanges = injectSaveChanges();
  readonly role = local.get('roleID');

  readonly list: List<Filter, Row, Closures> = new List<Filter, Row, Closures>((list) => this.define(list));
  readonly screen: Screen = this.list.screen;
  readonly statement = computed(() => this.list.opened() as Statement | null);
  readonly offersClosing = computed(() => this.hasClosable(this.list));
  readonly steps = new StepOnce(this.screen);
  /** Ids of the closures whose balance lacks stored adjustments because a reprocessing has failed. */
  readonly unprocessed = signal<readonly number[]>([]);
  /** The month whose closures are listed, such as "03/2021". */
  readonly month = computed(() => {
    const [first] = this.list.found()?.rows ?? [];
    return first && monthOf(first);
  });
  readonly closing = computed(() => this.screen.sending('close'));

  constructor() {
    holdUnsent(() => {
      const statement = this.statement();
      return !!statement?.adjustments.isChanged() && !statement.sending();
    }, 'REPORT.OUTSOURCING.MONTHLY_CLOSED.WARN_MESSAGE_EXIT');
  }

  /** Closes the open statement. The list is as it was. */
  leave(): void {
    this.list.opened.set(null);
  }

  closePeriod(): void {
    const [found, ticked] = [this.list.found(), this.list.ticked()];
    if (!found || !ticked.length) return;
    const { period } = found.asked;
    // Those that are still to be closed, whatever is ticked or searched for meanwhile.
    let due: readonly Closure[] = ticked;
    const learn = (closures: readonly Closure[]) => {
      this.refresh(closures);
      due = due.filter((each) => canBeClosed(closures.find((newer) => idOf(newer) === idOf(each)) ?? each));
    };
    // If the response got lost, the backend may have closed only some of them.
    const look = this.getClosures().pipe(tap(({ value }) => learn(value ?? [])));
    this.steps.take({
      name: 'close',
      record: period,
      send: defer(() => closeContractByPeriod(this.http, period!, due)),
      look,
      isTaken: () => !due.length,
      // Perhaps a colleague has closed some of them. They lose their tick, so that the others can be closed.
      refused: () => this.screen.run('close', look, () => undefined),
      done: (answer) => {
        this.tellSuccess('REPORT.OUTSOURCING.MONTHLY_CLOSED.CONTRACTS_PERIOD_CLOSE', answer);
        this.list.untick();
        // If the user has begun a search meanwhile, that one brings the new state.
        if (!this.list.searching()) this.list.reload();
      },
    });
  }

  /** Reads the closures of the list again. */
  getClosures(): Observable<Answer<Closure[]>> {
    const { period, contract } = this.list.found()!.asked;
    return send(
      this.http,
      mapRead(getMonthlyClosed(period, contract), ([first]) => first?.Closures ?? []),
    );
  }

  /** Updates these closures in the list. */
  refresh(closures: readonly Closure[]): void {
    const newer = new Map(closures.map((closure) => [idOf(closure), closure]));
    this.list.update((row) => (newer.has(idOf(row)) ? toRow(newer.get(idOf(row))!) : row));
  }

  /** Shows the messages of a successful response, or this text if there are none. */
  tellSuccess(text: TextKey, answer?: Answer): void {
    if (answer?.messages?.length) return;
    this.screen.verifyErrors({ messages: [{ type: 'S', text: this.texts.translateLabel(text) }] });
  }

  private open(closure: Closure): void {
    const statement = new Statement(this, closure);
    this.screen.clear();
    this.list.opened.set(statement);
    statement.read();
  }

  private hasClosable(list: List<Filter, Row, Closures>): boolean {
    return closesPeriods(this.role) && !!list.found()?.rows.some(canBeClosed);
  }

  private define(list: List<Filter, Row, Closures>): ListDefinition<Filter, Row, Closures> {
    const { screen } = list;
    const time = yearAndPeriod(screen);
    const contracts = ownContracts(screen);
    const { columns, cards } = closureColumns(this.texts);
    const hasBoxes = () => this.hasClosable(list) && !screen.isMobile();
    return {
      panel: 'open',
      start,
      cleared: (form) => ({ ...start, ...time.cleared(form) }),
      fields: [
        ...time.fields,
        {
          ...contractField(contracts),
          onlyEntry: 'hidden',
          clearsOnlyEntry: true,
          shown: () => contracts.rows().length > 1,
        },
      ],
      // A search would close the statement, and the outcome of what is being sent would stand above another one.
      ready: ({ year, period }) => !!year && !!period && !this.statement()?.sending(),
      searchWhileLoading: true,
      runs: 'on search',
      request: ({ period, contract }) => getMonthlyClosed(period, contract),
      rows: ([first]) => sortArray((first?.Closures ?? []).map(toRow), 'Reference', { numeric: true }),
      columns,
      cards,
      rowKey: 'ZVX_ContractClosureProcess_ID',
      facets: ['Contract_Unit_Type', 'Closure_Status'],
      facetMode: 'mixed',
      sort: { field: 'Reference', order: 'asc' },
      naturalOrder: true,
      search: { fields: ['searched', ...columns], pattern: true, allPages: true },
      keeps: ['search text'],
      get ticks() {
        return hasBoxes() && canBeClosed;
      },
      open: (closure) => this.open(closure),
    };
  }
}
