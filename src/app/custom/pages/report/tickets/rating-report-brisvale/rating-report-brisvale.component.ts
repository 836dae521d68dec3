/*
 * Builds the page for the Brisvale ratings from the list's parts instead of the ready-made list
 * page, because a summary sits between the filter panel and the table. One `List` feeds them all,
 * so the summary and the table show the same answer.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { List } from '@lists/list';
import { LIST_PARTS } from '@lists/list-parts';
import { RatingSummaryComponent } from '../ratings/rating-summary.component';
import { brisvaleRatings, isFileWider } from './rating-report-brisvale';

@Component({
  selector: 'rating-report-brisvale',
  imports: [LIST_PARTS, RatingSummaryComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="list.screen" />
    <filter-panel [panel]="list.panel" />
    <rating-summary [answer]="list.found()?.answer?.value" [loading]="list.searching()" />
    <list-result [list]="list">
      @if (wider()) {
        <small toolbar>{{ 'REPORT.RATING.FILE_WIDER' | translate }}</small>
      }
    </list-result>
  `,
})
export class RatingReportBrisvaleComponent {
  protected readonly list = new List(brisvaleRatings);
  /**
   * The note depends on the values that were searched for, not on later edits in the form.
   */
  protected readonly wider = computed(() => {
    const found = this.list.found();
    return !!found && isFileWider(found.asked);
  });
}
