import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { LegendEntry } from './chart-data';

/**
 * The legend above a chart. Its names are buttons that show or hide their series; inside the canvas they couldn't be reached by
 * keyboard.
 */
@Component({
  selector: 'chart-switches',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (entry of entries(); track $index) {
      <button type="button" [attr.aria-pressed]="!off()[$index]" (click)="switched.emit($index)">
        <span [class.line]="entry.line" [style.background]="entry.colour" [style.border-color]="entry.outline"></span>
        {{ entry.label }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      margin-bottom: var(--zv-space-1);
    }

    button {
      display: flex;
      align-items: center;
      gap: var(--zv-space-1);
      padding: 0.125rem var(--zv-space-2);
      background: none;
      border: 0;
      color: inherit;
      font-size: var(--zv-text-small);
    }

    [aria-pressed='false'] {
      color: var(--zv-text-soft);
      text-decoration: line-through;
    }

    span {
      flex: none;
      width: 0.8em;
      height: 0.8em;
      border: 1px solid transparent;
      forced-color-adjust: none;
    }

    .line {
      width: 1.2em;
      height: 3px;
    }
  `,
})
export class ChartSwitchesComponent {
  readonly entries = input.required<readonly LegendEntry[]>();
  /** Whether each entry's series is hidden. */
  readonly off = input.required<readonly boolean[]>();
  /** Emits the position of the clicked entry. */
  readonly switched = output<number>();
}
