/*
 * Shows the time tracking report: title, messages, filter panel and result, with the totals of
 * hours put into the result. All parts work on the one `list`, so a search in the panel changes
 * the rows and, through `totals`, the sums as well.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { List } from '@lists/list';
import { LIST_PARTS } from '@lists/list-parts';
import { timeTrackingReport } from './report-time-tracking';
import { ENTRY } from './time-tracking-table';

@Component({
  selector: 'report-time-tracking',
  imports: [LIST_PARTS, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="list.screen" />
    <filter-panel [panel]="list.panel" />
    <list-result [list]="list">
      <!-- The totals stand outside the table, so that they stay in view when it is scrolled sideways. -->
      <dl summary>
        @for (total of totals(); track total.caption) {
          <dt>{{ total.caption | translate }}</dt>
          <dd class="numeric-cell">
            {{ total.hours }}<span>{{ 'REPORT.RESOURCE_MANAGEMENT.APPOINTMENT.HOURS' | translate }}</span>
          </dd>
        }
      </dl>
    </list-result>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: auto auto;
      justify-content: start;
      gap: var(--zv-space-1) var(--zv-space-4);
      margin: var(--zv-space-3) var(--zv-space-2);
      font-size: var(--zv-text-table);
    }

    dt {
      font-weight: 400;
    }

    dd {
      margin: 0;
      font-weight: 600;
    }

    span {
      margin-inline-start: 0.3em;
    }
  `,
})
export class ReportTimeTrackingComponent {
  /**
   * The definition injects services while the list is being created, so this has to stay in an
   * initialiser or the constructor.
   */
  protected readonly list = new List(timeTrackingReport);
  /** Totals from the backend. The search box doesn't change them. */
  protected readonly totals = computed(() => {
    // Before there is a result, or if the answer holds no record, this is undefined and both
    // totals are left without a number.
    const record = this.list.found()?.answer.value?.[0];
    // The template tracks the entries by caption, so the captions must differ from each other.
    return [
      { caption: `${ENTRY}.TOTAL_HOURS_BY_PAGE`, hours: record?.TotalHoursPage },
      { caption: `${ENTRY}.TOTAL_HOURS`, hours: record?.TotalHours },
    ] as const;
  });
}
