import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ChartComponent } from '@shared/chart/chart.component';
import { RATING_COLOURS } from '@shared/chart/palettes';
import { LoadingComponent } from '@shared/loading/loading.component';
import { ProgressBarComponent } from '@shared/progress-bar/progress-bar.component';
import { RatingCounts, summarize } from './rating-summary';

/** How tickets were rated: a pie, the average with its stars, and a bar for each grade, which is also the pie's legend. */
@Component({
  selector: 'rating-summary',
  imports: [ChartComponent, LoadingComponent, ProgressBarComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './rating-summary.component.html',
  styleUrl: './rating-summary.component.scss',
})
export class RatingSummaryComponent {
  private readonly texts = inject(TextsService);

  /** The value of the last successful response; undefined before there is one. */
  readonly answer = input.required<readonly RatingCounts[] | null | undefined>();
  readonly loading = input.required<boolean>();

  protected readonly colours = RATING_COLOURS;
  protected readonly summary = computed(() => {
    const counts = this.answer()?.[0];
    return counts && Number(counts.Total_Records) ? summarize(counts) : null;
  });
  protected readonly slices = computed(() =>
    this.summary()?.grades.map(({ label, count }) => ({ label: this.texts.translateLabel(label), data: count })),
  );
}
