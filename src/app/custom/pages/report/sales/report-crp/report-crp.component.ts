/*
 * Shows the statement of points in the shared list page. The owner is read once from the route's
 * snapshot, when the component is created, and selects the variant of the list.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { pointsOf } from './report-crp';

@Component({
  selector: '[reportcrp]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportCrpComponent {
  // Two routes lead here; each says whose points it shows.
  protected readonly list = new List(pointsOf(inject(ActivatedRoute).snapshot.data['owner']));
}
