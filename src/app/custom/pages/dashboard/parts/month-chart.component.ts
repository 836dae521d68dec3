import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ChartComponent } from '@shared/chart/chart.component';
import { MonthChart } from './figures';

/** Bars or unfilled lines over months, with their legend. */
@Component({
  selector: 'month-chart',
  imports: [ChartComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (chart().labels.length) {
      <tes-chart
        [style.height.px]="height()"
        [type]="type()"
        [data]="chart().series"
        [labels]="chart().labels"
        [colors]="colors()"
        [dataFormat]="currency() && 'C'"
        [currencyCode]="currency() ?? ''"
        [tickSize]="tickSize()"
        [straightLine]="straightLine()"
        [legend]="true"
        [fill]="false"
      />
    } @else {
      <p class="no-rows">{{ 'SYSTEM.NO_DATA' | translate }}</p>
    }
  `,
})
export class MonthChartComponent {
  readonly chart = input.required<MonthChart>();
  readonly colors = input.required<readonly string[]>();
  readonly type = input<'bar' | 'line'>('bar');
  /** Height in pixels. */
  readonly height = input(300);
  /** Currency code. If it is given, the chart formats its values as amounts of money. */
  readonly currency = input<string | null>();
  readonly tickSize = input<number>();
  readonly straightLine = input(false);
}
