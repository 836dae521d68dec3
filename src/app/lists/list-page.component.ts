import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { List } from './list';
import { ListPanelComponent } from './list-panel.component';
import { ListResultComponent } from './list-result.component';

/** A whole list screen. Screens with something of their own between the parts write this template with it. */
@Component({
  selector: 'list-page',
  imports: [AlertPanelComponent, ListPanelComponent, ListResultComponent, PageTitleComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="list().screen" />
    <list-panel [list]="list()" />
    <list-result [list]="list()" />
  `,
})
export class ListPageComponent {
  readonly list = input.required<List<any, any>>();
}
