import { inject, Injectable } from '@angular/core';
import { defer, Observable, of, share, takeUntil, tap } from 'rxjs';
import { Answer, hasErrors } from '../backend/answer';
import { AppService } from '../backend/app.service';
import { local } from '../storage/storage';
import { MenuRow } from './menu';
import { Session } from './session.service';
import { AppParameter, UserProfileService } from './user-profile.service';

/** What many parts of a signed-in page need at the same moment: one request serves all who ask while it is under way. */
@Injectable({ providedIn: 'root' })
export class SessionData {
  private readonly app = inject(AppService);
  private readonly session = inject(Session);
  private readonly profile = inject(UserProfileService);

  /** The app's parameters anew. The profile keeps them when the answer is sound. */
  readonly freshParameters: Observable<Answer<AppParameter[]>> = defer(() => this.app.getAppParameters()).pipe(
    takeUntil(this.session.ended),
    tap((answer) => answer.value && !hasErrors(answer) && this.profile.setParameters(answer.value)),
    share(),
  );

  /** The app's parameters: those that the profile holds, else asked for. */
  readonly parameters: Observable<Answer<AppParameter[]>> = defer(() => {
    const { parameters } = this.profile.user();
    return parameters.length ? of({ value: parameters }) : this.freshParameters;
  });

  /** The user's menu anew. A sound answer is stored for all who look things up in the menu. */
  readonly menu: Observable<Answer<MenuRow[]>> = defer(() => this.app.getMenu()).pipe(
    takeUntil(this.session.ended),
    tap((answer) => {
      if (!answer.value || hasErrors(answer)) return;
      this.profile.setMenu(answer.value);
      local.setJson('user_menu', answer.value);
    }),
    share(),
  );
}
