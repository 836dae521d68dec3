import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { List } from './list';
import { LIST_PARTS } from './list-parts';

/**
 * A complete list screen. Screens that put something of their own between the parts use the four elements of this template
 * instead.
 */
@Component({
  selector: 'list-page',
  imports: [LIST_PARTS],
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
