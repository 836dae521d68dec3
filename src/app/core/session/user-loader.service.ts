import { inject, Injectable } from '@angular/core';
import { defer, EMPTY, Observable, of, share, tap } from 'rxjs';
import { Answer, hasErrors } from '../backend/answer';
import { AppService } from '../backend/app.service';
import { local } from '../storage/storage';
import { MenuRow } from './menu';
import { Session } from './session.service';
import { AppParameter, BasicProfile, UserProfileService } from './user-profile.service';

/**
 * Loads data that many parts of the page need at the same moment, for example after a reload. They share one request and all
 * get its result. If the session ends before the answer arrives, nobody gets it.
 */
@Injectable({ providedIn: 'root' })
export class UserLoader {
  private readonly app = inject(AppService);
  private readonly session = inject(Session);
  private readonly user = inject(UserProfileService);

  /** Always requests the app parameters, because the rights they grant may have changed. */
  readonly freshParameters: Observable<Answer<AppParameter[]>> = defer(() => this.app.getAppParameters()).pipe(
    tap((answer) => !hasErrors(answer) && this.user.setParameters(answer.value ?? [])),
    share(),
  );

  /** Requests the user's menu and stores it, for everybody who looks something up there. */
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

  /** The app parameters, from memory if they are there. */
  parameters(): Observable<Answer<AppParameter[]>> {
    return defer(() => {
      const { parameters } = this.user.user();
      return parameters.length ? of({ value: parameters }) : this.freshParameters;
    });
  }

  /**
   * Loads the user's profile. Completes without an answer if it is there already, if nobody is signed in, or if another system
   * has opened the portal, because then there is no user id.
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
