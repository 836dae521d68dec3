import type {} from 'chartjs-plugin-datalabels';
import type { ChartConfiguration, TooltipOptions } from 'chart.js';
import { ChartSeries, ChartSlice, FormatValue } from './chart-data';
import { colourItems } from './colours';

export interface DrawingOptions {
  colors: readonly string[] | string | null | undefined;
  format: FormatValue;
  showLabels: boolean;
}

export interface SeriesOptions extends DrawingOptions {
  labels: readonly string[];
  stacked: boolean;
  beginAtZero: boolean;
  tickSize: number | undefined;
  straightLine: boolean;
  fill: boolean;
  labelsRotation: number;
}

/** Longest name of a category below the axis, in characters. */
const LONGEST_NAME = 22;

const tooltip = {
  titleColor: '#343434',
  bodyColor: '#343434',
  backgroundColor: 'rgba(255,255,255,0.9)',
  borderColor: 'rgba(0,0,0,1)',
  borderWidth: 0.25,
  padding: 15,
} satisfies Partial<TooltipOptions>;

/** Greatest number of grid lines, unless the chart sets its own steps. */
const MOST_TICKS = 7;

const common = { responsive: true, maintainAspectRatio: false, animation: false } as const;

export function seriesChart(
  type: 'bar' | 'line',
  series: readonly ChartSeries[],
  options: SeriesOptions,
): ChartConfiguration<'bar' | 'line'> {
  const { stacked, format } = options;
  const colours = colourItems(series, options.colors);
  const longest = series.findLast(({ data }) => data.length > 1);
  // If each series has a single value, the series' names tell them apart. A single category, such as January, then applies to
  // all.
  const lone = options.labels.length === 1 ? options.labels[0] : '';
  const labels = longest
    ? options.labels.slice(0, longest.data.length)
    : series.slice(0, 1).flatMap(({ data }) => data.map(() => lone));
  return {
    type,
    data: {
      labels,
      datasets: series.map((each, i) => ({
        type: each.type ?? type,
        label: each.label,
        data: [...each.data],
        backgroundColor: colours[i].fill,
        borderColor: each.outline ?? colours[i].fill,
        ...(each.outline && { borderWidth: 2 }),
        hoverBackgroundColor: colours[i].hover,
        tension: options.straightLine ? 0 : 0.4,
        // A filled line, such as a goal, would hide the bars.
        fill: options.fill && type === 'line',
        categoryPercentage: longest ? 0.8 : 1,
        barPercentage: longest ? 1 : 0.9,
        // Lines are drawn in front of the bars.
        order: each.type === 'line' ? 0 : 1,
      })),
    },
    options: {
      ...common,
      layout: { padding: { right: 25 } },
      scales: {
        x: {
          stacked,
          grid: { display: false },
          ticks: {
            display: options.showLabels,
            autoSkip: false,
            // The backend may leave a name empty.
            callback: (_value, place) => shortened(labels[place] ?? ''),
            maxRotation: options.labelsRotation,
          },
        },
        y: {
          stacked,
          beginAtZero: options.beginAtZero,
          ticks: {
            ...(options.tickSize ? { stepSize: options.tickSize } : { maxTicksLimit: MOST_TICKS }),
            callback: (value) => format(value),
          },
        },
      },
      plugins: {
        tooltip: {
          ...tooltip,
          callbacks: {
            title: ([point]) => series[point.datasetIndex].labels?.[point.dataIndex] ?? point.label,
            label: ({ raw, dataset }) => (dataset.label ? `${dataset.label}: ${format(raw)}` : format(raw)),
          },
        },
      },
    },
  };
}

/**
 * Shortens long names, which would take up the room of the bars and be cut off at the edge. The tooltip shows the whole name.
 */
const shortened = (name: string): string => (name.length > LONGEST_NAME ? `${name.slice(0, LONGEST_NAME - 1)}…` : name);

export function pieChart(
  slices: readonly ChartSlice[],
  { colors, format, showLabels }: DrawingOptions,
): ChartConfiguration<'pie'> {
  const colours = colourItems(
    slices.map(() => ({})),
    colors,
  );
  return {
    type: 'pie',
    data: {
      labels: slices.map(({ label }) => label ?? ''),
      datasets: [
        {
          data: slices.map(({ data }) => Number(data)),
          backgroundColor: colours.map(({ fill }) => fill),
          hoverBackgroundColor: colours.map(({ hover }) => hover),
        },
      ],
    },
    options: {
      ...common,
      // Leaves room for labels that stick out of the pie.
      layout: { padding: showLabels ? 20 : 0 },
      plugins: {
        datalabels: {
          display: showLabels,
          color: '#000000',
          // Places the labels near the rim, where slices are widest.
          anchor: 'end',
          align: 'start',
          offset: -8,
          formatter: (_value, { dataIndex }) => slices[dataIndex].label ?? '',
        },
        tooltip: {
          ...tooltip,
          callbacks: {
            title: () => '',
            label: ({ dataIndex }) => {
              const { label, data } = slices[dataIndex];
              return label ? `${label}: ${format(data)}` : format(data);
            },
          },
        },
      },
    },
  };
}
