/*
 * Renders the QAT tickets as a list page; what is asked and shown comes from the `qat` definition
 * alone.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { qat } from './qat-report';

@Component({
  selector: 'qat-report',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class QatReportComponent {
  protected readonly list = new List(qat);
}
