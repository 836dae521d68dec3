/*
 * Shows the year and the app version, centred in small, soft text.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { APP_VERSION } from '@core/environment/version';

/** The footer of pages without menu and navbar: copyright and version. */
@Component({
  selector: 'app-footer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div>© {{ year }} ZV</div>
    <div>{{ version }}</div>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--zv-space-4);
      color: var(--zv-text-soft);
      font-size: var(--zv-text-small);
      text-align: center;
    }
  `,
})
export class AppFooterComponent {
  /**
   * Read once per instance, so a page left open over New Year keeps the old year until the footer
   * is created again.
   */
  protected readonly year = new Date().getFullYear();
  protected readonly version = APP_VERSION;
}
