/*
 * Draws the frame around the router outlet and connects app-wide signals to the document, the
 * router and the toasts. The constructor sets the language, records the device and starts two
 * effects and one router subscription. From then on, navigation results pass through one handler
 * and finished downloads through another. Window events keep the online state and the session
 * current without any screen taking part.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  Injector,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Event as RouterEvent, NavigationEnd, NavigationError, Router, RouterOutlet } from '@angular/router';
import { Downloads } from '@core/backend/downloads.service';
import { pageView } from '@core/platform/analytics';
import { recordDevice } from '@core/platform/device';
import { Session } from '@core/session/session.service';
import { fileIsMissing } from '@core/startup/missing-files';
import { local } from '@core/storage/storage';
import { languageOf } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ToastsComponent } from '@shared/toast/toasts.component';
import { Toasts } from '@core/screen/toasts.service';
import { PushMessagesComponent } from './frame/push-messages.component';
import { ReloadOfferComponent } from './frame/reload-offer.component';
import { StoreBannerComponent } from './frame/store-banner.component';

/** The page around all screens, for as long as it is open. */
@Component({
  selector: 'app',
  imports: [
    PushMessagesComponent,
    ReloadOfferComponent,
    RouterOutlet,
    StoreBannerComponent,
    ToastsComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '(window:online)': 'online.set(true)',
    '(window:offline)': 'online.set(false)',
    '(window:storage)': 'session.followOtherTabs()',
    // A page that comes back from the browser's cache has missed what happened meanwhile.
    '(window:pageshow)': 'session.followOtherTabs()',
  },
  template: `
    <push-messages />
    <router-outlet />
    @if (!online()) {
      <div class="offline" role="status">{{ 'APP.MESSAGES.NO_INTERNET_CONNECTION' | translate }}</div>
    }
    <reload-offer />
    <store-banner />
    <tes-toasts />
  `,
  styles: `
    .offline {
      position: fixed;
      z-index: 1090;
      inset: 0 0 auto;
      width: fit-content;
      margin: 0 auto;
      padding: var(--zv-space-2) var(--zv-space-4);
      border-radius: 0 0 var(--zv-radius) var(--zv-radius);
      background: var(--zv-warning);
      color: #1c2733;
      text-align: center;
      /* What lies below can still be used. */
      pointer-events: none;
    }

    /* The offer stands where toasts are shown, and both stay until the user has read them. */
    @media (min-width: 576px) {
      reload-offer:not(:empty) ~ tes-toasts {
        top: auto;
        bottom: calc(var(--zv-banner-height) + var(--zv-space-4));
      }
    }
  `,
})
export class AppComponent {
  private readonly texts = inject(TextsService);
  private readonly toasts = inject(Toasts);
  private readonly downloads = inject(Downloads);
  /**
   * Router events arrive after construction, outside an injection context, so `afterNextRender`
   * has to be handed this injector.
   */
  private readonly injector = inject(Injector);

  /**
   * Protected rather than private because the host listeners call it. The browser fires `storage`
   * only in tabs other than the one that wrote, which is how this tab learns of their changes.
   */
  protected readonly session = inject(Session);
  /**
   * Starts from the browser's current state, since the online and offline events report only later
   * changes.
   */
  protected readonly online = signal(navigator.onLine);

  constructor() {
    this.texts.use(languageOf(local.get('language')));
    // Runs again whenever the locale signal changes, so the document's `lang` follows a language
    // switch without a reload.
    effect(() => (document.documentElement.lang = this.texts.locale()));
    recordDevice();
    // `inject` and `takeUntilDestroyed` without an argument both need the constructor's injection
    // context, so this can't move into a later callback.
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe((event) => this.follow(event));
    effect(() => this.tellSaved());
  }

  /**
   * Acts only on navigations that ended or failed. Others, such as a start or a cancellation,
   * return early and leave the starting sign in place. After a redirect the final address is
   * counted: opening the empty path reports `/login`.
   */
  private follow(event: RouterEvent): void {
    if (event instanceof NavigationEnd) pageView(event.urlAfterRedirects);
    else if (event instanceof NavigationError) fileIsMissing.set(true);
    else return;
    // The page itself brings the sign of its start, as it shows before any script has arrived.
    afterNextRender(() => document.querySelector('.starting')?.remove(), { injector: this.injector });
  }

  /** The phone app doesn't show by itself that a file was saved. */
  private tellSaved(): void {
    // This read is the effect's only tracked dependency, so each new notice runs it again; an
    // empty value shows nothing.
    const notice = this.downloads.saved();
    if (!notice) return;
    // Told once, whatever the language becomes later.
    untracked(() => {
      // Type `S` gives a success toast, and every other type an error toast.
      this.toasts.show(notice.type === 'S' ? 'success' : 'error', this.texts.translateLabel(notice.text));
    });
  }
}
