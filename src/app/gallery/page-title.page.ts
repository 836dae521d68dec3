/*
 * Shows the page title for a screen of the menu, with texts of its own, and for a title outside
 * the menu. The menu arrives as a signal, url is computed from it, and the first title waits until
 * url has a value.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { findInMenu, routeOf } from '@core/session/menu';
import { UserLoader } from '@core/session/user-loader.service';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { catchError, EMPTY } from 'rxjs';
import { GalleryStateComponent } from './state.component';

/** Its texts come from the menu of the signed-in user. */
@Component({
  imports: [GalleryStateComponent, PageTitleComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <gallery-state name="A screen of the menu">
      @if (url()) {
        <tes-page-title [customUrl]="url()" />
      }
    </gallery-state>
    <gallery-state name="With texts and icons of its own">
      <tes-page-title
        title="SYSTEM.GENERAL"
        titleHelp="SYSTEM.DOWNLOAD.XLS"
        navigation="APP.NEW"
        export
        additionalIconClass="fas fa-cog"
        additionalIconPopoverText="Settings"
        [customUrl]="url()"
        [otherPages]="[{ id: 1, icon: 'fas fa-plus', title: 'New order', url: url()! }]"
        (exportFunction)="told.set('export')"
        (function)="told.set('settings')"
      />
      <output>{{ told() }}</output>
    </gallery-state>
    <gallery-state name="Not in the menu">
      <tes-page-title title="A title that is so long that it takes more than one line on a phone" />
    </gallery-state>
  `,
})
export default class PageTitlePage {
  /**
   * Names the event that came last, export or settings.
   */
  protected readonly told = signal('');
  /**
   * An error ends the stream quietly; otherwise toSignal would throw it at each read of menu().
   */
  private readonly menu = toSignal(inject(UserLoader).menu.pipe(catchError(() => EMPTY)));
  /** Some screen that stands in a folder. */
  protected readonly url = computed(() => {
    // menu() is undefined until the first value arrives, hence the question mark.
    const screen = findInMenu(this.menu()?.value, ({ ZV_AppTrx }) => !!ZV_AppTrx);
    // Without a matching screen, routeOf is not called.
    return screen && routeOf(screen);
  });
}
