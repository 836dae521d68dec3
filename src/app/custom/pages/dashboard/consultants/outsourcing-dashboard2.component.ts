/*
 * Loads one person's monthly indicators and ticket ratings and turns them into dashboard figures.
 * The filter panel drives the search, the search calls loadReport, and the computed figures follow
 * its answer. The ratings travel beside the months as a later value, because loadReport doesn't
 * wait for them.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { AppEnvService } from '@core/environment/app-env.service';
import { injectScreen } from '@core/screen/screen';
import { injectTranslate } from '@core/texts/texts.service';
import { FilterPanel } from '@lists/filter-panel';
import { Ask } from '@lists/search';
import { noTeam, person, Team, teamFields } from '@lookups/people';
import { noRange, PeriodRange, periodRange } from '@lookups/period-range';
import { CONSULTANT_COLOURS } from '@shared/chart/palettes';
import { DASHBOARD_PARTS } from '../parts/dashboard-parts';
import { DashboardSearch, Later } from '../parts/dashboard-search';
import { TEXT } from '../parts/figures';
import { GoalTileComponent } from '../parts/goal-tile.component';
import { getReportDashboard, getTicketGroupRating, Indicators } from '../parts/indicator-reads';
import { RatingsAnswer } from '../parts/ratings';
import { TicketRatingsComponent } from '../parts/ticket-ratings.component';
import { productivityTable, slaTable } from '../parts/type-tables';
import { consultantFigures, monthsOf } from './consultant-figures';

type Filter = PeriodRange & Team;

interface Answers {
  months: Indicators[];
  ratings: Later<RatingsAnswer>;
}

/** The indicators of a delivery manager, or of one of his consultants, month by month. */
@Component({
  selector: '[outsourcing.dashboard2]',
  imports: [DASHBOARD_PARTS, GoalTileComponent, NgTemplateOutlet, TicketRatingsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './outsourcing-dashboard2.component.html',
})
export class OutsourcingDashboard2Component {
  private readonly t = injectTranslate();

  protected readonly screen = injectScreen();
  /**
   * The panel takes its fields and rules from this and the next field, so both must be initialised
   * before it.
   */
  private readonly range = periodRange(this.screen);
  private readonly team = teamFields(this.screen, TEXT);

  /**
   * The callback comes back to this field through fillIn, so it may run only after the assignment
   * is done.
   */
  protected readonly search: DashboardSearch<Filter, Answers> = new DashboardSearch(this.screen, (asked: Filter, ask) =>
    this.loadReport(asked, ask),
  );
  /**
   * The manager is made mandatory on a copy of its field; the consultant keeps what teamFields
   * set.
   */
  protected readonly panel = new FilterPanel<Filter>(this.screen, this.search, {
    panel: 'open',
    start: { ...noRange, ...noTeam },
    fields: [...this.range.fields, { ...this.team.manager, required: true }, this.team.consultant],
    rules: this.range.rules,
    searchWhileLoading: true,
  });

  protected readonly text = TEXT;
  protected readonly helpLink = inject(AppEnvService).setting('indicators_help_url');
  protected readonly colours = CONSULTANT_COLOURS;
  protected readonly slaTable = slaTable(this.t);
  protected readonly productivityTable = productivityTable(this.t);
  protected readonly figures = computed(() => {
    const answers = this.search.answer();
    // consultantFigures reads the first month unchecked. That works because loadReport answers
    // null instead of an empty list, and a missing answer is passed on here without calling it.
    return answers && { ...consultantFigures(answers.months, this.t), ratings: answers.ratings };
  });

  private async loadReport(form: Filter, ask: Ask): Promise<Answers | null> {
    // If person finds nobody, the empty object leaves both names undefined and the check below
    // ends the search.
    const { S_User_ID: login, Tipo_Lider: type } = person(form) ?? {};
    // Without a login the backend would answer with everybody's figures.
    if (!login) return null;
    const asked = { from: form.periodFrom, to: form.periodTo, login, type };
    // Called ahead of the await below, so neither the ratings nor the report waits for the other.
    // If no months come back, the ratings are dropped.
    const ratings = this.search.fillIn(getTicketGroupRating(asked));
    // A null value also becomes an empty list here, so one length check covers no answer as well
    // as an answer with only the summary record.
    const months = monthsOf((await ask(getReportDashboard(asked))).value);
    return months.length ? { months, ratings } : null;
  }
}
