/*
 * Builds the profile screen around one shared screen object, which the picture, the settings and
 * the parameter request all use. The app's parameters decide whether the password and notification
 * tabs exist, so the first tab is opened only when they have arrived or failed to load. Opening a
 * tab also starts loading its data, where it has any.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, inject, Injector, signal } from '@angular/core';
import { injectScreen } from '@core/screen/screen';
import { UserLoader } from '@core/session/user-loader.service';
import { UserProfileService } from '@core/session/user-profile.service';
import { local, session } from '@core/storage/storage';
import { focusField } from '@core/values/page';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { TabComponent } from '@shared/tabs/tab.component';
import { TabsComponent } from '@shared/tabs/tabs.component';
import { PasswordFormComponent } from './password-form.component';
import { OwnPicture } from './picture/own-picture';
import { PictureDialogComponent } from './picture/picture-dialog.component';
import { NotificationSettingsComponent } from './settings/notification-settings.component';
import { injectNotificationSettings, injectWidgetSettings } from './settings/settings';
import { WidgetSettingsComponent } from './settings/widget-settings.component';
import { SocialProfileComponent } from './social-profile.component';

type Tab = 'security' | 'notification' | 'widget';

/** The profile screen: the user's picture, his password, his notifications and the panels of his home screen. */
@Component({
  selector: '[profile]',
  imports: [
    AlertPanelComponent,
    NotificationSettingsComponent,
    PageTitleComponent,
    PasswordFormComponent,
    PictureDialogComponent,
    SocialProfileComponent,
    TabComponent,
    TabsComponent,
    WidgetSettingsComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './profile.component.html',
  styles: `
    .columns {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--zv-space-4);
      align-items: start;

      @media (width >= 62rem) {
        grid-template-columns: minmax(0, 1fr) minmax(0, 2fr);
      }
    }
  `,
})
export class ProfileComponent {
  private readonly profile = inject(UserProfileService);
  private readonly injector = inject(Injector);
  /**
   * Both wishes are read once, when the screen is created, and wait here until the tabs are known.
   */
  private readonly wantsPassword = session.take('changePassword') === 'true';
  private readonly wantsNotifications = local.take('notificationConfig') === 'true';

  /**
   * Has to stand before the next three fields, because initializers run in order and those receive
   * it.
   */
  protected readonly screen = injectScreen();
  /**
   * Must be created in an initializer or the constructor, since the class calls inject itself.
   */
  protected readonly picture = new OwnPicture(this.screen);
  protected readonly notifications = injectNotificationSettings(this.screen);
  protected readonly widgets = injectWidgetSettings(this.screen);
  /**
   * Both permissions stay false if the parameters can't be loaded. Then the widget tab is the one
   * that opens.
   */
  protected readonly canChangePassword = signal(false);
  protected readonly canConfigNotifications = signal(false);
  /** The open tab. Null until the app's parameters are loaded, which decide which tabs exist, or until the user chooses one. */
  protected readonly tab = signal<Tab | null>(null);

  constructor() {
    const known = () => {
      this.canChangePassword.set(this.profile.hasParameter('ALLOWCHANGEPASSWORD'));
      this.canConfigNotifications.set(this.profile.hasParameter('ALLOWNOTIFICATION'));
      this.openFirstTab();
    };
    this.screen.run('parameters', inject(UserLoader).parameters(), known, { failed: () => this.openFirstTab() });
  }

  protected choose(tab: Tab): void {
    // Removes the messages of the previous tab. The automatic opening below skips this, so a
    // message about failed parameters isn't wiped out.
    this.screen.clear();
    this.open(tab);
  }

  private openFirstTab(): void {
    // The user may have chosen a tab while the parameters were loading, and that choice stays.
    if (this.tab()) return;
    const [security, notification] = [this.canChangePassword(), this.canConfigNotifications()];
    // With both permissions, the password tab wins unless notifications were asked for. With only
    // the one for notifications, their tab opens even without a wish, and with neither, the widget
    // tab does.
    if (notification && (this.wantsNotifications || !security)) this.open('notification');
    else this.open(security ? 'security' : 'widget');
    // The password field doesn't exist until the tab has been rendered, so the focus has to wait.
    // The injector is passed along because this may run in a request's callback, outside any
    // injection context.
    if (this.tab() === 'security' && this.wantsPassword)
      afterNextRender(() => focusField('oldPassword'), { injector: this.injector });
  }

  /**
   * Asks for the data at every opening, not just the first. The password tab has nothing to load.
   */
  private open(tab: Tab): void {
    this.tab.set(tab);
    if (tab === 'notification') this.notifications.load();
    if (tab === 'widget') this.widgets.load();
  }
}
