/*
 * Shows the reimbursements of a period in a list, together with three money figures on the user's
 * balance. The component owns the balance signal and hands it to the list definition, which fills
 * it after a search was answered. The figures are computed from the same signal, so they follow
 * without a call from here.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { List } from '@lists/list';
import { Fact, FactsComponent } from '@shared/facts/facts.component';
import { CurrencyFormatPipe } from '@shared/format/currency-format.pipe';
import { LoadingComponent } from '@shared/loading/loading.component';
import { LIST_PARTS } from '@lists/list-parts';
import { Balance, DAILY, dailyReimbursements } from './report-daily-reimbursement';

@Component({
  selector: '[reportdailyreimbursement]',
  imports: [LIST_PARTS, FactsComponent, LoadingComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="list.screen" />
    <filter-panel [panel]="list.panel" />
    <list-result [list]="list">
      <section class="widget">
        <tes-facts [facts]="figures()" />
        @if (list.screen.loading()) {
          <tes-loading />
        }
      </section>
    </list-result>
  `,
  styles: `
    section {
      margin-top: var(--zv-space-4);
      padding: var(--zv-space-4);
    }
  `,
})
export class ReportDailyReimbursementComponent {
  private readonly currency = inject(CurrencyFormatPipe);
  /**
   * Null as long as no balance belongs to the rows. It has to stand above `list`, whose
   * initializer passes it on.
   */
  private readonly balance = signal<Balance | null>(null);

  protected readonly list = new List(dailyReimbursements(this.balance));
  protected readonly figures = computed((): Fact[] => {
    // Without a balance the pipe gets undefined, so the three labels stay in place and only their
    // texts change.
    const money = (field: keyof Balance) => this.currency.transform(this.balance()?.[field], 'BRL');
    return [
      { label: `${DAILY}.DAILY_VALUE`, text: money('U_DiariasMensal') },
      { label: `${DAILY}.REFUNDED`, text: money('ZVX_AmtApproved') },
      { label: `${DAILY}.BALANCE`, text: money('Balance') },
    ];
  });
}
