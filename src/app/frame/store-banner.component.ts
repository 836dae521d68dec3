/*
 * Shows a fixed bar at the bottom of the window with a store link, and keeps the rest of the page
 * informed of its height. The link is worked out once, when the component is built, and stays null
 * inside the phone app, within the waiting time after a closing, or without a configured address.
 * The link decides whether the bar is rendered, and the rendered element in turn drives the effect
 * that publishes the height as a CSS variable on the root element. Closing empties the link and
 * stores the time until which later instances stay hidden.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { AppEnvService } from '@core/environment/app-env.service';
import { isAndroid, isIos, isPhoneApp } from '@core/platform/device';
import { storedConfigurations } from '@core/startup/initial-configurations';
import { local } from '@core/storage/storage';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { safeLink } from '@core/values/page';

/** How long the banner stays hidden after it was closed: five days in milliseconds. */
const HIDDEN_FOR = 432_000_000;

/** A banner that offers the phone app to people who use the portal in a phone's browser. */
@Component({
  selector: 'store-banner',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (link(); as address) {
      <aside #banner>
        <button
          type="button"
          id="cancelBannerX"
          class="btn-close"
          [attr.aria-label]="'APP.CLOSE' | translate"
          (click)="hide()"
        ></button>
        <div>
          <b>{{ title }}</b><br />{{ 'APP.MESSAGES.GET_THE_APP' | translate }}
        </div>
        <a id="acceptBanner" class="btn btn-primary btn-sm" [href]="address">{{ 'APP.DOWNLOAD' | translate }}</a>
      </aside>
    }
  `,
  styles: `
    /* Reserves room, so that the banner doesn't cover the end of the page. */
    :host {
      display: block;
      height: var(--zv-banner-height);
    }

    aside {
      display: flex;
      position: fixed;
      z-index: 1040;
      inset: auto 0 0;
      align-items: center;
      gap: var(--zv-space-3);
      padding: var(--zv-space-3) var(--zv-space-4);
      background: var(--zv-surface);
      box-shadow: var(--zv-shadow-raised);
    }

    div {
      flex: 1;
    }
  `,
})
export class StoreBannerComponent {
  protected readonly title = inject(AppEnvService).APP_TITLE;
  protected readonly link = signal(isHidden() ? null : storeLink());
  private readonly banner = viewChild<ElementRef<HTMLElement>>('banner');

  /**
   * The effect runs again when the bar appears or goes. It drops the old observation and height
   * first, so after a closing no room stays reserved.
   */
  constructor() {
    // Elements at the bottom of the window are placed above the banner. Its height varies, because the text can take several
    // lines.
    const { style } = document.documentElement;
    // Rounded up, so that a fraction of a pixel isn't cut off: a height of 72.4 becomes 73px.
    const observer = new ResizeObserver(([{ target }]) =>
      style.setProperty('--zv-banner-height', `${Math.ceil(target.getBoundingClientRect().height)}px`),
    );
    inject(DestroyRef).onDestroy(() => observer.disconnect());
    effect(() => {
      const banner = this.banner()?.nativeElement;
      observer.disconnect();
      style.removeProperty('--zv-banner-height');
      if (banner) observer.observe(banner);
    });
  }

  protected hide(): void {
    this.link.set(null);
    // Stores the end of the waiting time, not the moment of closing, so isHidden() only has to
    // compare it with the clock.
    local.set('expireBannerDate', Date.now() + HIDDEN_FOR);
  }
}

/**
 * If nothing is stored, the number is 0 or NaN. Neither is greater than the current time, so the
 * banner may show.
 */
const isHidden = (): boolean => isPhoneApp() || Number(local.get('expireBannerDate')) > Date.now();

function storeLink(): string | null {
  // The configuration is found by its Value, and its DefaultValue holds the address. Both question
  // marks let a missing list or entry pass as undefined.
  const linkOf = (name: string) => safeLink(storedConfigurations()?.find(({ Value }) => Value === name)?.DefaultValue);
  // The last alternative turns a false device check or an empty link into null, which the template
  // takes as no banner.
  return (isAndroid() && linkOf('APPURLANDROID')) || (isIos() && linkOf('APPURLIOS')) || null;
}
