/*
 * Draws slices as a pie with a legend beside it, or a text if there are none. Data, colours and
 * legend lines are derived separately from the same input. The pie keeps the order of the slices;
 * only the legend can be turned round.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ChartLegendComponent } from '@shared/chart/chart-legend.component';
import { ChartComponent } from '@shared/chart/chart.component';
import { fillOf } from '@shared/chart/colours';
import { percentText } from './columns';
import { Slice } from './figures';

/** A small pie, and a legend that tells each slice's share. */
@Component({
  selector: 'legend-pie',
  imports: [ChartComponent, ChartLegendComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (slices().length) {
      <tes-chart type="pie" [data]="data()" [colors]="colours()" [showLabels]="false" />
      <chart-legend [lines]="lines()" />
    } @else {
      <p class="no-rows">{{ 'SYSTEM.NO_DATA' | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: center;
      gap: var(--zv-space-3) var(--zv-space-6);
    }

    tes-chart {
      width: 10rem;
      height: 10rem;
    }
  `,
})
export class LegendPieComponent {
  readonly slices = input.required<readonly Slice[]>();
  /** True if the legend begins with the last slice. */
  readonly reversed = input(false);

  /**
   * A slice without a value is drawn with size 0 rather than left out, so that the data keep the
   * same positions as `colours`.
   */
  protected readonly data = computed(() => this.slices().map(({ label, value }) => ({ label, data: value ?? 0 })));
  protected readonly colours = computed(() => this.slices().map(({ colour }) => colour));
  /**
   * The legend shows the slice's own `share`, without decimals, and doesn't calculate it from the
   * values. A share of null gives an empty text.
   */
  protected readonly lines = computed(() => {
    const lines = this.slices().map(({ colour, label, share }) => ({
      colour: fillOf(colour),
      label,
      text: percentText(share, 0),
    }));
    // `reverse` changes the array in place. That is harmless here because `map` has just created
    // it, so neither the input nor the pie is affected.
    return this.reversed() ? lines.reverse() : lines;
  });
}
