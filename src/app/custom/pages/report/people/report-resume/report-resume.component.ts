/*
 * Shows the resume report on the general list page, which takes its content from the list that
 * resumes defines.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { resumes } from './report-resume';

@Component({
  selector: '[report-resume]',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ReportResumeComponent {
  protected readonly list = new List(resumes);
}
