import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { AppEnvService } from '@core/environment/app-env.service';
import { injectScreen } from '@core/screen/screen';
import { injectTranslate } from '@core/texts/texts.service';
import { FilterPanel } from '@lists/filter-panel';
import { Ask } from '@lists/search';
import { managersAndConsultants } from '@lookups/people';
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

interface Filter extends PeriodRange {
  manager: string | null;
  consultant: string | null;
}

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
  private readonly range = periodRange(this.screen);
  private readonly people = managersAndConsultants(this.screen);

  protected readonly search: DashboardSearch<Filter, Answers> = new DashboardSearch(this.screen, (asked: Filter, ask) =>
    this.loadReport(asked, ask),
  );
  protected readonly panel = new FilterPanel<Filter>(this.screen, this.search, {
    panel: 'open',
    start: { ...noRange, manager: null, consultant: null },
    fields: [
      ...this.range.fields,
      {
        kind: 'native',
        of: 'manager',
        id: 'manager',
        label: `${TEXT}.DELIVERY_MANAGER`,
        options: this.people.managers,
        required: true,
        changed: ({ manager }) => {
          this.people.consultants.loadFor(manager);
          return { consultant: null };
        },
      },
      {
        kind: 'native',
        of: 'consultant',
        id: 'consultant',
        label: `${TEXT}.CONSULTANT`,
        options: this.people.consultants,
        locked: ({ manager }) => !manager,
      },
    ],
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
    return answers && { ...consultantFigures(answers.months, this.t), ratings: answers.ratings };
  });

  private async loadReport({ periodFrom, periodTo, manager, consultant }: Filter, ask: Ask): Promise<Answers | null> {
    const person = consultant ? this.people.consultants.find(consultant) : this.people.managers.find(manager);
    // Without a login the backend would answer with everybody's figures.
    if (!person?.S_User_ID) return null;
    const asked = { from: periodFrom, to: periodTo, login: person.S_User_ID, type: person.Tipo_Lider };
    const ratings = this.search.fillIn(getTicketGroupRating(asked));
    const months = monthsOf((await ask(getReportDashboard(asked))).value);
    return months.length ? { months, ratings } : null;
  }
}
