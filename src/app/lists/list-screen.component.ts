/*
 * Creates the list state from the definition in the route's data and leaves the whole display to
 * the page component.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { List } from './list';
import { ListPageComponent } from './list-page.component';

/** The screen of a `listRoute`. */
@Component({
  selector: 'list-screen',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class ListScreenComponent {
  /**
   * `List` calls `inject`, so it has to be created in an injection context such as this
   * initializer.
   */
  protected readonly list = new List(inject(ActivatedRoute).snapshot.data['definition']());
}
