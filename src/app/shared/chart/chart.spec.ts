/*
 * Tests the plain functions behind the chart: colours, configuration, legend switching and the
 * text for screen readers. They return ordinary values, so nothing is drawn and no canvas is
 * needed.
 */
import { describe, expect, it } from 'vitest';
import { seriesChart, SeriesOptions } from './chart-config';
import { afterSwitch, chartWords } from './chart-data';
import { colourItems } from './colours';

/**
 * Two colours serve up to three items, so that the list has to start again, and three categories
 * are more than the data below fills.
 */
const options: SeriesOptions = {
  colors: ['#000001', '#000002'],
  format: (value) => `${value} h`,
  showLabels: true,
  labels: ['Jan', 'Feb', 'Mar'],
  stacked: false,
  beginAtZero: true,
  tickSize: undefined,
  straightLine: false,
  fill: true,
  labelsRotation: 45,
};

describe('chart', () => {
  // The third item has index 2, and 2 % 2 = 0 leads back to #000001. The red one keeps its own
  // fill, but takes its hover colour from place 0 of the list.
  it('hands colours out in turn; an item of its own colour uses up its place', () =>
    expect(colourItems([{ color: 'red' }, {}, { hoverColor: 'blue' }], options.colors)).toEqual([
      { fill: 'red', hover: 'rgba(0, 0, 1, 0.95)' },
      { fill: 'rgba(0, 0, 2, 0.75)', hover: 'rgba(0, 0, 2, 0.95)' },
      { fill: 'rgba(0, 0, 1, 0.75)', hover: 'blue' },
    ]));

  // Two values cut the three names to two. With a single value per series the category is left
  // blank, unless there is just one category, which then holds for the whole chart.
  it.each([
    ['several values', [1, 2], options.labels, ['Jan', 'Feb']],
    ['one value', [1], options.labels, ['']],
    ['one value of a lone category', [1], ['Jan'], ['Jan']],
  ])('names the categories by %s', (_, data, labels, named) =>
    expect(seriesChart('bar', [{ data }], { ...options, labels }).data.labels).toEqual(named),
  );

  // The columns are the state before, whether one entry is shown alone, and the state after. In
  // the last row the clicked entry was hidden itself, so the others are hidden whatever their
  // state was.
  it.each([
    ['hides its series', [false, false, true], false, [true, false, true]],
    ['shows its series again', [true, false, true], false, [false, false, true]],
    ['shows its series alone', [false, false, false], true, [false, true, true]],
    ['brings the others back', [false, true, true], true, [false, false, false]],
    ['takes the place of the one shown alone', [true, false, true], true, [false, true, true]],
  ])('the first name of the legend %s', (_, hidden, alone, after) =>
    expect(afterSwitch(hidden, 0, alone)).toEqual(after),
  );

  it('leaves out the name of a category that the backend has left empty', () => {
    // The cast lets null past the type, as an answer of the backend could.
    const labels = [null as unknown as string, 'Feb'];
    const { callback } = seriesChart('bar', [{ data: [1, 2] }], { ...options, labels }).options!.scales!['x']!.ticks!;
    // The callback finds the name by its second argument, the position, and ignores the value. It
    // is an arrow function, so null will do for "this".
    expect([0, 1].map((place) => callback!.call(null!, place, place, []))).toEqual(['', 'Feb']);
  });

  // The null value yields no text. "Week 1", the series' own title, takes precedence over the
  // category "Jan".
  it('says in words what it draws', () =>
    expect(
      chartWords([{ label: 'Open', data: [3, null], labels: ['Week 1'] }], options.labels, options.format),
    ).toEqual(['Open, Week 1: 3 h']));
});
