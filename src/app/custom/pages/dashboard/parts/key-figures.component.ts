/*
 * Lays out labelled figures as a description list in a grid that fits its columns to the width. It
 * formats nothing: callers pass finished texts, and numbers appear as they are.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';

export interface KeyFigure {
  /**
   * Also the key by which the template tracks the entries, so it should be unique within a list.
   */
  label: TextKey;
  /**
   * Null and undefined leave the place below the label empty; 0 is shown.
   */
  text: string | number | null | undefined;
  /**
   * Only enlarges the type; the width of the cell is up to `wide`.
   */
  large?: boolean;
  /** True if the figure takes a whole line. */
  wide?: boolean;
}

/** Figures side by side, each below its label. They wrap where one would be narrower than `--least-width`. */
@Component({
  selector: 'key-figures',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dl>
      @for (figure of figures(); track figure.label) {
        <div [class.wide]="figure.wide">
          <dt>{{ figure.label | translate }}</dt>
          <dd [class.large]="figure.large">{{ figure.text }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(var(--least-width, 12rem), 1fr));
      gap: var(--zv-space-4) var(--zv-space-3);
      margin: 0;
    }

    dt {
      color: var(--zv-text-soft);
      font-size: var(--zv-text-small);
      font-weight: 400;
    }

    dd {
      margin: 0;
      font-size: 1.125rem;
      font-variant-numeric: tabular-nums;
      font-weight: 600;
      white-space: nowrap;
    }

    .wide {
      grid-column: 1 / -1;
    }

    .large {
      font-size: 1.5rem;
    }
  `,
})
export class KeyFiguresComponent {
  /**
   * Pass a new array to change the figures: with OnPush and a signal input, a change within the
   * old array isn't noticed.
   */
  readonly figures = input.required<readonly KeyFigure[]>();
}
