/*
 * Builds the two lists of switches, one for notifications and one for widgets, by giving each its
 * own backend calls for reading and writing. Both functions use inject(), so they must be called
 * in an injection context.
 */
import { inject } from '@angular/core';
import { AppWidgetUser, NotificationUserConfiguration } from '@core/backend/app-records';
import { AppService } from '@core/backend/app.service';
import { Screen } from '@core/screen/screen';
import { currentUserId } from '@core/storage/storage';
import { SwitchList } from './switch-list';

export type NotificationSettings = SwitchList<NotificationUserConfiguration>;
export type WidgetSettings = SwitchList<AppWidgetUser>;

export function injectNotificationSettings(screen: Screen): NotificationSettings {
  const app = inject(AppService);
  return new SwitchList(screen, 'notifications', {
    read: () => app.getNotificationConfig(currentUserId() ?? ''),
    write: (id, on) => app.updateNotificationConfig(id, on),
  });
}

export function injectWidgetSettings(screen: Screen): WidgetSettings {
  const app = inject(AppService);
  return new SwitchList(screen, 'widgets', {
    // Inactive widgets are needed too, or one that is switched off couldn't be switched on again.
    read: () => app.getUserWidgets({ alsoInactive: true }),
    write: (id, on) => app.setActiveWidget(id, on),
    // Only the first message counts: with W before S, the change isn't taken as stored and the
    // switch moves back.
    confirms: ({ messages }) => !messages?.length || messages[0].type === 'S',
  });
}
