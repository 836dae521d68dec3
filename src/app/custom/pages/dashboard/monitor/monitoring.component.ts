/*
 * Shows the monitoring page: a filter, then one card for each process in the search result, or a
 * loading sign while the search runs. The `Monitor` object holds the search, its messages and the
 * time that is passed to the cards. A card emits a return id; the page requests that return's
 * output and hands it to the one dialog at the end of the template.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { DASHBOARD_PARTS } from '../parts/dashboard-parts';
import { Monitor } from './monitor';
import { getResultDetail } from './monitor-reads';
import { ProcessCardComponent } from './process-card.component';
import { ResultDetailComponent } from './result-detail.component';

/** The state of a web store's processes. It stays open all day on a wall screen. */
@Component({
  selector: 'div[web-store-monitor]',
  imports: [DASHBOARD_PARTS, ProcessCardComponent, ResultDetailComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="monitor.screen" />
    <filter-panel [panel]="monitor.panel" />
    @if (monitor.search.loading()) {
      <tes-loading />
    } @else if (monitor.search.result(); as result) {
      <div class="cards">
        @for (card of result.answer; track $index) {
          <process-card [card]="card" [now]="monitor.now()" (detail)="loadResultDetail($event)" />
        } @empty {
          <p class="panel no-rows">{{ 'SYSTEM.NO_DATA' | translate }}</p>
        }
      </div>
    }
    <result-detail />
  `,
  styles: `
    .cards {
      display: grid;
      grid-template-columns: repeat(var(--columns, 1), minmax(0, 1fr));
      gap: var(--zv-space-4);

      @each $columns, $width in (2: 768px, 3: 1200px, 4: 1600px) {
        @media (min-width: $width) {
          --columns: #{$columns};
        }
      }
    }

    p {
      grid-column: 1 / -1;
    }
  `,
})
export class MonitoringComponent {
  private readonly http = inject(HttpClientService);
  private readonly dialog = viewChild.required(ResultDetailComponent);

  protected readonly monitor = new Monitor();

  protected loadResultDetail(returnId: number): void {
    const { screen } = this.monitor;
    screen.clear();
    // An answer without a value becomes an empty list, so the dialog still opens and says that
    // there are no records.
    screen.run('detail', send(this.http, getResultDetail(returnId)), ({ value }) => this.dialog().show(value ?? []));
  }
}
