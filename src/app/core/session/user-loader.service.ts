import { inject, Injectable } from '@angular/core';
import { defer, EMPTY, Observable, of, share, tap } from 'rxjs';
import { Answer, hasErrors } from '../backend/answer';
import { AppService } from '../backend/app.service';
import { local } from '../storage/storage';
import { MenuRow } from './menu';
import { Session } from './session.service';
import { AppParameter, BasicProfile, UserProfileService } from './user-profile.service';

/**
 * Fetches what many parts of a signed-in page need at the same moment, as after a reload of the page: they share one
 * request, and each sees how it ended. An answer that comes after the session has ended reaches nobody.
 */
@Injectable({ providedIn: 'root' })
export class UserLoader {
  private readonly app = inject(AppService);
  private readonly session = inject(Session);
  private readonly user = inject(UserProfileService);

  /** The app parameters anew, as the rights that they give may have changed. */
  readonly freshParameters: Observable<Answer<AppParameter[]>> = defer(() => this.app.getAppParameters()).pipe(
    tap((answer) => !hasErrors(answer) && this.user.setParameters(answer.value ?? [])),
    share(),
  );

  /** The user's menu anew. A sound answer is stored for all who look things up in the menu. */
  readonly menu: Observable<Answer<MenuRow[]>> = defer(() => this.app.getMenu()).pipe(
    tap((answer) => {
      if (!answer.value || hasErrors(answer)) return;
      this.user.setMenu(answer.value);
      local.setJson('user_menu', answer.value);
    }),
    share(),
  );

  private readonly profileAnswer = defer(() => this.app.getUserProfile()).pipe(
    tap((answer) => this.session.buildUserProfileNoTransaction(answer)),
    share(),
  );

  /** The app parameters, from memory when they are there. */
  parameters(): Observable<Answer<AppParameter[]>> {
    return defer(() => {
      const { parameters } = this.user.user();
      return parameters.length ? of({ value: parameters }) : this.freshParameters;
    });
  }

  /**
   * Builds the user's profile. Ends without an answer when it is there already, when nobody is signed in, or when
   * another system has signed the user in: that one names a role, but no user.
   */
  profile(): Observable<Answer<BasicProfile>> {
    return defer(() => {
      const { id, name } = this.user.user();
      return this.session.isLoggedIn() && !this.session.accessTransaction() && !(id && name)
        ? this.profileAnswer
        : EMPTY;
    });
  }
}
