import { inject, Injectable, signal } from '@angular/core';
import { GuardResult, NavigationStart, RedirectCommand, Router, UrlTree } from '@angular/router';
import { catchError, defaultIfEmpty, EMPTY, map, Observable, of, tap } from 'rxjs';
import { ADDRESS } from '../addresses';
import { Answer, hasErrors, HttpFailure, ServiceError } from '../backend/answer';
import { AppService } from '../backend/app.service';
import { Toasts } from '../screen/toasts.service';
import { UnsentForms } from '../screen/unsent';
import { local, session, SessionKey, sessionKeys } from '../storage/storage';
import { TextsService } from '../texts/texts.service';
import { OwnSession } from './own-session';
import { decideRole } from './role-decision';
import { BasicProfile, UserProfileService } from './user-profile.service';

/** Id of the menu entry for the workflow inbox. Users without it can't open the inbox. */
export const WORKFLOW_MENU = '928d1aa6-d9ae-43c6-9bab-7c6fbc3a7601';

/** Marks a navigation to the address that somebody wanted to open before he had signed in. */
export const REMEMBERED = Symbol('remembered');

/** Tells who is signed in, and ends sessions. */
@Injectable({ providedIn: 'root' })
export class Session {
  private readonly router = inject(Router);
  private readonly app = inject(AppService);
  private readonly profile = inject(UserProfileService);
  private readonly texts = inject(TextsService);
  private readonly own = inject(OwnSession);
  private readonly unsent = inject(UnsentForms);
  private readonly toasts = inject(Toasts);

  /** Emits when the session ends. Requests to the backend are then cancelled by themselves. */
  readonly ended = this.own.ended;
  /** Why the user was signed out. The sign-in screen shows it. */
  readonly turnedAway = signal<ServiceError[] | null>(null);

  /**
   * Whether the session has ended by itself while something on the screen was not sent. The screen then stays until the user
   * closes it, so that he can copy what he has typed.
   */
  readonly lost = signal(false);

  /** Whether the latest navigation is a Back, Forward or reload. An address that somebody has just typed has no state yet. */
  private cameBack = false;

  constructor() {
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationStart) this.cameBack = !!event.restoredState;
    });
  }

  isLoggedIn(): boolean {
    return !!local.get('access_token');
  }

  /** Whether the sign-in screen leads on to the first screen: the user wants that always, or has gone back to it in his tab. */
  goesOn(): boolean {
    return this.isLoggedIn() && (local.get('keepSignedIn') === 'true' || (this.own.isTaken() && this.cameBack));
  }

  /** Whether another system has opened the portal for its user. Then there is no menu, and guards allow every screen. */
  accessTransaction(): boolean {
    return !!local.get('access_url');
  }

  /** Signs out. All toasts are removed, so show one that explains the sign-out only afterwards. */
  logout(): void {
    if (this.lost()) return this.close();
    this.end();
    this.toasts.closeKept();
    this.router.navigate(['login']);
  }

  /**
   * Signs out a user who tried to open a screen that he isn't allowed to see. Shows the backend's reasons, if there are any. If
   * the screen was remembered for the last user of this tab, he is led home instead: a guard returns the result for that.
   */
  turnAway(errors?: ServiceError[] | null): false | RedirectCommand {
    if (this.cameBack || this.router.currentNavigation()?.extras.info === REMEMBERED) {
      // The home screen shows the errors.
      if (errors?.length) session.setJson('guardTimeout', { errors });
      return new RedirectCommand(this.reloadTree(ADDRESS.home), { skipLocationChange: true });
    }
    this.endWith(errors?.length ? errors : [{ message: this.texts.translateLabel('LOGIN.SCREEN_NOT_ALLOWED') }]);
    return false;
  }

  /** Ends a session that the backend no longer accepts. */
  endLost(): void {
    if (this.own.isRefused()) return;
    this.own.refuse();
    void this.closeUnlessHeld();
  }

  /**
   * Ends the session if a request of the page title is rejected with status 401. Every screen has a title, so this means that
   * the session has ended, whatever the error says.
   */
  readonly endIfUnauthorized = (reason: unknown): void => {
    const { status } = reason as { status?: unknown };
    if (String(status) === '401' && this.isLoggedIn()) this.endLost();
  };

  /** Every session that ends by itself comes here. */
  private async closeUnlessHeld(): Promise<void> {
    // Until its answer has been handled, a refused save counts as under way, and its form as empty.
    await Promise.resolve();
    if (this.unsent.atTheEnd().length) this.lost.set(true);
    else this.close();
  }

  /** Leads to the sign-in form after the session has ended by itself. */
  close(): void {
    this.lost.set(false);
    // Otherwise what is stored belongs to another tab.
    if (this.own.isRefused()) this.endWith([{ message: this.texts.translateLabel('LOGIN.SESSION_ENDED') }]);
    else this.startAnew();
  }

  private endWith(reasons: ServiceError[]): void {
    this.end();
    // Only after the navigation, because the sign-in screen clears its messages when it opens.
    this.router.navigate(['login']).then(() => this.turnedAway.set(reasons));
  }

  /**
   * Ends the session of this tab if another one has ended it, signed somebody else in or changed the role. Tabs share the stored
   * session, so this one would otherwise show one user's data and send requests as the other.
   */
  followOtherTabs(): void {
    if (this.own.isReplaced()) void this.closeUnlessHeld();
    else if (!this.own.isRefused()) this.lost.set(false);
  }

  /** Restarts this tab, and leaves what is stored. */
  private startAnew(): void {
    // A sign-in changes the stored values several times. A second reload would interrupt the first.
    if (session.get('startedAnew')) return;
    session.clear();
    session.set('startedAnew', true);
    // Not at the current address, because its guard might refuse the new user and end his session.
    history.replaceState(null, '', '#/login');
    location.reload();
  }

  /**
   * Ends a session that the backend rejects. Returns false on the sign-in screen, which stays open and has to show the error.
   */
  endRefused(): boolean {
    const atSignIn = this.router.url.startsWith('/login');
    if (!atSignIn) this.endLost();
    else if (this.isLoggedIn()) {
      const language = local.get('language');
      this.end();
      // Further requests of the sign-in screen must use its language.
      if (language) local.set('language', language);
    }
    return !atSignIn;
  }

  /**
   * Ends the previous user's session when somebody else signs in. What the new sign-in needs is kept: the requested address,
   * and the push message to open.
   */
  giveWay(): void {
    const { accessToken, refreshToken, language } = this.forget('loginUrl', 'msgType', 'msgId', 'msgWorkflowId');
    // Without a refresh token, the access token came from another system, which may still use it.
    if (refreshToken) this.revoke(accessToken, refreshToken, language);
  }

  /**
   * Ends the stored session if its last tab was closed without signing out. Otherwise the next person at this computer would see
   * the sign-in form, but any screen's address would open as the last user.
   */
  async endAbandoned(): Promise<void> {
    const token = local.get('access_token');
    if (!(await this.own.isInUse()) && local.get('access_token') === token) this.giveWay();
  }

  private end(): void {
    const { accessToken, refreshToken, language } = this.forget();
    if (accessToken || refreshToken) this.revoke(accessToken, refreshToken, language);
  }

  /** Removes all data of the signed-in user, from storage and memory. */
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

  /** Opens the profile screen, by default with the form for a new password. */
  redirectToProfile(changePassword = true): void {
    session.set('changePassword', changePassword);
    this.openAnew(ADDRESS.profile);
  }

  /** Rebuilds the current screen. */
  refreshPage(): void {
    const { url } = this.router;
    // While a screen is being rebuilt, the current address is that of the reload route, which contains the screen's own.
    if (url.startsWith(ADDRESS.reload))
      this.router.navigateByUrl(url, { skipLocationChange: true, onSameUrlNavigation: 'reload' });
    else this.reload(url);
  }

  /** Opens an address by way of the reload route, so that its screen is rebuilt even if it is already open. */
  reload(url: string): Promise<boolean> {
    return this.router.navigateByUrl(this.reloadTree(url), { skipLocationChange: true });
  }

  private reloadTree(url: string): UrlTree {
    return this.router.createUrlTree([ADDRESS.reload, { url }]);
  }

  /** Opens a route. If its screen is already open, the screen is rebuilt. Resolves with false if the user stays where he is. */
  openAnew(route: string): Promise<boolean> {
    return this.router.url.includes(route) ? this.reload(route) : this.router.navigateByUrl(route);
  }

  /** Opens the workflow inbox, with an activity if an id is given. */
  async openWorkflow(activityId?: string | number | null): Promise<void> {
    if (activityId !== undefined) local.set('viewAct', activityId);
    const opened = await this.openAnew(ADDRESS.inbox);
    // Otherwise the activity would open by itself later. After a second click, that one is still under way.
    if (!opened && !this.router.currentNavigation()) local.remove('viewAct');
  }

  /** For guards that ask the backend first. If the session ends meanwhile, the request completes without an answer. */
  admits<A>(request: Observable<A>, allowed: (answer: A) => GuardResult): Observable<GuardResult> {
    return request.pipe(
      map(allowed),
      catchError((failure) => of(this.errorGuard(failure))),
      defaultIfEmpty(false),
    );
  }

  /**
   * Handles a failed request of a route guard: ends the session if it was rejected, otherwise opens the home screen, which
   * shows the error. Returns false, for the guard to return.
   */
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

  /** Restores the user's profile in memory after the page was reloaded: role and client, picture and notification counts. */
  buildUserProfileNoTransaction(answer: Answer<BasicProfile> & { error?: { status?: unknown; type?: string } }): void {
    if (answer.error) {
      if (String(answer.error.status) === '401' || answer.error.type === 'missing_parameter_header') this.endLost();
      return;
    }
    if (hasErrors(answer) || !answer.value) return;
    const failed = (failure: unknown) => console.error(failure);
    this.takeProfile(answer).subscribe({ error: failed });
    this.app.getUserNotificationCounts().subscribe({ next: this.profile.setNotificationCounts, error: failed });
  }

  /** Sets the user's profile. His role stays the same, as long as he has it. Returns the request that loads his small picture. */
  takeProfile(answer: Answer<BasicProfile>): Observable<Answer> {
    this.profile.createUser(answer);
    const decision = decideRole(answer.value, { current: local.get('roleID') });
    if ('choice' in decision) {
      this.profile.setRole(decision.choice.role);
      this.profile.setClient(decision.choice.client);
    }
    const picture = answer.value.AD_Image_ID;
    if (!picture) return EMPTY;
    return this.app.getImage(picture, 80).pipe(tap((image) => this.profile.setProfileImage(image)));
  }
}
