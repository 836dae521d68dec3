/*
 * Asks for the capacity and demand of the chosen modules and draws them as two series of bars.
 * Filter values go from the panel to the search, whose answer is paired by module and then turned
 * into chart data by a computed signal. Choosing supervisors loads the consultants on offer, and
 * each load removes selected consultants who are no longer among them. Days can also come from the
 * address's query parameters. The fields are initialized in order of need: screen, option lists,
 * search, panel.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { injectScreen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { entityList, fixedOptions, lookup, OptionList } from '@forms/option-list';
import { FilterPanel } from '@lists/filter-panel';
import { Search } from '@lists/search';
import { ChartComponent } from '@shared/chart/chart.component';
import { CAPACITY_AND_DEMAND_COLOURS } from '@shared/chart/palettes';
import { DASHBOARD_PARTS } from '../parts/dashboard-parts';
import { CAPACITY, Filter, getConsultants, getModules, getOverviewChart, pairs, start } from './capacity-demand';

/**
 * Settings common to both fields for days. Each adds its own upper limit.
 */
const days = { kind: 'number', min: 1, whole: true } as const;

/** The capacity dashboard: how much the consultants of each module can do, and how much is asked of them. */
@Component({
  selector: 'div[capacitydemand]',
  imports: [DASHBOARD_PARTS, ChartComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="screen" />
    <filter-panel [panel]="panel" (change)="zeroEmptyDays()" />
    @if (search.loading()) {
      <tes-loading />
    } @else if (chart(); as shown) {
      <dashboard-panel title="DASHBOARD.OUTSOURCING.CAPACITY_DEMAND.OVERVIEW" close>
        <tes-chart
          type="bar"
          [style.height.px]="400"
          [data]="shown.series"
          [labels]="shown.labels"
          [colors]="colours.fills"
          [legend]="true"
        />
      </dashboard-panel>
    }
  `,
})
export class CapacityDemandComponent {
  private readonly texts = inject(TextsService);
  protected readonly screen = injectScreen();
  protected readonly colours = CAPACITY_AND_DEMAND_COLOURS;

  private readonly supervisors = entityList('Supervisor', 'ID', 'Name')(this.screen);
  private readonly modules = lookup(getModules, { id: 'ZV_Module_ID', text: 'Name' })(this.screen);
  /**
   * Unlike the other two lists, this one depends on the form: it is loaded for the chosen
   * supervisors.
   */
  private readonly consultants = new OptionList(this.screen, getConsultants, {
    id: 'AD_User_ID',
    text: 'Name',
    keepsRows: true,
    // Runs after a load and uses the panel, which is initialized further down. That works because
    // the arrow function reads it only when called.
    loaded: (): void => this.dropUnoffered(),
  });

  protected readonly search = new Search(
    this.screen,
    async (asked: Filter, ask) => {
      // Only the first record counts. If there is none, pairs falls back to an empty list.
      const modules = pairs((await ask(getOverviewChart(asked))).value?.[0]);
      // Without modules there is no chart, so the message tells users why the place stays empty.
      if (!modules.length) this.screen.tell('info', 'APP.MESSAGES.ERROR_NO_DATA');
      return modules;
    },
    { hidesOld: true },
  );
  protected readonly panel: FilterPanel<Filter> = new FilterPanel<Filter>(this.screen, this.search, {
    panel: 'open',
    start,
    // The start values have no supervisors, so the consultants loaded for the earlier ones have to
    // go too.
    cleared: () => {
      this.consultants.empty();
      return start;
    },
    fields: [
      {
        kind: 'multiple',
        of: 'modules',
        id: 'select-module',
        label: `${CAPACITY}.MODULE`,
        options: this.modules,
        required: true,
      },
      {
        kind: 'multiple',
        of: 'supervisors',
        id: 'select-supervisor',
        label: `${CAPACITY}.SUPERVISOR`,
        options: this.supervisors,
        // With supervisors chosen, the selected consultants stay until the new list arrives, and
        // dropUnoffered then sorts them out. Without supervisors, the selection is cleared at
        // once, as the field gets locked and users couldn't clear it themselves.
        changed: ({ supervisors }) => {
          this.consultants.loadFor(supervisors.length ? supervisors : null);
          return supervisors.length ? {} : { consultants: [] };
        },
      },
      {
        kind: 'multiple',
        of: 'consultants',
        id: 'select-consultant',
        label: `${CAPACITY}.CONSULTANT`,
        options: this.consultants,
        locked: ({ supervisors }) => !supervisors.length,
      },
      { ...days, of: 'analysis', id: 'analysis', label: `${CAPACITY}.ANALYSIS`, max: 365 },
      { ...days, of: 'projection', id: 'projection', label: `${CAPACITY}.PROJECTION`, max: 90 },
      {
        kind: 'native',
        of: 'unit',
        id: 'return-type',
        label: `${CAPACITY}.RETURN_TYPE`,
        options: fixedOptions({ DAYS: `${CAPACITY}.RESOURCES`, HOURS: `${CAPACITY}.HOURS` }),
        noEmptyEntry: true,
        required: true,
      },
    ],
    // A search needs at least one module. Supervisors and consultants are optional and only narrow
    // it.
    ready: ({ modules }) => modules.length > 0,
  });

  protected readonly chart = computed(() => {
    // Null, before the first answer or for an answer without modules, keeps the whole panel out of
    // the template.
    const modules = this.search.result()?.answer;
    if (!modules?.length) return null;
    // Takes one field from each module in the order of the labels, so that the bars stand at the
    // right module. A missing demand stays null and isn't turned into 0.
    const series = (key: 'CAPACITY' | 'DEMAND', field: 'capacity' | 'demand', outline: string) => ({
      label: this.texts.translateLabel(`${CAPACITY}.${key}`),
      data: modules.map((module) => module[field]),
      outline,
    });
    // The first outline belongs to capacity and the second to demand, in the same order as the
    // series.
    const [light, dark] = this.colours.outlines;
    return {
      labels: modules.map(({ module }) => module),
      series: [series('CAPACITY', 'capacity', light), series('DEMAND', 'demand', dark)],
    };
  });

  constructor() {
    // Stays subscribed until the component is destroyed, so new parameters on the same screen are
    // taken over as well. An address without them sets both days to 0, and "30" becomes 30.
    inject(ActivatedRoute)
      .queryParams.pipe(takeUntilDestroyed())
      .subscribe(({ ZV_Analysis = 0, ZV_Projection = 0 }) => {
        // The fields' limits apply only to what users type; the days in a menu entry's address are taken as they are.
        this.panel.form.set({ analysis: Number(ZV_Analysis), projection: Number(ZV_Projection) });
      });
  }

  /** Turns days that were left empty into 0, so that the fields show what the search uses. */
  protected zeroEmptyDays(): void {
    const { form } = this.panel;
    // Only null is replaced: an empty analysis beside a projection of 30 gives 0 and 30.
    const { analysis, projection } = form.values();
    form.set({ analysis: analysis ?? 0, projection: projection ?? 0 });
  }

  /**
   * Unselects consultants who aren't in the newly loaded list: users no longer see them in the field, so they must not narrow
   * the chart.
   */
  private dropUnoffered(): void {
    // With 5 and 9 selected and only 5 in the new list, 5 remains.
    const { form } = this.panel;
    form.set({ consultants: form.values().consultants.filter((id) => this.consultants.find(id)) });
  }
}
