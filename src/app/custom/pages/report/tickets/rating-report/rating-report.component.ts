/*
 * Shows the ratings report on the ready-made list page, with a `List` that follows the `rating`
 * definition from form to file.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { rating } from './rating-report';

@Component({
  selector: 'rating-report',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class RatingReportComponent {
  protected readonly list = new List(rating);
}
