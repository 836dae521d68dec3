import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { List } from './list';
import { FilterPanelComponent } from './filter-panel.component';
import { ListResultComponent } from './list-result.component';

/**
 * A complete list screen. Screens that put something of their own between the parts use the four elements of this template
 * instead.
 */
@Component({
  selector: 'list-page',
  imports: [AlertPanelComponent, FilterPanelComponent, ListResultComponent, PageTitleComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="list().screen" />
    <filter-panel [panel]="list().panel" />
    <list-result [list]="list()" />
  `,
})
export class ListPageComponent {
  readonly list = input.required<List<any, any, any>>();
}
