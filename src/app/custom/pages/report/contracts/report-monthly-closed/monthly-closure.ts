import { computed, inject } from '@angular/core';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { Screen } from '@core/screen/screen';
import { local } from '@core/storage/storage';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { sortArray } from '@core/values/lists';
import { ListDefinition } from '@lists/definition';
import { List } from '@lists/list';
import { yearAndPeriod } from '@lookups/calendars';
import { ownContracts } from '@lookups/ticket-lists';
import { contractField } from '../contract-lists';
import { closureColumns } from './closure-columns';
import { closeContractByPeriod, Closure, getMonthlyClosed } from './closure-requests';
import { canBeClosed, closesPeriods } from './closure-rights';
import { READING, Statement, StatementHost } from './statement';

const start = { year: null as string | null, period: null as string | null, contract: null as string | null };
type Filter = typeof start;
type Closures = { Closures: Closure[] | null }[];

/** The search box also goes by the status code and the plain baseline, which no column shows. */
const toRow = (closure: Closure) => ({
  ...closure,
  searched: [closure.Contract, closure.Closure_Status, closure.Baseline].join(' '),
});
type Row = ReturnType<typeof toRow>;

/** The closures of a month, the statement that is open in their place, and the closing of the period. */
export class MonthlyClosure implements StatementHost {
  private readonly texts = inject(TextsService);
  readonly http = inject(HttpClientService);
  readonly role = local.get('roleID');

  readonly list: List<Filter, Row, Closures> = new List<Filter, Row, Closures>((list) => this.define(list));
  readonly screen: Screen = this.list.screen;
  readonly statement = computed(() => this.list.opened() as Statement | null);
  readonly offersClosing = computed(() => this.hasClosable(this.list));
  readonly closing = computed(() => this.screen.sending('close'));

  /** `askToLeave` asks whether unsent adjustments may be lost, and goes on after a yes. */
  constructor(private readonly askToLeave: (goOn: () => void) => void) {}

  /** Back to the list as it was. */
  leave(then?: () => void): void {
    const goOn = () => {
      this.screen.drop(READING);
      this.list.opened.set(null);
      then?.();
    };
    if (this.statement()?.hasChanges()) this.askToLeave(goOn);
    else goOn();
  }

  closePeriod(): void {
    const [found, ticked] = [this.list.found(), this.list.ticked()];
    if (!found || !ticked.length) return;
    this.screen.clear();
    const done = (answer: Answer) => {
      this.tellSuccess('REPORT.OUTSOURCING.MONTHLY_CLOSED.CONTRACTS_PERIOD_CLOSE', answer);
      // A search that the user has begun meanwhile goes first.
      if (!this.list.searching()) this.list.reload();
    };
    this.screen.send('close', closeContractByPeriod(this.http, found.asked.period!, ticked), done, { messages: false });
  }

  refreshed(closure: Closure): void {
    const id = closure.ZVX_ContractClosureProcess_ID;
    this.list.update((row) => (row.ZVX_ContractClosureProcess_ID === id ? toRow(closure) : row));
  }

  tellSuccess(text: TextKey, answer?: Answer): void {
    const own = { type: 'S', text: this.texts.translateLabel(text) } as const;
    this.screen.verifyErrors({ messages: answer?.messages?.length ? answer.messages : [own] });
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
      ready: ({ year, period }) => !!year && !!period,
      searchWhileLoading: true,
      beforeSearch: (goOn) => this.leave(goOn),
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
