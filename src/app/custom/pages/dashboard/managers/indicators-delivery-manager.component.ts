/*
 * Loads one quarter's records and turns them into panels that compare the delivery managers,
 * slices of billing by project type, and two dialogs with the records behind the figures. `search`
 * gets its answers from `loadQuarter`, and `figures` derives the panels from them. Ratings,
 * billability and cost details arrive later in signals that belong to those answers, picture ids
 * in a signal of the component. Each panel computes its own rows, so a late response doesn't
 * rebuild the others.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild, WritableSignal } from '@angular/core';
import { HttpClientService } from '@core/backend/http-client.service';
import { Read, send } from '@core/backend/read';
import { injectScreen } from '@core/screen/screen';
import { UserProfileService } from '@core/session/user-profile.service';
import { injectTranslate } from '@core/texts/texts.service';
import { joined } from '@core/values/lists';
import { Ask } from '@lists/search';
import { getDeliveryManager } from '@lookups/people';
import { ChartComponent } from '@shared/chart/chart.component';
import { KIND_COLOURS } from '@shared/chart/palettes';
import { injectPictures } from '@shared/person/pictures';
import { FigureSettings } from '@shared/table/table-settings';
import { catchError, map, of } from 'rxjs';
import { PICTURE_HEIGHT } from '../parts/columns';
import { DASHBOARD_PARTS } from '../parts/dashboard-parts';
import { DashboardSearch, Later } from '../parts/dashboard-search';
import { GOAL, share } from '../parts/figures';
import { getReportDashboard, getTicketGroupRating, Indicators } from '../parts/indicator-reads';
import { countRatings, Ratings } from '../parts/ratings';
import { DetailsDialogComponent } from './details-dialog.component';
import { BILLING_DETAILS, billingOf, costsOf, MARGIN_DETAILS } from './manager-details';
import {
  billabilityOf,
  billingByType,
  BillingLine,
  ByManager,
  DM,
  listManagers,
  Manager,
  marginLines,
  Quarter,
  ratingOf,
  resultsOf,
  Subject,
  withLogin,
} from './manager-figures';
import * as reads from './manager-reads';
import { managerTables } from './manager-tables';
import { AskedQuarter, quarterFilterPanel } from './quarter-filter';

interface Answers {
  name: string;
  managers: Manager[];
  quarter: Quarter;
  types: BillingLine[];
  costSums: reads.CostSum[];
  costDetails: Later<reads.CostDetail[]>;
  billability: WritableSignal<ByManager<Indicators[]>>;
  ratings: WritableSignal<ByManager<Ratings>>;
}

/**
 * A panel with one row for each manager. Its rows are computed separately, so that figures which arrive later redraw only their
 * own panel.
 */
const subjectPanel = <Line extends object>(title: string, table: FigureSettings<Line>, lines: () => Line[]) => ({
  title,
  // The signature has checked that table and rows match. The template needs one type for all panels.
  table: table as FigureSettings<object>,
  lines: computed<object[]>(lines),
});

/** Compares all delivery managers over one quarter. */
@Component({
  selector: '[indicators-delivery-manager]',
  imports: [DASHBOARD_PARTS, ChartComponent, DetailsDialogComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './indicators-delivery-manager.component.html',
  styles: `
    .billing {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(24rem, 100%), 1fr));
      align-items: center;
      column-gap: var(--zv-space-6);

      > * {
        min-width: 0;
      }
    }
  `,
})
export class IndicatorsDeliveryManagerComponent {
  private readonly http = inject(HttpClientService);
  private readonly userProfile = inject(UserProfileService);
  private readonly t = injectTranslate();
  private readonly pictures = injectPictures(PICTURE_HEIGHT);
  /**
   * Image id by user id. The tables look it up through a callback, so it may be filled after the
   * rows are there.
   */
  private readonly pictureIds = signal<ByManager<number | null>>({});
  private readonly billingDialog = viewChild.required<DetailsDialogComponent<reads.Billing>>('detailsModal');
  private readonly marginDialog = viewChild.required<DetailsDialogComponent<reads.CostDetail>>('detailsMarginModal');

  protected readonly screen = injectScreen();
  /**
   * The first function produces the answers. The second receives them and starts the requests that
   * the panels don't wait for. Billability comes last because its request needs the ids of the
   * quarter's months, which `withMonths` hands over.
   */
  protected readonly search: DashboardSearch<AskedQuarter, Answers> = new DashboardSearch(
    this.screen,
    (asked: AskedQuarter, ask) => this.loadQuarter(asked, ask),
    (answers, asked) => {
      this.loadPictures(answers.managers);
      this.loadRatings(answers, asked);
      asked.withMonths((months) => this.loadBillability(answers, months));
    },
  );
  protected readonly panel = quarterFilterPanel(this.screen, this.search);

  protected readonly text = DM;
  protected readonly colours = KIND_COLOURS;
  protected readonly details = { billing: BILLING_DETAILS, margin: MARGIN_DETAILS };
  protected readonly tables = managerTables({
    t: this.t,
    // A row without a user, such as the one for costs without a manager, looks up id 0.
    picture: (userId) => this.pictures.of(this.pictureIds()[userId ?? 0]),
    openBilling: ({ userId, name }) => {
      // Rows to click on exist only once there is an answer, hence the `!`. Period and records are
      // taken at the click, so the open dialog stays with this quarter even if another search
      // replaces the answer.
      const { name: period, quarter } = this.search.answer()!;
      this.billingDialog().open(joined(' - ', period, name), () => billingOf(userId, quarter.billing));
    },
    openMargin: ({ opens, name }) => {
      // Unlike the billing, the cost details may still be on their way. `costDetails` is therefore
      // read inside the function: undefined keeps the loading sign, and the rows follow when the
      // signal changes. A null answer becomes an empty list.
      const { name: period, costDetails } = this.search.answer()!;
      this.marginDialog().open(joined(' - ', period, name), () =>
        costDetails() === undefined ? undefined : costsOf(opens, costDetails() ?? []),
      );
    },
  });

  protected readonly figures = computed(() => {
    // This is the only signal read directly here. The later ones must stay inside the functions
    // below, or each response would compute all panels anew.
    const answers = this.search.answer();
    if (!answers) return null;
    const { managers, quarter, types, costSums, billability, ratings } = answers;
    // Computed once for each answer and shared by the five panels that `lines` serves, since these
    // depend on nothing that arrives later.
    const results = managers.map((manager) => resultsOf(manager, managers, quarter));
    const lines = (subject: Subject) => results.map((result) => result[subject]);
    const { tables } = this;
    // A function, not a list: `subjectPanel` calls it within the panel's own computed signal, so
    // that only this panel depends on `billability`.
    const billabilities = () =>
      managers.map((manager) => {
        // Null while no month with a value is loaded; `&&` then leaves the bar null as well.
        // Otherwise the bar shows how much of the goal is reached.
        const reached = billabilityOf(manager, billability());
        return { ...manager, goal: GOAL, reached, bar: reached && share(reached, GOAL) };
      });
    const ratingShares = () =>
      managers.map((manager) => {
        // The rating is a percentage already, so it fills the bar as it is and isn't measured
        // against the goal.
        const reached = ratingOf(manager, managers, ratings());
        return { ...manager, goal: GOAL, reached, bar: reached };
      });
    // The slices leave out the total, which would count everything twice, and types whose share is
    // null. A share of 0 stays, as "0.00".
    return {
      types,
      slices: types.flatMap(({ name, share, total }) =>
        total || share === null ? [] : [{ label: name, data: share.toFixed(2) }],
      ),
      subjects: [
        subjectPanel('BILLING_DM', tables.billing, () => lines('billing')),
        subjectPanel('CUSTOMER_RETENTION', tables.retention, () => lines('retention')),
        subjectPanel('BILLABILITY', tables.billability, billabilities),
        subjectPanel('OPP_GENERATED', tables.generated, () => lines('generated')),
        subjectPanel('OPP_CONVERTED', tables.converted, () => lines('converted')),
        subjectPanel('MEETINGS_REALIZED', tables.meetings, () => lines('meetings')),
        subjectPanel('COST_BILLED', tables.margin, () => marginLines(managers, costSums, this.t)),
        subjectPanel('RATING', tables.ratings, ratingShares),
      ],
    };
  });

  private async loadQuarter({ id, name }: AskedQuarter, ask: Ask): Promise<Answers> {
    // Unwraps an answer and turns a null list into an empty one, so that the code below needs no
    // null checks.
    const rows = async <Row>(answer: Promise<{ value: Row[] | null }>) => (await answer).value ?? [];
    // All requests start together. The names that are destructured from `asked` below must keep
    // the order of this list.
    const asked = Promise.all([
      rows(ask(reads.getContractBilling(id))),
      rows(ask(this.optional(reads.getCostBilled(id)))),
      rows(ask(reads.getContractBudget(id))),
      rows(ask(reads.getProjectReferences())),
      rows(ask(reads.getContractOportunityGenerated(id))),
      rows(ask(reads.getContractOportunityConverted(id))),
      rows(ask(reads.getMeetingDM(id))),
      rows(ask(reads.getContractGoalOpportunity(id))),
      rows(ask(getDeliveryManager())),
    ]);
    // Started before the `await`, so that it runs alongside the others. The page appears without
    // waiting for it.
    const costDetails = this.search.fillIn(this.optional(reads.getCostBilledDetail(id)));
    const [records, costSums, budgets, typeNames, generated, converted, meetings, goals, employees] = await asked;
    // Inactive records are dropped once, here, so that panels, types and dialog all work with the
    // same bills.
    const billing = records.filter(({ IsActive }) => IsActive);
    // Each search gets new signals for billability and ratings. A late response writes to the
    // answers it was requested for and can't mix with the figures of a newer quarter.
    return {
      name,
      managers: listManagers(employees, budgets, this.userProfile.getParameter('HEADDELIVERYMANAGERLOGIN')),
      quarter: { budgets, billing, goals, generated, converted, meetings: meetings[0]?.meetingDmIndicatorList ?? [] },
      types: billingByType(billing, typeNames),
      costSums,
      costDetails,
      billability: signal({}),
      ratings: signal({}),
    };
  }

  /** For data that the page can do without: a failed request gives no rows and no error message. */
  private optional<Row>(read: Read<Row[]>) {
    // The error is caught before it reaches the caller, who sees an ordinary answer with an empty
    // list.
    return send(this.http, read).pipe(catchError(() => of({ value: [] as Row[] })));
  }

  private loadPictures(managers: readonly Manager[]): void {
    // The request names each user in its filter, and without managers there would be none to name.
    if (!managers.length) return;
    const users = this.optional(reads.getDeliveryManagerImages(managers.map(({ userId }) => userId)));
    // Only the rows are passed on: messages about pictures would be of no use to anybody.
    this.search.later(users.pipe(map(({ value }) => ({ value: value ?? [] }))), ({ value }) => {
      // Replaces the ids of the last search as a whole. A user who is missing from the answer has
      // no picture id afterwards.
      this.pictureIds.set(Object.fromEntries(value.map(({ AD_User_ID, AD_Image_ID }) => [AD_User_ID, AD_Image_ID])));
      this.pictures.load(value.map(({ AD_Image_ID }) => AD_Image_ID));
    });
  }

  private loadBillability(answers: Answers, months: { from: number; to: number }): void {
    // A newer search may have begun while the months were loading.
    if (answers !== this.search.answer()) return;
    // One request for each manager with a login, the head included, because his figure pools his
    // own months with everybody else's. Each response is merged into a new object: a changed old
    // one would not notify the signal's readers.
    for (const { userId, login } of withLogin(answers.managers)) {
      this.search.later(
        getReportDashboard({ ...months, login, type: 'DM' }),
        ({ value }) => answers.billability.update((all) => ({ ...all, [userId]: value ?? [] })),
        { messages: false },
      );
    }
  }

  private loadRatings({ managers, ratings }: Answers, { id }: AskedQuarter): void {
    // The head is left out because `ratingOf` computes his rating from the others' answers. The
    // range starts and ends with the same id, so it covers just the chosen quarter.
    for (const { userId, login } of withLogin(managers).filter(({ head }) => !head)) {
      this.search.later(getTicketGroupRating({ from: id, to: id, login, type: 'DM' }), ({ value }) =>
        ratings.update((all) => ({ ...all, [userId]: countRatings(value) })),
      );
    }
  }
}
