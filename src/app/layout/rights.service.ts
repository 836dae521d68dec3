import { inject, Injectable, signal } from '@angular/core';
import { Answer, hasErrors } from '@core/backend/answer';
import { injectScreen } from '@core/screen/screen';
import { UserLoader } from '@core/session/user-loader.service';
import { UserProfileService } from '@core/session/user-profile.service';

const none = { changePassword: false, notifications: false, workflow: false, help: false };

/** What the app's parameters allow the user to do in the layout. */
@Injectable()
export class Rights {
  private readonly profile = inject(UserProfileService);
  private readonly known = signal<typeof none | null>(null);

  /** The rights; null until they are known, and if the request fails. */
  readonly current = this.known.asReadonly();

  constructor() {
    injectScreen().run('parameters', inject(UserLoader).parameters(), () => this.read(), {
      quiet: true,
      failed: (reason) => hasErrors(reason as Answer) && this.known.set(none),
    });
  }

  private read(): void {
    const has = this.profile.hasParameter.bind(this.profile);
    this.known.set({
      changePassword: has('ALLOWCHANGEPASSWORD'),
      notifications: has('ALLOWNOTIFICATION'),
      workflow: has('ALLOWWORKFLOW'),
      help: has('SHOWHELP'),
    });
  }
}
