import { describe, expect, it } from 'vitest';
import { seriesChart, SeriesOptions } from './chart-config';
import { chartWords } from './chart-data';
import { colourItems } from './colours';

const options: SeriesOptions = {
  colors: ['#000001', '#000002'],
  format: (value) => `${value} h`,
  legend: undefined,
  showLabels: true,
  labels: ['Jan', 'Feb', 'Mar'],
  stacked: false,
  beginAtZero: true,
  tickSize: undefined,
  straightLine: false,
  fill: true,
  labelsRotation: 45,
  singleLegend: false,
};

describe('chart', () => {
  it('hands colours out in turn; an item of its own colour uses up its place', () =>
    expect(colourItems([{ color: 'red' }, {}, { hoverColor: 'blue' }], options.colors)).toEqual([
      { fill: 'red', hover: 'rgba(0, 0, 1, 0.95)' },
      { fill: 'rgba(0, 0, 2, 0.75)', hover: 'rgba(0, 0, 2, 0.95)' },
      { fill: 'rgba(0, 0, 1, 0.75)', hover: 'blue' },
    ]));

  it.each([
    ['several values', [1, 2], options.labels, ['Jan', 'Feb'], true],
    ['one value', [1], options.labels, [''], false],
    ['one value of a lone category', [1], ['Jan'], ['Jan'], false],
  ])('names the categories and shows the legend by %s', (_, data, given, labels, legend) => {
    const config = seriesChart('bar', [{ data }], { ...options, labels: given });
    expect([config.data.labels, config.options?.plugins?.legend?.display]).toEqual([labels, legend]);
  });

  it('says in words what it draws', () =>
    expect(
      chartWords([{ label: 'Open', data: [3, null], labels: ['Week 1'] }], options.labels, options.format),
    ).toEqual(['Open, Week 1: 3 h', 'Open, Feb: null h']));
});
