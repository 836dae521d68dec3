import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';

/** The panel that the navbar's bell opens. */
@Component({
  selector: '[tes-notifications]',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<p class="m-3">{{ 'NOTIFICATION.NO_NOTIFICATION' | translate }}</p>`,
})
export class NotificationsComponent {
  /** Whether the workflow inbox may be opened from here, and single activities in it. */
  readonly canSeeAll = input(false);
  readonly canViewDetails = input(false);
}
