/*
 * Draws the chart component in its types bar, line, pie and donut, from constant samples. Series
 * with several values are matched to the labels by position, so their lengths have to agree. Most
 * charts stand in a box of fixed height, which the page's style sets; the donut stands outside
 * such a box. Nothing here changes after the page is built, so any movement, such as picking out
 * one line or using the slider, comes from the chart itself.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ChartComponent } from '@shared/chart/chart.component';
import { GalleryStateComponent } from './state.component';

@Component({
  imports: [ChartComponent, GalleryStateComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Chart</h1>
    <gallery-state name="Bars with a goal">
      <div class="drawing">
        <tes-chart type="bar" dataFormat="HR" [data]="hours" [labels]="months" [colors]="colours" />
      </div>
    </gallery-state>
    <gallery-state name="Lines, one alone on a click">
      <div class="drawing">
        <tes-chart type="line" dataFormat="C" [data]="sales" [labels]="months" [singleLegend]="true" [fill]="false" />
      </div>
    </gallery-state>
    <gallery-state name="Single values">
      <div class="drawing"><tes-chart type="bar" dataFormat="P" [data]="single" [colors]="colours" /></div>
    </gallery-state>
    <gallery-state name="Pie with a range">
      <div class="drawing">
        <tes-chart
          type="pie"
          dataFormat="P"
          [data]="slices"
          [colors]="colours"
          [slider]="true"
          [sliderMaxValue]="100"
        />
      </div>
    </gallery-state>
    <gallery-state name="Long names, no values yet">
      <div class="drawing"><tes-chart type="line" [data]="waiting" [labels]="places" /></div>
    </gallery-state>
    <gallery-state name="Donut">
      <tes-chart type="donut" dataFormat="C" [data]="segments" [colors]="colours" />
    </gallery-state>
  `,
  styles: '.drawing { height: 300px; }',
})
export default class ChartPage {
  /**
   * Shared by the bars with a goal, the single values, the pie and the donut. The two line charts
   * are drawn without it.
   */
  protected readonly colours = ['#1d5fa6', '#f0b429', '#1a7a48', '#b3261e'];
  protected readonly months = ['January', 'February', 'March', 'April', 'May', 'June'];
  /**
   * Each value belongs to the month at the same index: the fourth of Open, 15, is April's. Goal
   * overrides the chart's type and brings its own colour, which puts a level line at 12 across the
   * bars.
   */
  protected readonly hours = [
    { label: 'Open', data: [12, 19.5, 8, 15, 7.25, 11] },
    { label: 'Closed', data: [10, 14, 9, 17, 6, 12] },
    { label: 'Goal', data: [12, 12, 12, 12, 12, 12], type: 'line' as const, color: '#b3261e' },
  ];
  /**
   * Six values per series, one for each month. The values reach 21000, which gives the currency
   * format long numbers to handle.
   */
  protected readonly sales = [
    { label: 'Services', data: [12000, 15500, 14200, 18900, 17300, 21000] },
    { label: 'Licences', data: [8000, 7200, 9100, 8800, 9900, 10400] },
    { label: 'Training', data: [1200, 900, 2100, 1800, 2500, 1700] },
  ];
  /**
   * One value per series and no labels passed to the chart, so the series names are all there is
   * to tell the bars apart.
   */
  protected readonly single = [
    { label: 'Aurora Foods', data: [62] },
    { label: 'Campo Verde', data: [35] },
    { label: 'Delta Logistics', data: [81] },
  ];
  protected readonly places = ['Consulting and support for the north', 'Licences', 'Training of new key users'];
  /**
   * Three nulls for the three places: the series and its labels exist, but there is no point to
   * draw. A zero would be a real value instead.
   */
  protected readonly waiting = [{ label: 'Hours of all contracts that were closed', data: [null, null, null] }];
  /**
   * A slice has a single number in place of an array. The three add up to 100, the same as the
   * slider's maximum in the template.
   */
  protected readonly slices = [
    { label: 'Travel', data: 10 },
    { label: 'Salaries', data: 60 },
    { label: 'Rent', data: 30 },
  ];
  /**
   * The donut's entries carry their number in value, not in data as the other charts do.
   */
  protected readonly segments = [
    { label: 'Services', value: 120000 },
    { label: 'Licences', value: 54000 },
    { label: 'Training', value: 9000 },
  ];
}
