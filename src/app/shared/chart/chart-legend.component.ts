/*
 * Lists one row for each line it is given: a colour mark, the label and a value that has already
 * been turned into text. It keeps no state of its own, and rows are tracked by position, so two
 * lines may have the same label.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

export interface LegendLine {
  /**
   * Bound to the mark's CSS background, so it takes what that property accepts.
   */
  colour: string;
  label: string;
  /** The formatted value. */
  text: string;
}

/** The legend beside a pie or donut, with the value of each colour. */
@Component({
  selector: 'chart-legend',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul>
      @for (line of lines(); track $index) {
        <li>
          <span class="mark" [style.background]="line.colour"></span>
          <span>{{ line.label }}: </span>
          <span class="value">{{ line.text }}</span>
        </li>
      }
    </ul>
  `,
  styles: `
    ul {
      min-width: 12rem;
      margin: 0;
      padding: 0;
      font-size: var(--zv-text-table);
    }

    li {
      display: flex;
      align-items: baseline;
      gap: var(--zv-space-2);
      padding: 0.125rem 0;
    }

    .mark {
      flex: none;
      width: 0.75em;
      height: 0.75em;
      forced-color-adjust: none;
    }

    .value {
      margin-left: auto;
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
    }
  `,
})
export class ChartLegendComponent {
  /**
   * Pass a new array to change the rows: a signal input compares by identity, so changing the old
   * array in place goes unnoticed.
   */
  readonly lines = input.required<readonly LegendLine[]>();
}
