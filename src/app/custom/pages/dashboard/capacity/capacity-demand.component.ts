import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { injectScreen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { fixedOptions, lookup, OptionList } from '@forms/option-list';
import { FilterPanel } from '@lists/filter-panel';
import { FilterPanelComponent } from '@lists/filter-panel.component';
import { Search } from '@lists/search';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { ChartComponent } from '@shared/chart/chart.component';
import { CAPACITY_AND_DEMAND_COLOURS } from '@shared/chart/palettes';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { WidgetHeaderComponent } from '@shared/widget/widget-header.component';
import { WidgetDirective } from '@shared/widget/widget.directive';
import {
  CAPACITY,
  Filter,
  getConsultants,
  getModules,
  getOverviewChart,
  getSupervisors,
  pairs,
  start,
} from './capacity-demand';

const days = { kind: 'number', min: 1, whole: true, otherwise: 0 } as const;

/** For each module, what its consultants can do and what is asked of them. */
@Component({
  selector: 'div[capacitydemand]',
  imports: [
    AlertPanelComponent,
    ChartComponent,
    FilterPanelComponent,
    LoadingComponent,
    PageTitleComponent,
    WidgetDirective,
    WidgetHeaderComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="screen" />
    <filter-panel [panel]="panel" />
    @if (search.loading()) {
      <tes-loading />
    } @else if (chart(); as shown) {
      <section widget>
        <tes-header title="DASHBOARD.OUTSOURCING.CAPACITY_DEMAND.OVERVIEW" close />
        <div class="widget-body">
          <tes-chart type="bar" [data]="shown.series" [labels]="shown.labels" [colors]="colours" [legend]="true" />
          <!-- The chart's axis doesn't name a lone category. -->
          @if (shown.labels.length === 1) {
            <p class="m-0 text-center">{{ shown.labels[0] }}</p>
          }
        </div>
      </section>
    }
  `,
  styles: `
    tes-chart {
      height: 400px;
    }
  `,
})
export class CapacityDemandComponent {
  private readonly texts = inject(TextsService);
  protected readonly screen = injectScreen();
  protected readonly colours = CAPACITY_AND_DEMAND_COLOURS;

  private readonly supervisors = lookup(getSupervisors, { id: 'ID', text: 'Name' })(this.screen);
  private readonly modules = lookup(getModules, { id: 'ZV_Module_ID', text: 'Name' })(this.screen);
  private readonly consultants = new OptionList(this.screen, getConsultants, {
    id: 'AD_User_ID',
    text: 'Name',
    keepsRows: true,
    loaded: (): void => this.dropUnoffered(),
  });

  protected readonly search = new Search(
    this.screen,
    async (asked: Filter, ask) => {
      const modules = pairs((await ask(getOverviewChart(asked))).value?.[0]);
      if (!modules.length) this.screen.tell('info', 'APP.MESSAGES.ERROR_NO_DATA');
      return modules;
    },
    { hidesOld: true },
  );
  protected readonly panel: FilterPanel<Filter> = new FilterPanel<Filter>(this.screen, this.search, {
    panel: 'open',
    start,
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
    ready: ({ modules }) => modules.length > 0,
  });

  protected readonly chart = computed(() => {
    const modules = this.search.result()?.answer;
    if (!modules?.length) return null;
    const labels = modules.map(({ module }) => module);
    return {
      labels,
      series: [
        {
          label: this.texts.translateLabel(`${CAPACITY}.CAPACITY`),
          labels,
          data: modules.map(({ capacity }) => capacity),
        },
        { label: this.texts.translateLabel(`${CAPACITY}.DEMAND`), labels, data: modules.map(({ demand }) => demand) },
      ],
    };
  });

  constructor() {
    inject(ActivatedRoute)
      .queryParams.pipe(takeUntilDestroyed())
      .subscribe(({ ZV_Analysis = 0, ZV_Projection = 0 }) => {
        // The limits are for what is typed; the menu's days are taken as they are.
        this.panel.form.set({ analysis: Number(ZV_Analysis), projection: Number(ZV_Projection) });
      });
  }

  /** Consultants whom nobody can see in the field any more must not narrow the chart. */
  private dropUnoffered(): void {
    const { form } = this.panel;
    form.set({ consultants: form.values().consultants.filter((id) => this.consultants.find(id)) });
  }
}
