import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { AppService } from '@core/backend/app.service';
import { ChatConfigService } from '@core/platform/chat.service';
import { Viewport } from '@core/platform/viewport.service';
import { injectScreen } from '@core/screen/screen';
import { MenuService } from '@core/session/menu.service';
import { OwnSession } from '@core/session/own-session';
import { Session } from '@core/session/session.service';
import { UserLoader } from '@core/session/user-loader.service';
import { UserProfileService } from '@core/session/user-profile.service';
import { local, session } from '@core/storage/storage';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { HintDirective } from '@shared/hint/hint.directive';
import { UnsentForms } from '@shared/unsent/unsent';
import { interval } from 'rxjs';
import { NotificationsComponent } from '../notifications/notifications.component';
import { Rights } from '../rights.service';
import { SidebarState } from '../sidebar/sidebar-state.service';
import { unreadBadge } from './unread-badge';

const COUNT_EVERY = 60_000;

/** The bar over every screen: menu, refresh, home, notifications and the user's own menu. */
@Component({
  selector: '[navbar]',
  imports: [
    ConfirmationComponent,
    HintDirective,
    NgbDropdownModule,
    NgTemplateOutlet,
    NotificationsComponent,
    RouterLink,
    TranslatePipe,
  ],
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
  private readonly own = inject(OwnSession);
  private readonly unfinished = viewChild.required<ConfirmationComponent>('unfinished');
  protected readonly session = inject(Session);
  protected readonly sidebar = inject(SidebarState);
  protected readonly rights = inject(Rights).current;

  protected readonly pages = {
    home: ADDRESS.home,
    help: ADDRESS.help,
    feedback: ADDRESS.feedback,
    about: ADDRESS.about,
  };
  protected readonly user = this.profile.user;
  protected readonly isPhone = this.viewport.isPhone;
  /** With room beside the screen the menu button pins the sidebar, else it opens and closes it. */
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
  /** On a phone the number holds the workflow activities for everybody. */
  protected readonly badge = computed(() => {
    const { notes, wfActivities } = this.user();
    return unreadBadge(notes, wfActivities, this.isPhone() || !!this.rights()?.workflow);
  });

  constructor() {
    this.screen.run('menu', inject(UserLoader).menu, () => this.firePushNotificationWorkflow(), { quiet: true });
    afterNextRender(() => this.firePushNotification());
    if (local.get('userID')) {
      interval(COUNT_EVERY)
        .pipe(takeUntilDestroyed())
        .subscribe(() => this.count());
    }
  }

  /** Phones have no room for help texts. */
  protected help(key: TextKey): string | null {
    return this.isPhone() ? null : this.texts.translateLabel(key);
  }

  protected toggleSidebar(): void {
    this.sidebar.toggle(this.menuButton().mode);
    if (!this.sidebar.coversScreen()) return;
    // It stands before this bar: the keyboard would pass it by.
    afterNextRender(() => document.getElementById('sidebar')?.focus(), { injector: this.injector });
  }

  /** What is still being sent would be cut off, and what was typed would be lost: the user decides. */
  protected logout(): void {
    if (this.own.hasUnfinished()) this.unfinished().show();
    else this.unsent.leave(() => this.session.logout());
  }

  private count(): void {
    const use = this.profile.setNotificationCounts.bind(this.profile);
    this.screen.run('counts', this.app.getUserNotificationCounts(), use, { quiet: true });
  }

  /** A push message that came before the user had signed in shows now. */
  private firePushNotification(): void {
    const type = session.get('msgType');
    const waits = (session.get('msg') && type !== 'Workflow') || (session.get('msgId') && type === 'Notification');
    if (waits) click('notificationBtn');
  }

  /** That of a workflow needs the menu, which says who may open the inbox. */
  private firePushNotificationWorkflow(): void {
    if (session.get('msgType') !== 'Workflow') return;
    if (!session.get('msgWorkflowId')) {
      // Of a message that was shown already only the type is left.
      if (session.get('msgTitle') || session.get('msg')) click('notificationBtn');
      return;
    }
    this.menu.openPushedActivity();
  }

  /** Who comes back to the window sees the conversation of a chat message that came meanwhile. */
  protected showChatMessage(): void {
    if (session.get('msgType') !== 'Chat') return;
    click('chatPushBtn');
    this.chat.hidePreview();
  }
}

/** The page's root listens to hidden buttons, as the start page's scripts use them too. */
const click = (id: string): void => document.getElementById(id)?.click();
