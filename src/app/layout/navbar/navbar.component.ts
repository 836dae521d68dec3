import { NgTemplateOutlet } from '@angular/common';
import { afterNextRender, ChangeDetectionStrategy, Component, computed, inject, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { AppService } from '@core/backend/app.service';
import { ChatConfigService } from '@core/platform/chat.service';
import { Viewport } from '@core/platform/viewport.service';
import { injectScreen } from '@core/screen/screen';
import { UnsentForms } from '@core/screen/unsent';
import { MenuService } from '@core/session/menu.service';
import { Session } from '@core/session/session.service';
import { UserLoader } from '@core/session/user-loader.service';
import { UserProfileService } from '@core/session/user-profile.service';
import { currentUserId, session } from '@core/storage/storage';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { HintDirective } from '@shared/hint/hint.directive';
import { interval } from 'rxjs';
import { NotificationsComponent } from '../notifications/notifications.component';
import { Rights } from '../rights.service';
import { SidebarState } from '../sidebar/sidebar-state.service';
import { unreadBadge } from './unread-badge';

const COUNT_EVERY = 60_000;

/** The bar above every screen: menu, refresh, home, notifications and the user menu. */
@Component({
  selector: '[navbar]',
  imports: [HintDirective, NgbDropdownModule, NgTemplateOutlet, NotificationsComponent, RouterLink, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(window:focus)': 'showChatMessage()' },
  templateUrl: './navbar.component.html',
  styleUrl: './navbar.component.scss',
})
export class NavbarComponent {
  private readonly screen = injectScreen();
  private readonly app = inject(AppService);
  private readonly menu = inject(MenuService);
  private readonly unsent = inject(UnsentForms);
  private readonly chat = inject(ChatConfigService);
  private readonly profile = inject(UserProfileService);
  private readonly viewport = inject(Viewport);
  private readonly injector = inject(Injector);
  private readonly texts = inject(TextsService);
  protected readonly session = inject(Session);
  protected readonly sidebar = inject(SidebarState);
  protected readonly rights = inject(Rights).current;

  protected readonly pages = ADDRESS;
  protected readonly user = this.profile.user;
  protected readonly isPhone = this.viewport.isPhone;
  /** In wide windows, the menu button pins the sidebar beside the screen. In narrower ones it opens and closes it. */
  protected readonly menuButton = computed(() => {
    if (this.viewport.width() >= 992) return { id: 'desk', mode: 'static', title: '' } as const;
    return { id: this.isPhone() ? 'mob' : 'tabl', mode: 'collapse', title: 'Show/hide\nsidebar' } as const;
  });
  protected readonly name = computed(() => `${this.user().firstName} ${this.user().lastName}`.trim());
  protected readonly avatar = computed(() => {
    const { avatar } = this.user();
    return avatar ? `data:image/png;base64,${avatar}` : 'assets/img/avatar.png';
  });

  protected readonly canViewNotifications = computed(() => {
    const rights = this.rights();
    return !!rights && (rights.notifications || rights.workflow);
  });
  protected readonly bellHelp = computed<TextKey>(() => {
    if (!this.rights()) return 'NAVBAR.NOTIFICATION_LOADING_HELP';
    return this.canViewNotifications() ? 'NAVBAR.NOTIFICATION_HELP' : 'NAVBAR.NOTIFICATION_DISABLED_HELP';
  });
  /** The number on the bell. On phones it always includes workflow activities, whether or not the user may see them there. */
  protected readonly badge = computed(() => {
    const { notes, wfActivities } = this.user();
    return unreadBadge(notes, wfActivities, this.isPhone() || !!this.rights()?.workflow);
  });

  constructor() {
    this.screen.run('menu', inject(UserLoader).menu, () => this.firePushNotificationWorkflow(), { quiet: true });
    afterNextRender(() => this.firePushNotification());
    if (currentUserId()) {
      interval(COUNT_EVERY)
        .pipe(takeUntilDestroyed())
        .subscribe(() => this.count());
    }
  }

  /** A help text, which is left out on phones because there is no room. */
  protected help(key: TextKey): string | null {
    return this.isPhone() ? null : this.texts.translateLabel(key);
  }

  protected toggleSidebar(): void {
    this.sidebar.toggle(this.menuButton().mode);
    if (!this.sidebar.coversScreen()) return;
    // The sidebar comes before this bar in the page, so the Tab key wouldn't reach it.
    afterNextRender(() => document.getElementById('sidebar')?.focus(), { injector: this.injector });
  }

  protected logout(): void {
    this.unsent.leave(() => this.session.logout(), this.unsent.atTheEnd);
  }

  private count(): void {
    const counts = this.app.getUserNotificationCounts();
    this.screen.run('counts', counts, this.profile.setNotificationCounts, { quiet: true });
  }

  /** Shows a push message that arrived before the user signed in. */
  private firePushNotification(): void {
    const type = session.get('msgType');
    const waits = (session.get('msg') && type !== 'Workflow') || (session.get('msgId') && type === 'Notification');
    if (waits) click('notificationBtn');
  }

  /**
   * Handles a workflow message that arrived before the sign-in. It needs the menu, which tells whether the user may open the
   * inbox.
   */
  private firePushNotificationWorkflow(): void {
    if (session.get('msgType') !== 'Workflow') return;
    if (!session.get('msgWorkflowId')) {
      // If only the type is left, the message has already been shown.
      if (session.get('msgTitle') || session.get('msg')) click('notificationBtn');
      return;
    }
    this.menu.openPushedActivity();
  }

  /** Opens the chat when the user returns to the window after a chat message has arrived. */
  protected showChatMessage(): void {
    if (session.get('msgType') !== 'Chat') return;
    click('chatPushBtn');
    this.chat.hidePreview();
  }
}

/** Hidden buttons at the root of the page react to these clicks. The scripts of the start page use them too. */
const click = (id: string): void => document.getElementById(id)?.click();
