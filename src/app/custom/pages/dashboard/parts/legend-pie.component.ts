import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ChartComponent } from '@shared/chart/chart.component';
import { percentText } from './columns';
import { Slice } from './figures';

/** A small pie, and a legend that tells each slice's share. */
@Component({
  selector: 'legend-pie',
  imports: [ChartComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-chart type="pie" [data]="data()" [colors]="colours()" [showLabels]="false" />
    <ul>
      @for (line of lines(); track $index) {
        <li><span [style.background]="line.colour"></span>{{ line.label }}: {{ percent(line.share, 0) }}</li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: center;
      gap: var(--zv-space-3) var(--zv-space-6);
      padding: var(--zv-space-3) 0;
    }

    tes-chart {
      width: 220px;
      height: 135px;
    }

    ul {
      min-width: 12rem;
      margin: 0;
      padding: 0;
      list-style: none;
    }

    span {
      display: inline-block;
      width: 0.75em;
      height: 0.75em;
      margin-right: var(--zv-space-2);
    }
  `,
})
export class LegendPieComponent {
  readonly slices = input.required<readonly Slice[]>();
  /** The legend begins with the last slice. */
  readonly reversed = input(false);

  protected readonly data = computed(() => this.slices().map(({ label, value }) => ({ label, data: value ?? 0 })));
  protected readonly colours = computed(() => this.slices().map(({ colour }) => colour));
  protected readonly lines = computed(() => (this.reversed() ? [...this.slices()].reverse() : this.slices()));
  protected readonly percent = percentText;
}
