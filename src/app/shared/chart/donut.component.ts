/*
 * Draws a ring as one SVG circle per segment, each showing only its own stretch through a dash
 * pattern. The values become lengths in `arcs`, which feeds the circles, the text in the middle
 * and the legend, so they agree. `current` is an index into that list, which hovering, focusing or
 * clicking a circle changes.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { ChartSegment, FormatValue } from './chart-data';
import { ChartLegendComponent } from './chart-legend.component';
import { DEFAULT_COLOURS } from './colours';

/**
 * In units of the 100 by 100 view box. The highlighted stroke is 14 wide, so the ring reaches 40 +
 * 7 = 47 of the 50 available.
 */
const RADIUS = 40;
const ROUND = 2 * Math.PI * RADIUS;
/** The gap between segments, which separates neighbours of similar colours. */
const GAP = 0.6;

/** A donut chart with its legend. One segment is highlighted, and its name and value are shown in the middle. */
@Component({
  selector: 'tes-donut',
  imports: [ChartLegendComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 100 100" role="group">
      @for (arc of arcs(); track $index) {
        <circle
          cx="50"
          cy="50"
          [attr.r]="radius"
          fill="none"
          role="img"
          tabindex="0"
          [attr.aria-label]="arc.label + ': ' + arc.text"
          [attr.stroke]="arc.colour"
          [attr.stroke-width]="$index === current() ? 14 : 10"
          [attr.stroke-dasharray]="arc.drawn + ' ' + round"
          [attr.stroke-dashoffset]="-arc.start"
          (mouseenter)="current.set($index)"
          (focus)="current.set($index)"
          (click)="current.set($index)"
        />
      }
      @if (arcs()[current()]; as arc) {
        <text
          x="50"
          y="48"
          class="name"
          lengthAdjust="spacingAndGlyphs"
          [attr.textLength]="arc.label.length > fits ? 57 : null"
        >
          {{ arc.label }}
        </text>
        <text x="50" y="57">{{ arc.text }}</text>
      }
    </svg>
    <!-- Hidden from screen readers, because the segments have the same texts. -->
    <chart-legend aria-hidden="true" [lines]="arcs()" />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: center;
      gap: var(--zv-space-3) var(--zv-space-5);
    }

    svg {
      width: 13.5rem;
      max-width: 100%;
    }

    circle {
      transform: rotate(-90deg);
      transform-origin: center;

      &:focus-visible {
        outline: none;
      }
    }

    text {
      font-size: 5.5px;
      text-anchor: middle;
      fill: currentcolor;
    }

    .name {
      font-weight: 600;
    }
  `,
})
export class DonutComponent {
  readonly segments = input.required<readonly ChartSegment[]>();
  readonly colors = input<readonly string[] | string | null>();
  readonly format = input.required<FormatValue>();

  protected readonly radius = RADIUS;
  /** Number of characters that fit inside the ring. Longer names are squeezed. */
  protected readonly fits = 19;
  /**
   * Serves as the gap in the dash pattern. It is as long as the whole ring, so the dash can't
   * repeat on the same circle.
   */
  protected readonly round = ROUND;
  protected readonly arcs = computed(() => {
    const given = this.colors();
    // A single colour applies to every segment, and a short list starts again from its beginning.
    // An empty list gets the defaults, because `i % 0` would find no colour.
    const colours = typeof given === 'string' ? [given] : given?.length ? given : DEFAULT_COLOURS;
    // Negative or unreadable values take no room in the ring, but their text still shows the value
    // as given.
    const values = this.segments().map(({ value }) => Math.max(0, Number(value) || 0));
    // If the sum is 0, dividing by 1 gives lengths of 0 instead of NaN.
    const total = values.reduce((sum, value) => sum + value, 0) || 1;
    let start = 0;
    return this.segments().map(({ label, value }, i) => {
      const length = (values[i] / total) * ROUND;
      // Values 1 and 3 give lengths of about 62.8 and 188.5, drawn 0.6 shorter. A length of 0.4 is
      // drawn as 0.2, since subtracting the gap would make it negative. A segment that fills the
      // ring has no gap.
      const drawn = length < ROUND ? Math.max(length - GAP, length / 2) : length;
      const arc = {
        label: label ?? '',
        text: this.format()(value),
        colour: colours[i % colours.length],
        start,
        length,
        drawn,
      };
      // Adds the full length, not the drawn one, so that the gap stays free before the next
      // segment.
      start += length;
      return arc;
    });
  });
  /** The highlighted segment: the largest one, until the user points at another. */
  protected readonly current = linkedSignal(() => {
    const lengths = this.arcs().map(({ length }) => length);
    // The first of equal segments wins. Without segments this is -1, which matches no arc, so the
    // middle stays empty. New arcs discard the user's choice.
    return lengths.indexOf(Math.max(...lengths));
  });
}
