/*
 * Loads the tickets, consumption and ratings of one support contract and turns them into the
 * figures of a dashboard. The panel lets a search start once period and contract are filled; the
 * search calls `loadReport`, and the `figures` signal reshapes its answer for the template. The
 * two ticket lists serve different figures: agreed times and priorities use the confirmed tickets,
 * statuses the created ones, and the monthly counts need both.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { injectScreen } from '@core/screen/screen';
import { injectTranslate } from '@core/texts/texts.service';
import { FilterPanel } from '@lists/filter-panel';
import { Ask } from '@lists/search';
import { FIRST_YEAR, MONTHS, periodOptions, yearAndPeriodFields, yearOptions } from '@lookups/calendars';
import { ownContracts } from '@lookups/ticket-lists';
import { KIND_COLOURS, SUPPORT_COLOURS } from '@shared/chart/palettes';
import { DownloadComponent } from '@shared/download/download.component';
import { FileExportService } from '@shared/file-export/file-export.service';
import { getListReportAgingPeriod } from '../../report/tickets/aging-report/aging-reads';
import { DASHBOARD_PARTS } from '../parts/dashboard-parts';
import { DashboardSearch, Later } from '../parts/dashboard-search';
import { TEXT } from '../parts/figures';
import { LegendPieComponent } from '../parts/legend-pie.component';
import { RatingsAnswer } from '../parts/ratings';
import { TicketRatingsComponent } from '../parts/ticket-ratings.component';
import { slaTable } from '../parts/type-tables';
import {
  consumptionByMonth,
  incidentsByPriority,
  openAndConfirmed,
  openByStatus,
  slaByMonth,
  slaByType,
  Ticket,
  ticketsByMonth,
  ticketSheet,
} from './support-figures';
import { Consumption, getSupportConsumptions, getTicketGroupRatingSupport } from './support-reads';

const start = { year: null as string | null, period: null as string | null, contract: null as string | null };
type Filter = typeof start;

/**
 * The three lists are complete when an answer is built, and empty where a request brought nothing.
 * The ratings may still be on their way.
 */
interface Answers {
  /** Tickets that were confirmed in the six months; `created` holds those that were created in them. */
  changed: Ticket[];
  created: Ticket[];
  consumption: Consumption[];
  ratings: Later<RatingsAnswer>;
}

/** How one support contract went in the six months up to a period. */
@Component({
  selector: '[outsourcing.dashboard]',
  imports: [DASHBOARD_PARTS, DownloadComponent, LegendPieComponent, TicketRatingsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './outsourcing-dashboard.component.html',
})
export class OutsourcingDashboardComponent {
  private readonly fileExport = inject(FileExportService);
  private readonly t = injectTranslate();

  protected readonly screen = injectScreen();
  private readonly years = yearOptions(this.screen, MONTHS, FIRST_YEAR);
  /**
   * Built from `years`, so it has to stay below that field.
   */
  private readonly periods = periodOptions(this.screen, this.years);
  private readonly contracts = ownContracts(this.screen);

  protected readonly search: DashboardSearch<Filter, Answers> = new DashboardSearch(this.screen, (asked: Filter, ask) =>
    this.loadReport(asked, ask),
  );
  protected readonly panel = new FilterPanel<Filter>(this.screen, this.search, {
    panel: 'open',
    start,
    fields: [
      ...yearAndPeriodFields(this.years, this.periods, { texts: 'DASHBOARD' }),
      {
        kind: 'native',
        of: 'contract',
        id: 'select-contract',
        label: `${TEXT}.CONTRACT`,
        options: this.contracts,
        required: true,
        onlyEntry: 'hidden',
        // With a single contract there is nothing to choose, so the field appears from two rows
        // on. `ready` demands a contract in either case.
        shown: () => this.contracts.rows().length > 1,
      },
    ],
    // The year isn't checked, because the requests carry only contract and period.
    ready: ({ period, contract }) => !!period && !!contract,
    searchWhileLoading: true,
  });

  protected readonly text = TEXT;
  protected readonly help = `${TEXT}.HELP_DESCRIPTION`;
  protected readonly colours = { ...SUPPORT_COLOURS, kinds: KIND_COLOURS };
  protected readonly slaTable = slaTable(this.t);
  /**
   * Null means that there is no answer, which differs from an answer with some empty lists.
   */
  protected readonly figures = computed(() => {
    const answers = this.search.answer();
    if (!answers) return null;
    const { changed, created, consumption, ratings } = answers;
    return {
      sla: slaByType(changed),
      priorities: incidentsByPriority(changed, this.t),
      slaByMonth: slaByMonth(changed, this.t),
      tickets: ticketsByMonth(changed, created, this.t),
      openAndConfirmed: openAndConfirmed(created, this.t),
      statuses: openByStatus(created, this.t),
      consumption: consumptionByMonth(consumption, this.t),
      ratings,
    };
  });

  /**
   * Exports the confirmed tickets only, not the created ones. Without an answer the list is empty.
   */
  protected exportToExcel(): void {
    void this.fileExport.exportToExcel('support_dashboard', this.search.answer()?.changed ?? [], ticketSheet(this.t));
  }

  private async loadReport({ contract, period }: Filter, ask: Ask): Promise<Answers | null> {
    if (!contract || !period) return null;
    // Requested first but not awaited, so slow ratings don't hold up the other figures. They don't
    // count in the check for an empty report either.
    const ratings = this.search.fillIn(getTicketGroupRatingSupport(contract, period));
    // The flag selects the ticket list: false for confirmed tickets, true for created ones. The
    // order of the three requests must match the destructuring further down.
    const answers = await Promise.all([
      ask(getListReportAgingPeriod(contract, period, false)),
      ask(getListReportAgingPeriod(contract, period, true)),
      ask(getSupportConsumptions(contract, period)),
    ]);
    // One filled list is enough for a report. A request without a value counts as empty here.
    if (answers.every(({ value }) => !value?.length)) return null;
    const [changed, created, consumption] = answers;
    return {
      changed: changed.value ?? [],
      created: created.value ?? [],
      consumption: consumption.value ?? [],
      ratings,
    };
  }
}
