import { ChangeDetectionStrategy, Component, effect, ElementRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Event as RouterEvent, NavigationEnd, NavigationStart, Router, RouterOutlet } from '@angular/router';
import { AppService } from '@core/backend/app.service';
import { Downloads } from '@core/backend/downloads.service';
import { ChatConfigService } from '@core/platform/chat.service';
import { UnsentForms } from '@core/screen/unsent';
import { Session } from '@core/session/session.service';
import { local, session } from '@core/storage/storage';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { ModalComponent } from '@shared/modal/modal.component';
import { UnsentQuestionComponent } from '@shared/unsent/unsent-question.component';
import { LayoutNotices } from './layout-notices.service';
import { NavbarComponent } from './navbar/navbar.component';
import { Rights } from './rights.service';
import { SidebarComponent } from './sidebar/sidebar.component';
import { SidebarMenu } from './sidebar/sidebar-menu.service';
import { SidebarState } from './sidebar/sidebar-state.service';

/** The layout around every screen of a signed-in user. If another system has opened the portal, only the screen is shown. */
@Component({
  selector: 'layout',
  imports: [
    AlertPanelComponent,
    LoadingComponent,
    ModalComponent,
    NavbarComponent,
    RouterOutlet,
    SidebarComponent,
    TranslatePipe,
    UnsentQuestionComponent,
  ],
  providers: [Rights, SidebarMenu, SidebarState, LayoutNotices],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    id: 'app',
    class: 'app',
    '[class.nav-static]': 'sidebar.pinned()',
    '[class.nav-collapsed]': 'sidebar.collapsed()',
    '(click)': 'stayHere($event)',
  },
  templateUrl: './layout.component.html',
  styleUrl: './layout.component.scss',
})
export class LayoutComponent {
  private readonly app = inject(AppService);
  private readonly downloads = inject(Downloads);
  protected readonly router = inject(Router);
  protected readonly sidebar = inject(SidebarState);
  protected readonly unsent = inject(UnsentForms);
  protected readonly notices = inject(LayoutNotices);
  protected readonly screen = this.notices.screen;
  protected readonly transactionAccess = inject(Session).accessTransaction();

  private readonly main = viewChild.required<ElementRef<HTMLElement>>('main');
  private readonly downloadModal = viewChild.required<ModalComponent>('downloadModal');

  constructor() {
    // A tab that was opened by its address has skipped the sign-in, where this is normally set. Push messages need it.
    if (inject(Session).isLoggedIn()) session.set('logged', true);
    if (!this.transactionAccess) {
      inject(ChatConfigService).loadChat();
      this.notices.showFromStart();
      this.sendUserDevice();
    }
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => this.follow(event));
    effect(() => (this.downloads.preparing() ? this.downloadModal().show() : this.downloadModal().hide()));
  }

  private follow(event: RouterEvent): void {
    if (event instanceof NavigationStart) this.screen.clear();
    if (event instanceof NavigationEnd) setTimeout(() => this.arrive(event.id > 1));
  }

  private arrive(fromAnotherScreen: boolean): void {
    this.sidebar.collapseIfCovering();
    window.scrollTo(0, 0);
    // The element that had the focus, such as a menu entry, may be gone or hidden now. If the screen has already set the focus,
    // it stays there.
    const { activeElement } = document;
    const lost = activeElement === document.body || !!activeElement?.closest('#sidebar');
    if (fromAnotherScreen && lost) this.skipToContent();
  }

  protected skipToContent(): void {
    this.main().nativeElement.focus({ preventScroll: true });
  }

  /** Links to "#" in texts from the backend would open another screen of the portal. */
  protected stayHere(event: Event): void {
    const link = (event.target as Element).closest('a');
    if (link?.getAttribute('href') === '#') event.preventDefault();
  }

  /** Registers the device for push messages, as soon as everything about it is known. */
  protected sendUserDevice(): void {
    const known = ['fcmToken', 'AppVersion', 'DevicePlatform', 'UserDeviceType'] as const;
    if (!known.every((key) => local.get(key))) return;
    this.app.sendUserDevice().subscribe({
      next: (answer) => {
        // The home screen shows the result.
        session.setJson('UserDeviceRes', answer);
        document.getElementById('checkDeviceBtn')?.click();
      },
      error: (failure) => console.error('Error sending UserDevice: ', failure),
    });
  }
}
