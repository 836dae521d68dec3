/*
 * Shows income statements and, in their place, the details of one row. Two searches work in turn:
 * the first loads the statements for the filter, the second loads a row's postings and months with
 * a filter derived from the first one's result. Details therefore need a loaded statement. Going
 * back clears only the second search, so the statements don't have to be requested again.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, computed, inject, Injector, signal } from '@angular/core';
import { AppEnvService } from '@core/environment/app-env.service';
import { injectScreen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { Ask, Search } from '@lists/search';
import { injectPictures } from '@shared/person/pictures';
import { PICTURE_HEIGHT } from '../parts/columns';
import { DASHBOARD_PARTS } from '../parts/dashboard-parts';
import { DashboardSearch } from '../parts/dashboard-search';
import { LineDetails, LineDetailsComponent } from './line-details.component';
import { ACCOUNTING, detailFilter, DreTreeRow, unitStatements } from './statement';
import { statementFilterPanel } from './statement-filter';
import {
  getIncomeStatement,
  getIncomeStatementDetails,
  getIncomeStatementMonths,
  StatementFilter,
} from './statement-reads';
import { UnitStatementComponent } from './unit-statement.component';

/** The income statement of each business unit. The magnifier of a row replaces them with that row's months and postings. */
@Component({
  selector: '[incomeStatement]',
  imports: [DASHBOARD_PARTS, LineDetailsComponent, UnitStatementComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './income-statement.component.html',
})
export class IncomeStatementComponent {
  private readonly env = inject(AppEnvService);
  private readonly texts = inject(TextsService);
  private readonly injector = inject(Injector);
  /** The magnifier that opened the details. It gets the focus back when they close. */
  private opener: HTMLElement | null = null;

  protected readonly screen = injectScreen();
  protected readonly pictures = injectPictures(PICTURE_HEIGHT);
  /** Whether the trees of all units show the column with the balance of the year before. */
  protected readonly lastBalance = signal(false);

  protected readonly search = new DashboardSearch(
    this.screen,
    (asked: StatementFilter, ask) => this.loadReport(asked, ask),
    (units) => this.pictures.load(units.map(({ unit }) => unit.AD_Image_ID)),
  );
  protected readonly details = new Search(this.screen, (row: DreTreeRow, ask) => this.loadDetails(row, ask));
  protected readonly loading = computed(() => this.search.loading() || this.details.loading());
  /**
   * The panel gets a small object instead of the search itself, so that its loading state covers
   * the details as well.
   */
  protected readonly panel = statementFilterPanel(
    this.screen,
    { run: (asked) => this.search.run(asked), clear: () => this.search.clear(), loading: this.loading },
    () => {
      this.screen.msgs.set(null);
      this.lastBalance.set(false);
    },
  );
  /** Currency of the statement on screen; the form may have changed since the search. */
  protected readonly currency = computed(() => this.search.result()?.asked.currency ?? '');

  protected openDetails(row: DreTreeRow): void {
    // Read before anything changes on screen, since the focus can move once the trees are
    // replaced.
    this.opener = document.activeElement as HTMLElement | null;
    this.screen.clear();
    this.details.run(row);
  }

  protected backToDRE(): void {
    this.screen.clear();
    this.details.clear();
    // The focus has to wait until the view is rendered without the details. The injector is passed
    // because this method runs outside an injection context.
    afterNextRender(() => this.opener?.focus(), { injector: this.injector });
  }

  private async loadReport(asked: StatementFilter, ask: Ask) {
    this.lastBalance.set(false);
    const { value } = await ask(getIncomeStatement(asked));
    // The label follows the language chosen for the report, which may differ from that of the
    // screen. Anything but EN_US gives Portuguese.
    const netMargin = this.texts.translateIn(
      asked.language === 'EN_US' ? 'en_US' : 'pt_BR',
      `${ACCOUNTING}.NET_MARGIN`,
    );
    const units = unitStatements(value?.[0], netMargin);
    // Units that all lack rows count as no result. If one has rows, the empty ones are kept too.
    return units.some(({ rows }) => rows.length) ? units : null;
  }

  private async loadDetails(row: DreTreeRow, ask: Ask): Promise<LineDetails> {
    const { account } = row;
    // Uses the filter of the statement on screen and not the form's present values. The result
    // can't be missing here, as a row comes only from a loaded statement.
    const asked = detailFilter(this.search.result()!.asked, row);
    // Both requests run side by side. A row without an account id skips the postings and ends up
    // with an empty list, but its months are still requested.
    const [postings, months] = await Promise.all([
      account.account ? ask(getIncomeStatementDetails(asked, account, this.env.setting('default_company'))) : null,
      ask(getIncomeStatementMonths(asked, account)),
    ]);
    return { name: account.acctName?.trim() ?? '', postings: postings?.value ?? [], months: months.value ?? [] };
  }
}
