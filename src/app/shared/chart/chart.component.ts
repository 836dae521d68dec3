import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  numberAttribute,
  signal,
  viewChild,
} from '@angular/core';
import { fetched } from '@core/startup/missing-files';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { joined } from '@core/values/lists';
import type { Chart, ChartConfiguration } from 'chart.js';
import { CurrencyFormatPipe } from '../format/currency-format.pipe';
import { DateFormatPipe } from '../format/date-format.pipe';
import { LoadingComponent } from '../loading/loading.component';
import { pieChart, seriesChart } from './chart-config';
import {
  afterSwitch,
  ChartFormat,
  ChartSegment,
  ChartSeries,
  ChartSlice,
  ChartType,
  chartWords,
  FormatValue,
  LegendEntry,
} from './chart-data';
import { ChartSwitchesComponent } from './chart-switches.component';
import { colourItems, DEFAULT_COLOURS } from './colours';
import { DonutComponent } from './donut.component';
import { RangeSliderComponent } from './range-slider.component';

/**
 * Draws a bar, line or pie chart that fills the element around it, or a donut, which has a size of its own:
 *
 *     <div style="height: 300px">
 *       <tes-chart type="bar" [data]="[{ label: 'Open', data: [3, 5] }]" [labels]="['May', 'June']" dataFormat="HR" />
 *     </div>
 */
@Component({
  selector: 'tes-chart',
  imports: [ChartSwitchesComponent, DonutComponent, LoadingComponent, RangeSliderComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './chart.component.html',
  styleUrl: './chart.component.scss',
})
export class ChartComponent {
  private readonly money = inject(CurrencyFormatPipe);
  private readonly dates = inject(DateFormatPipe);

  readonly type = input<ChartType | null>();
  readonly data = input<readonly ChartSeries[] | readonly ChartSlice[] | readonly ChartSegment[] | null>();
  /** The categories of a bar or line chart. */
  readonly labels = input<readonly string[] | null>();
  readonly colors = input<readonly string[] | string | null>(DEFAULT_COLOURS);
  readonly dataFormat = input<ChartFormat | (string & {}) | null>();
  readonly currencyCode = input('BRL');
  readonly legend = input<boolean | null>();
  /** Makes a click on a name in the legend show only that series. */
  readonly singleLegend = input(false);
  /** Shows names on slices, or those of the categories. */
  readonly showLabels = input(true);

  readonly tickSize = input<number | undefined, unknown>(undefined, {
    transform: (value) => numberAttribute(value) || undefined,
  });
  readonly beginAtZero = input(true);
  readonly stacked = input(false);
  readonly straightLine = input(false);
  readonly fill = input(true);
  /** By how many degrees the names of categories are rotated when they don't fit side by side. */
  readonly labelsRotation = input(45);

  /** Adds a slider to a pie, which limits it to slices whose values are within a range. */
  readonly slider = input(false);
  readonly sliderMinValue = input(0, { transform: numberAttribute });
  readonly sliderMaxValue = input(50, { transform: numberAttribute });

  protected readonly format = computed<FormatValue>(() => {
    const code = this.currencyCode();
    switch (this.dataFormat()) {
      case 'C':
        return (value) => this.money.transform(value, code) ?? '';
      case 'P':
        return (value) => (value === null || value === undefined || Number.isNaN(value) ? '' : `${value}%`);
      case 'D':
        return (value) => this.dates.transform(value, 'date', { relative: false });
      case 'DT':
        return (value) => this.dates.transform(value, 'dateTimeSeconds', { relative: false });
      case 'HR':
        return (value) => this.dates.transform(value, 'hours');
      default:
        return (value) => String(value ?? '');
    }
  });

  protected readonly segments = computed(() => (this.type() === 'donut' ? (this.data() as ChartSegment[]) : null));
  private readonly series = computed(() => this.data() as readonly ChartSeries[]);
  /** Reset with new data, so that all slices are shown again. */
  protected readonly range = linkedSignal<unknown, readonly [number, number] | null>({
    source: this.data,
    computation: () => null,
  });
  private readonly slices = computed(() => {
    const [least, most] = this.range() ?? [-Infinity, Infinity];
    const slices = this.data() as readonly ChartSlice[];
    return this.range() ? slices.filter(({ data }) => Number(data) >= least && Number(data) <= most) : slices;
  });

  private readonly config = computed<ChartConfiguration | null>(() => {
    const type = this.type();
    const drawing = {
      colors: this.colors(),
      format: this.format(),
      showLabels: this.showLabels(),
    };
    if (!this.data() || !type || type === 'donut') return null;
    if (type === 'pie') return pieChart(this.slices(), drawing) as ChartConfiguration;
    return seriesChart(type, this.series(), {
      ...drawing,
      labels: this.labels() ?? [],
      stacked: this.stacked(),
      beginAtZero: this.beginAtZero(),
      tickSize: this.tickSize(),
      straightLine: this.straightLine(),
      fill: this.fill(),
      labelsRotation: this.labelsRotation(),
    }) as ChartConfiguration;
  });
  protected readonly drawn = computed(() => !!this.config());
  protected readonly words = computed(() =>
    this.type() === 'pie'
      ? this.slices().map(({ label, data }) => joined(': ', label, this.format()(data)))
      : chartWords(this.series(), this.labels() ?? [], this.format()),
  );

  /** The series or slices that the legend can name. */
  private readonly parts = computed((): readonly Omit<ChartSeries, 'data'>[] =>
    this.drawn() ? (this.type() === 'pie' ? this.slices() : this.series()) : [],
  );
  /** By default, only bar and line charts whose series have several values get a legend. */
  private readonly hasLegend = computed(() =>
    this.type() === 'pie'
      ? !!this.legend()
      : this.singleLegend() || (this.legend() ?? this.series().some(({ data }) => data.length > 1)),
  );
  protected readonly entries = computed((): LegendEntry[] => {
    const colours = colourItems(this.parts(), this.colors());
    return (this.hasLegend() ? this.parts() : []).map(({ label = '', outline, type = this.type() }, i) => ({
      label,
      colour: colours[i].fill,
      outline,
      line: type === 'line',
    }));
  });
  protected readonly hidden = linkedSignal(() => this.parts().map(({ hidden }) => !!hidden));

  private readonly canvas = viewChild<ElementRef<HTMLCanvasElement>>('canvas');
  /** The drawing library; undefined until it is loaded, null if that failed. */
  protected readonly kit = signal<typeof import('./chart-kit') | null | undefined>(undefined);

  constructor() {
    let chart: Chart | undefined;
    inject(DestroyRef).onDestroy(() => chart?.destroy());
    fetched(import('./chart-kit')).then(
      (kit) => this.kit.set(kit),
      (error) => {
        console.error(error);
        this.kit.set(null);
      },
    );
    effect(() => {
      const [kit, canvas, config] = [this.kit(), this.canvas()?.nativeElement, this.config()];
      const hidden = this.hidden();
      chart?.destroy();
      chart = undefined;
      if (!kit || !canvas || !config) return;
      chart = new kit.Chart(canvas, { ...config, plugins: config.type === 'pie' ? [kit.labels] : [] });
      if (!hidden.includes(true)) return;
      for (const [place, off] of hidden.entries()) {
        if (config.type !== 'pie') chart.setDatasetVisibility(place, !off);
        else if (off) chart.toggleDataVisibility(place);
      }
      chart.update();
    });
  }

  protected switchEntry(place: number): void {
    this.hidden.update((hidden) => afterSwitch(hidden, place, this.singleLegend()));
  }
}
