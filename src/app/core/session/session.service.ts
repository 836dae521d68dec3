import { inject, Injectable, signal } from '@angular/core';
import { NavigationBehaviorOptions, Router } from '@angular/router';
import { EMPTY, Observable, tap } from 'rxjs';
import { ADDRESS } from '../addresses';
import { Answer, hasErrors, HttpFailure, ServiceError } from '../backend/answer';
import { AppService } from '../backend/app.service';
import { local, session, SessionKey, sessionKeys } from '../storage/storage';
import { TextsService } from '../texts/texts.service';
import { OwnSession } from './own-session';
import { BasicProfile, ClientRow, RoleRow, UserProfileService } from './user-profile.service';

/** The menu entry without which nobody gets to the workflow inbox. */
export const WORKFLOW_MENU = '928d1aa6-d9ae-43c6-9bab-7c6fbc3a7601';

/** Who is signed in, and how a session ends. */
@Injectable({ providedIn: 'root' })
export class Session {
  private readonly router = inject(Router);
  private readonly app = inject(AppService);
  private readonly profile = inject(UserProfileService);
  private readonly texts = inject(TextsService);
  private readonly own = inject(OwnSession);

  /** Emits when the session ends. Calls of the backend end with it by themselves. */
  readonly ended = this.own.ended;
  /** Why the user was turned away, until the sign-in form has told him. */
  readonly turnedAway = signal<ServiceError[] | null>(null);
  private trial: { refused: boolean } | null = null;

  isLoggedIn(): boolean {
    return !!local.get('access_token');
  }

  /** An entry from another system is active: there is no menu, and guards let pass. */
  accessTransaction(): boolean {
    return !!local.get('access_url');
  }

  /** The user's toasts go with his session: one that tells why it ends is shown afterwards. */
  logout(): void {
    this.end();
    this.router.navigate(['login']);
  }

  /** Signs out who has asked for a screen that is not his, with the backend's reasons where it gave some. */
  turnAway(errors?: ServiceError[] | null): void {
    if (this.trial) {
      this.trial.refused = true;
      // The home screen tells them.
      if (errors?.length) session.setJson('guardTimeout', { errors });
    } else this.endWith(errors?.length ? errors : [{ message: this.texts.translateLabel('LOGIN.SCREEN_NOT_ALLOWED') }]);
  }

  /** The backend does not accept the session any more. */
  endLost(): void {
    this.endWith([{ message: this.texts.translateLabel('LOGIN.SESSION_ENDED') }]);
  }

  private endWith(reasons: ServiceError[]): void {
    this.end();
    // Afterwards, as the form empties its messages when it opens.
    this.router.navigate(['login']).then(() => this.turnedAway.set(reasons));
  }

  /**
   * Opens a screen that may be somebody else's choice, such as the last user's. Who may not open it stays signed in, and the
   * answer is false.
   */
  async tryScreen(url: string, extras: NavigationBehaviorOptions): Promise<boolean> {
    const trial = (this.trial = { refused: false });
    try {
      await this.router.navigateByUrl(url, extras);
    } finally {
      this.trial = null;
    }
    return !trial.refused;
  }

  /**
   * Tabs share the stored session. When another one ends it, signs somebody else in or takes another role, this one would
   * show one user's data and send as the other: it starts anew, and leaves alone what is stored, which is the other tab's now.
   */
  followOtherTabs(): void {
    // A sign-in changes what is stored several times, and a second reload would break off the first.
    if (!this.own.isReplaced() || session.get('startedAnew')) return;
    session.clear();
    session.set('startedAnew', true);
    // Not at the same address: its guard might refuse the new user, and end his session.
    history.replaceState(null, '', '#/login');
    location.reload();
  }

  /** Ends a session that the backend refuses. False on the sign-in screen, which stays and has to say what was refused. */
  endRefused(): boolean {
    const atSignIn = this.router.url.startsWith('/login');
    if (!atSignIn) this.endLost();
    else if (this.isLoggedIn()) {
      const language = local.get('language');
      this.end();
      // The next requests of that screen go out in its language.
      if (language) local.set('language', language);
    }
    return !atSignIn;
  }

  /**
   * Ends the session of whoever is still signed in when somebody else comes. What the sign-in itself needs stays: the address
   * that was asked for, and which push message to open.
   */
  giveWay(): void {
    const { accessToken, refreshToken, language } = this.forget('loginUrl', 'msgType', 'msgId', 'msgWorkflowId');
    // The token of an entry is the other system's, which may still work with it.
    if (refreshToken) this.revoke(accessToken, refreshToken, language);
  }

  private end(): void {
    const { accessToken, refreshToken, language } = this.forget();
    if (accessToken || refreshToken) this.revoke(accessToken, refreshToken, language);
  }

  /** Removes what is kept of the signed-in user, in storage and in memory. */
  private forget(...kept: SessionKey[]) {
    const [accessToken, refreshToken] = [local.get('access_token'), local.get('refresh_token')];
    const language = local.get('language') ?? 'en_US';
    local.remove(...sessionKeys);
    this.profile.reset();
    session.clear(...kept);
    return { accessToken, refreshToken, language };
  }

  private revoke(...tokens: Parameters<AppService['revokeToken']>): void {
    this.app.revokeToken(...tokens).subscribe({ error: () => undefined });
  }

  /** Opens the profile, on its password change unless told otherwise. */
  redirectToProfile(changePassword = true): void {
    session.set('changePassword', changePassword);
    this.openAnew(ADDRESS.profile);
  }

  /** Builds the current screen anew. */
  refreshPage(): void {
    const { url } = this.router;
    // Between two buildings of a screen the address is the reload route's own, which names that screen.
    if (url.startsWith(ADDRESS.reload))
      this.router.navigateByUrl(url, { skipLocationChange: true, onSameUrlNavigation: 'reload' });
    else this.reload(url);
  }

  /** Opens an address through the reload route, so that its screen is built anew even when it is open already. */
  reload(url: string): void {
    this.router.navigate([ADDRESS.reload, { url }], { skipLocationChange: true });
  }

  /** Opens a route; when its screen shows already, the screen is built anew. */
  openAnew(route: string): void {
    if (this.router.url.includes(route)) this.reload(route);
    else this.router.navigateByUrl(route);
  }

  /** Opens the workflow inbox, on one activity when an id is given. */
  openWorkflow(activityId?: string | number | null): void {
    if (activityId !== undefined) local.set('viewAct', activityId);
    this.openAnew(ADDRESS.inbox);
  }

  /** Answers the failed request of a route guard: a refused session ends, anything else is told on the home screen. */
  errorGuard(failure: unknown): false {
    const { status, error } = (failure ?? {}) as Partial<HttpFailure>;
    if (status === 401) {
      this.endLost();
      return false;
    }
    const timedOut = JSON.stringify(failure)?.includes('TimeoutError');
    session.set('guardTimeout', timedOut ? 'timeout' : JSON.stringify(error ?? null));
    this.openAnew(ADDRESS.home);
    return false;
  }

  /** Fills the in-memory profile again after the page was loaded anew: role and client, picture and counts. */
  buildUserProfileNoTransaction(answer: Answer<BasicProfile> & { error?: { status?: unknown; type?: string } }): void {
    if (answer.error) {
      if (String(answer.error.status) === '401' || answer.error.type === 'missing_parameter_header') this.endLost();
      return;
    }
    if (hasErrors(answer) || !answer.value) return;
    const failed = (failure: unknown) => console.error(failure);
    this.takeProfile(answer, defaultRole(answer.value)).subscribe({ error: failed });
    this.app
      .getUserNotificationCounts()
      .subscribe({ next: (counts) => this.profile.setNotificationCounts(counts), error: failed });
  }

  /** Takes over who the user is, in that role; without one the role stays. Gives the request that brings his small picture. */
  takeProfile(answer: Answer<BasicProfile>, { role, client }: RoleInClient): Observable<Answer> {
    this.profile.createUser(answer);
    this.profile.setRole(role);
    this.profile.setClient(client);
    const picture = answer.value.AD_Image_ID;
    if (!picture) return EMPTY;
    return this.app.getImage(picture, 80).pipe(tap((image) => this.profile.setProfileImage(image)));
  }
}

interface RoleInClient {
  role?: RoleRow;
  client?: ClientRow;
}

const rolesOf = ({ Clients }: BasicProfile) =>
  (Clients ?? []).flatMap((client) => (client.User_Roles ?? []).map((role) => ({ role, client })));

export const roleWithId = (profile: BasicProfile, id: unknown): RoleInClient =>
  rolesOf(profile).findLast(({ role }) => String(role.AD_Role_ID) === String(id)) ?? {};

/** The default role with its client, else the first role there is. Client 0 is the system itself and offers none. */
function defaultRole(profile: BasicProfile): RoleInClient {
  const chosen = profile.Default_Role_ID ? roleWithId(profile, profile.Default_Role_ID) : {};
  return chosen.role ? chosen : (rolesOf(profile).find(({ client }) => client.AD_Client_ID !== 0) ?? {});
}
