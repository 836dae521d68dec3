/*
 * Shows the certifications report by building a list from its definition and leaving filters,
 * table and requests to the general list page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { certifications } from './report-certifications';

@Component({
  selector: '[reportcertifications]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportCertificationsComponent {
  protected readonly list = new List(certifications);
}
