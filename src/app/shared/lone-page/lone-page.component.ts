/*
 * Wraps projected content in a column at least as high as the window less the banner. The content
 * area takes up the spare height, which pushes the optional footer to the bottom. The height is
 * given twice because a browser that doesn't know `dvh` drops that line and keeps the one with
 * `vh`.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { APP_VERSION } from '@core/environment/version';

/** A page without menu and navbar. Its content is centred, with copyright and version below. */
@Component({
  selector: 'lone-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <main><ng-content /></main>
    @if (footer()) {
      <footer>
        <div>© {{ year }} ZV</div>
        <div>{{ version }}</div>
      </footer>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      min-height: calc(100vh - var(--zv-banner-height));
      min-height: calc(100dvh - var(--zv-banner-height));
      background:
        radial-gradient(60rem 30rem at 100% -10%, var(--zv-primary-soft), transparent),
        radial-gradient(50rem 30rem at -10% 110%, var(--zv-primary-soft), transparent);
    }

    main {
      display: flex;
      flex: 1;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: var(--zv-space-5);
      padding: var(--zv-space-6) var(--zv-space-4) var(--zv-space-4);
    }

    footer {
      padding: var(--zv-space-4);
      color: var(--zv-text-soft);
      font-size: var(--zv-text-small);
      text-align: center;
    }
  `,
})
export class LonePageComponent {
  /**
   * Shown by default; `[footer]="false"` removes it. There is no boolean transform, so the text
   * "false" would count as true.
   */
  readonly footer = input(true);
  protected readonly year = new Date().getFullYear();
  protected readonly version = APP_VERSION;
}
