/*
 * Collects the layout's own notices in one Screen, which LayoutComponent clears at each
 * NavigationStart. Unless the session has transaction access, LayoutComponent calls showFromStart
 * on creation. Flags in storage decide what appears; two of the texts are requested from the
 * backend and so arrive later than the labels for missing parameters.
 */
import { inject, Injectable } from '@angular/core';
import { hasErrors } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { injectScreen } from '@core/screen/screen';
import { Session } from '@core/session/session.service';
import { local, session } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';

const UPDATE_AVAILABLE = 'com.zv.tessera.app-017';
const NOTIFICATIONS_REFUSED = 'com.zv.tessera.app-021';

/** Messages of the layout itself, which are shown above any screen. They disappear with the next navigation. */
@Injectable()
export class LayoutNotices {
  private readonly app = inject(AppService);
  private readonly session = inject(Session);
  private readonly texts = inject(TextsService);
  readonly screen = injectScreen();

  /** Shows messages from the start of the portal. */
  showFromStart(): void {
    if (session.get('showUpdateMessage')) this.showUpdateMessage();
    if (local.get('showNotificationPermissionMessage') === 'true') this.showNotificationErrorMsg();
    // A JSON list of keys: two keys give two error messages, and with nothing stored the list is
    // empty.
    const missing = local.json<string[]>('showMissingParameterMessage') ?? [];
    const text = (key: string) => this.texts.translateLabel('APP.MESSAGES.NO_VARIABLE', key);
    this.screen.verifyErrors({ messages: missing.map((key) => ({ type: 'E', text: text(key) })) });
  }

  private showUpdateMessage(): void {
    this.app.getMessage(UPDATE_AVAILABLE).subscribe({
      next: ({ value }) => {
        if (value?.[0]) this.screen.inform(value[0].MsgText);
        // Removed after any answer, even one without text. If the request fails, the flag stays
        // and the next showFromStart asks again.
        session.remove('showUpdateMessage');
      },
      error: (failure) => console.error(failure),
    });
  }

  /** Tells the user that he has blocked notifications in the browser. */
  showNotificationErrorMsg(): void {
    if (this.session.accessTransaction()) return;
    this.app.getMessage(NOTIFICATIONS_REFUSED).subscribe({
      // An answer with errors or without a value shows nothing.
      next: (answer) => !hasErrors(answer) && answer.value && this.screen.buildErrorFromMessage(answer),
      error: (failure) => console.error(failure),
    });
  }
}
