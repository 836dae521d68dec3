import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { formatGrouped } from '@shared/format/numbers';
import { ProgressBarComponent } from '@shared/progress-bar/progress-bar.component';
import { percentText } from './columns';
import { barColour, Figure, GOAL, PERFORMANCE_LIMITS, share, TEXT, verdict } from './figures';

const ICONS = {
  bad: 'fa-chevron-circle-down',
  fair: 'fa-exclamation-circle',
  good: 'fa-chevron-circle-up',
  none: null,
};

/** A percentage against the usual goal. */
@Component({
  selector: 'goal-tile',
  imports: [ProgressBarComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dl class="key-figures large">
      <div>
        <dt>{{ texts.goal | translate }}</dt>
        <dd>{{ goal }}</dd>
      </div>
      <div>
        <dt>{{ texts.reached | translate }}</dt>
        <dd>{{ written(reached()) }}</dd>
      </div>
    </dl>
    <tes-progress-bar type="small" [value]="performance()" [color]="colour()" [popoverText]="hint()" />
    <p class="verdict">
      @if (icon(); as icon) {
        <i class="fas" [class]="icon" [style.color]="colour()" aria-hidden="true"></i>
      }
      {{ written(performance()) }}{{ texts.performance | translate }}
    </p>
  `,
  styleUrl: './key-figures.scss',
})
export class GoalTileComponent {
  readonly reached = input.required<Figure>();

  protected readonly goal = GOAL;
  protected readonly texts = {
    goal: `${TEXT}.GOAL`,
    reached: `${TEXT}.REACHED`,
    performance: `${TEXT}.PERCENT_REACHED`,
  } as const;
  protected readonly performance = computed(() => (this.reached() === null ? null : share(this.reached(), GOAL)));
  protected readonly colour = computed(() => barColour(this.performance(), PERFORMANCE_LIMITS));
  protected readonly icon = computed(() => ICONS[verdict(this.performance(), PERFORMANCE_LIMITS)]);
  protected readonly hint = computed(() => percentText(this.performance()));
  protected readonly written = (value: Figure) => formatGrouped(value, { most: 2 });
}
