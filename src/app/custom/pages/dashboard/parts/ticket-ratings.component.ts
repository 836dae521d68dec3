/*
 * Shows the ratings of tickets as a pie and compares the share of good ones with the goal. The
 * answer is counted once in `ratings`, from which both the slices and the goal tile are fed. An
 * undefined answer shows the loading sign; null or an answer without counts gives no slices and
 * thus the text for no data.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { RATING_COLOURS } from '@shared/chart/palettes';
import { LoadingComponent } from '@shared/loading/loading.component';
import { TEXT } from './figures';
import { GoalTileComponent } from './goal-tile.component';
import { LegendPieComponent } from './legend-pie.component';
import { countRatings, goodShare, RatingsAnswer } from './ratings';

/** How tickets were rated, and how that meets the goal. */
@Component({
  selector: 'ticket-ratings',
  imports: [GoalTileComponent, LegendPieComponent, LoadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (answer() === undefined) {
      <tes-loading />
    } @else if (slices().length) {
      <legend-pie [slices]="slices()" />
      <goal-tile [reached]="good()" />
    } @else {
      <p class="no-rows">{{ 'SYSTEM.NO_DATA' | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(26rem, 100%), 1fr));
      align-items: center;
      gap: var(--zv-space-4) var(--zv-space-6);
    }
  `,
})
export class TicketRatingsComponent {
  private readonly texts = inject(TextsService);

  /** The counted ratings; undefined while they are loading. */
  readonly answer = input.required<RatingsAnswer | null | undefined>();

  private readonly ratings = computed(() => countRatings(this.answer()));
  /**
   * Tickets without a rating are left out here although they have a slice. With three tickets of
   * five stars, one of one star and one unrated, the unrated slice has 20 %, but the result is 3
   * of 4, so 75. If no ticket is rated this is null, and the tile shows no icon.
   */
  protected readonly good = computed(() => goodShare(this.ratings()));
  /**
   * The colour is chosen by position, so `RATING_COLOURS` must have the same order as `STARS`,
   * which sets the order of `counts`. Ratings without tickets keep their place with a value of 0,
   * so the colours don't shift.
   */
  protected readonly slices = computed(() =>
    this.ratings().counts.map(({ stars, tickets, share }, i) => ({
      label: this.texts.translateLabel(`${TEXT}.RATINGS_${stars}`),
      colour: RATING_COLOURS[i],
      value: tickets,
      share,
    })),
  );
}
