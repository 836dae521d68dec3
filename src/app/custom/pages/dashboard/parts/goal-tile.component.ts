/*
 * Turns a percentage into a verdict on the common goal. `performance` expresses the input as a
 * percentage of `GOAL`, and bar, colour, icon and hint all derive from it, so they can't
 * contradict each other.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { formatGrouped } from '@shared/format/numbers';
import { ProgressBarComponent } from '@shared/progress-bar/progress-bar.component';
import { percentText } from './columns';
import { barColour, Figure, GOAL, PERFORMANCE_LIMITS, share, TEXT, verdict } from './figures';
import { KeyFigure, KeyFiguresComponent } from './key-figures.component';

/**
 * One entry for each verdict. Null makes the template leave out the icon.
 */
const ICONS = {
  bad: 'fa-chevron-circle-down',
  fair: 'fa-exclamation-circle',
  good: 'fa-chevron-circle-up',
  none: null,
};

/** Compares a percentage with `GOAL`, which most indicators share. */
@Component({
  selector: 'goal-tile',
  imports: [KeyFiguresComponent, ProgressBarComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <key-figures style="--least-width: 7rem" [figures]="figures()" />
    <tes-progress-bar type="small" [value]="performance()" [color]="colour()" [popoverText]="hint()" />
    <p>
      @if (icon(); as icon) {
        <i class="fas" [class]="icon" [style.color]="colour()" aria-hidden="true"></i>
      }
      {{ written(performance()) }}{{ unit | translate }}
    </p>
  `,
  styleUrl: './goal-bar.scss',
})
export class GoalTileComponent {
  readonly reached = input.required<Figure>();

  /**
   * Uses `written`, which is declared further down. That works because a computed runs only when
   * it is first read, after all fields are set.
   */
  protected readonly figures = computed((): KeyFigure[] => [
    { label: `${TEXT}.GOAL`, text: GOAL, large: true },
    { label: `${TEXT}.REACHED`, text: this.written(this.reached()), large: true },
  ]);
  protected readonly unit = `${TEXT}.PERCENT_REACHED` as const;
  /**
   * Null must be caught here, since `share` counts a missing part as 0 and the tile would then
   * show a bad result instead of none. With the goal of 90, a value of 45 gives 50 (bad), 54 gives
   * 60 (fair) and 90 gives 100 (good). Values above the goal give more than 100.
   */
  protected readonly performance = computed(() => (this.reached() === null ? null : share(this.reached(), GOAL)));
  protected readonly colour = computed(() => barColour(this.performance(), PERFORMANCE_LIMITS));
  protected readonly icon = computed(() => ICONS[verdict(this.performance(), PERFORMANCE_LIMITS)]);
  protected readonly hint = computed(() => percentText(this.performance()));
  protected readonly written = (value: Figure) => formatGrouped(value, { most: 2 });
}
