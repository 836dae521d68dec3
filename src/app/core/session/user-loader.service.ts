import { inject, Injectable } from '@angular/core';
import { defer, EMPTY, Observable, of, share, tap } from 'rxjs';
import { Answer, hasErrors } from '../backend/answer';
import { AppService } from '../backend/app.service';
import { Session } from './session.service';
import { AppParameter, BasicProfile, UserProfileService } from './user-profile.service';

/**
 * Fetches again what a reload of the page loses of the signed-in user. Many ask for it at once then: they share one
 * request, and each sees how it ended.
 */
@Injectable({ providedIn: 'root' })
export class UserLoader {
  private readonly app = inject(AppService);
  private readonly session = inject(Session);
  private readonly user = inject(UserProfileService);

  private readonly parametersAnswer = defer(() => this.app.getAppParameters()).pipe(
    tap((answer) => !hasErrors(answer) && this.user.setParameters(answer.value ?? [])),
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
      return parameters.length ? of({ value: parameters }) : this.parametersAnswer;
    });
  }

  /** Builds the user's profile. Ends without an answer when it is there already, or when nobody is signed in. */
  profile(): Observable<Answer<BasicProfile>> {
    return defer(() => {
      const { id, name } = this.user.user();
      return this.session.isLoggedIn() && !(id && name) ? this.profileAnswer : EMPTY;
    });
  }
}
