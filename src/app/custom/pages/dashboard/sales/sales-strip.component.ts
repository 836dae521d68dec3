import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { CurrencyFormatPipe } from '@shared/format/currency-format.pipe';
import { ProgressBarComponent } from '@shared/progress-bar/progress-bar.component';
import { Totals } from './sales-reads';

/** The totals of one line of business, and how much of its goal they reach. */
@Component({
  selector: 'sales-strip',
  imports: [CurrencyFormatPipe, ProgressBarComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (totals(); as totals) {
      <dl class="key-figures money">
        <div>
          <dt>{{ 'DASHBOARD.SALES.TARGET' | translate }}</dt>
          <dd>{{ goal() }}</dd>
        </div>
        <div>
          <dt>{{ 'DASHBOARD.SALES.PIPELINE' | translate }}</dt>
          <dd>{{ totals.pipeline | currencyFormat: currency() }}</dd>
        </div>
        <div>
          <dt>{{ 'DASHBOARD.SALES.BOOKED_SALES' | translate }}</dt>
          <dd>{{ totals.total | currencyFormat: currency() }}</dd>
        </div>
      </dl>
      <tes-progress-bar type="small" [value]="totals.reach" [color]="color()" />
      <p class="verdict">
        <i class="fas fa-chevron-circle-up text-warning" aria-hidden="true"></i>
        {{ totals.reach }}<span class="ms-1">{{ 'DASHBOARD.SALES.ACHIEVED' | translate }}</span>
      </p>
    }
  `,
  styleUrl: '../parts/key-figures.scss',
})
export class SalesStripComponent {
  readonly totals = input.required<Totals | undefined>();
  /** As it reads. */
  readonly goal = input.required<string>();
  readonly currency = input.required<string>();
  readonly color = input.required<string>();
}
