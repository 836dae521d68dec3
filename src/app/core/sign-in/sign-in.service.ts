import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { forkJoin, from, Observable } from 'rxjs';
import { AppRecord } from '../backend/app-records';
import { ADDRESS } from '../addresses';
import { TokenResponse } from '../backend/access-endpoint';
import { AppService } from '../backend/app.service';
import { storeTokens } from '../backend/token-refresh';
import { AppEnvService } from '../environment/app-env.service';
import { APP_VERSION } from '../environment/version';
import { isPhoneApp } from '../platform/device';
import { Screen } from '../screen/screen';
import { OwnSession } from '../session/own-session';
import { decideRole, RoleChoice, RoleWish } from '../session/role-decision';
import { REMEMBERED, Session } from '../session/session.service';
import { UserLoader } from '../session/user-loader.service';
import { AppParameter, BasicProfile, UserProfileService } from '../session/user-profile.service';
import { ConfigLoaderService } from '../startup/config-loader.service';
import { currentUserId, local, session } from '../storage/storage';
import { languageOf } from '../texts/dictionaries';
import { TextsService } from '../texts/texts.service';
import { Attempt, oddAnswer, Outcome, refuse, Stop, withoutRole } from './attempt';
import { Entry } from './entry';

export interface Credentials {
  username: string;
  password: string;
  keepSigned: boolean;
  /** Whether the user wants to choose his role. */
  selectRole: boolean;
}

/** Parameters without which the app can't run. If one is missing, the backend isn't set up completely. */
const required = ['ALLOWCHANGEPASSWORD', 'ALLOWNOTIFICATION', 'ALLOWWORKFLOW', 'SHOWHELP'];

/** Signs a user in, from the password to the first screen. Only one attempt runs at a time. */
@Injectable({ providedIn: 'root' })
export class SignIn {
  private readonly app = inject(AppService);
  private readonly router = inject(Router);
  private readonly env = inject(AppEnvService);
  private readonly loader = inject(ConfigLoaderService);
  private readonly session = inject(Session);
  private readonly own = inject(OwnSession);
  private readonly profile = inject(UserProfileService);
  private readonly user = inject(UserLoader);
  private readonly texts = inject(TextsService);
  private running: Attempt | null = null;

  withPassword(screen: Screen, { username, password, keepSigned, selectRole }: Credentials): Promise<Outcome> {
    return this.attempt(screen, async (attempt) => {
      const language = this.texts.language();
      const grant = this.app.login(username.trim(), password.trim(), language);
      const tokens = await attempt.answer(grant, attempt.showRefusal);
      checkGrant(screen, tokens);
      if (String(tokens.user_id) !== currentUserId()) {
        this.session.giveWay();
        await attempt.answer(from(this.own.closed()));
      }
      storeTokens(tokens);
      local.set('keepSignedIn', keepSigned);
      local.set('language', language);
      return this.enterWithProfile(attempt, { wantsToChoose: selectRole });
    });
  }

  /** Continues with the tokens and the role that are stored from an earlier visit. */
  withStoredSession(screen: Screen): Promise<Outcome> {
    const steps = (attempt: Attempt) => this.enterWithProfile(attempt, { current: local.get('roleID') });
    return this.attempt(screen, steps, { byItself: true });
  }

  /** Continues with the role that the user has chosen, and makes it his default. */
  withRole(screen: Screen, choice: RoleChoice): Promise<Outcome> {
    return this.attempt(screen, async (attempt) => {
      if (!choice.role.AD_Role_ID) return refuse(withoutRole);
      await attempt.answer(this.app.setRole(choice.role.AD_Role_ID), attempt.showRefusal);
      return this.enterWithRole(attempt, choice);
    });
  }

  /** Signs in with the token and role that another system has passed on. */
  withEntry(screen: Screen, entry: Entry): Promise<Outcome> {
    const steps = async (attempt: Attempt) => {
      await attempt.answer(from(this.own.closed()));
      local.set('roleID', entry.RoleID);
      local.set('access_token', entry.Token);
      local.set('access_url', entry.URL);
      local.set('access_source', entry.SourceApplication);
      local.set('access_token_type', entry.TokenType);
      local.set('access_show_title', entry.ShowTitle);
      this.own.take();
      return this.enterApp(attempt);
    };
    return this.attempt(screen, steps, { byItself: true });
  }

  /** Cancels the running attempt; later answers are ignored. */
  cancel(): void {
    this.running?.end();
  }

  /**
   * Shows that environment.json couldn't be read, so there is no backend to sign in to. Each attempt tries to read the file
   * again.
   */
  tellUnconfigured(screen: Screen): void {
    screen.errors.set([{ message: this.texts.translateLabel('APP.MESSAGES.NOT_CONFIGURED') }]);
  }

  private async attempt(
    screen: Screen,
    steps: (attempt: Attempt) => Promise<Outcome>,
    { byItself = false } = {},
  ): Promise<Outcome> {
    this.cancel();
    const attempt = new Attempt(screen, byItself);
    this.running = attempt;
    screen.clear();
    try {
      if (!this.env.configured && !(await this.loader.readEnvironment())) {
        this.tellUnconfigured(screen);
        return 'stopped';
      }
      return await steps(attempt);
    } catch (error) {
      if (error instanceof Stop) return error.outcome;
      // An answer lacked something it must contain, or the first screen couldn't be loaded.
      console.error(error);
      return refuse(oddAnswer);
    } finally {
      if (this.running === attempt) this.running = null;
    }
  }

  private async enterWithProfile(attempt: Attempt, wish: RoleWish): Promise<Outcome> {
    this.own.take();
    const value: BasicProfile = await attempt.ask(this.app.getUserProfile());
    this.profile.createUser({ value });
    const decision = decideRole(value, wish);
    if (decision.kind === 'refuse') return refuse(withoutRole);
    return decision.kind === 'ask' ? decision : this.enterWithRole(attempt, decision.choice);
  }

  private async enterWithRole(attempt: Attempt, { role, client }: RoleChoice): Promise<Outcome> {
    this.profile.setRole(role);
    this.profile.setClient(client);
    await attempt.hope(this.app.getUserNotificationCounts(), this.profile.setNotificationCounts);
    const { pictureID } = this.profile.user();
    if (pictureID)
      this.beside(this.app.getImage(pictureID, 80), (image) => {
        if (attempt.screen.verifyErrors(image)) this.profile.setProfileImage(image);
      });
    return this.enterApp(attempt);
  }

  private async enterApp(attempt: Attempt): Promise<Outcome> {
    const fromOtherSystem = this.session.accessTransaction();
    const [record]: AppRecord[] = await attempt.ask(this.app.getApps(), (failure) => {
      attempt.showFailure(failure);
      return fromOtherSystem ? refuse(oddAnswer) : 'stopped';
    });
    local.set('ZV_App_ID', record.ZV_App_ID);
    local.set('ZV_AppVersion', record.ZV_AppVersion);
    await this.checkVersion(attempt, record);
    this.loadTexts(attempt);
    const parameters: AppParameter[] = await attempt.ask(this.app.getAppParameters());
    this.profile.setParameters(parameters);
    const missing = required.find((name) => !parameters.some(({ Value }) => Value === name));
    if (missing) {
      local.set('firstParameterError', missing);
      await this.stopWith(attempt, 'com.zv.tessera.app-016');
    }
    if (fromOtherSystem) this.takeLanguage();
    return this.openFirstScreen(attempt);
  }

  /**
   * In the phone app the portal is installed on the phone, so it can be outdated. The backend lists the versions that still
   * work.
   */
  private async checkVersion(attempt: Attempt, { ZV_AppVersion, Versions }: AppRecord): Promise<void> {
    if (!isPhoneApp() || ZV_AppVersion === APP_VERSION) return;
    session.set('showUpdateMessage', true);
    const active = Versions?.some((version) => version.ZV_AppVersion === APP_VERSION && version.IsActive);
    if (!active) await this.stopWith(attempt, 'com.zv.tessera.app-002');
  }

  private loadTexts({ screen }: Attempt): void {
    this.beside(forkJoin([this.app.getAppTranslation(), this.app.getAppCustomTranslation()]), (answers) => {
      if (screen.verifyForkErrors(answers)) this.texts.mergeFromServer(this.texts.language(), answers);
    });
  }

  /**
   * Loads something that the first screen doesn't have to wait for. Failures are only logged, because on the screen they could
   * replace the reason why the attempt was stopped.
   */
  private beside<A>(request: Observable<A>, use: (answer: A) => void): void {
    request.subscribe({ next: use, error: (failure) => console.error(failure) });
  }

  /** Sets the language of later requests. The page keeps its own language. */
  private takeLanguage(): void {
    const language = this.profile.getParameter('DEFAULTLANGUAGE');
    if (language) local.set('language', languageOf(language));
  }

  private async stopWith(attempt: Attempt, messageId: string): Promise<never> {
    const value = await attempt.ask(this.app.getMessage(messageId));
    if (!value?.length) throw new Stop(refuse(oddAnswer));
    attempt.screen.buildErrorFromMessage({ value });
    throw new Stop();
  }

  private async openFirstScreen(attempt: Attempt): Promise<Outcome> {
    const remembered = session.get('loginUrl');
    const entry = local.get('access_url');
    if (remembered) await this.loadMenu(attempt);
    session.set('logged', true);
    session.remove('loginUrl');
    await this.router.navigateByUrl(remembered || (entry ? `/app/${entry}` : this.home()), {
      // If the user went back to an address that signs in by itself, it would only lead forward again. The address of an entry
      // also contains a token, which mustn't stay in the history.
      replaceUrl: attempt.byItself,
      info: remembered && REMEMBERED,
    });
    return 'opened';
  }

  /** Loads the menu, as it may have to allow the remembered address. */
  private async loadMenu(attempt: Attempt): Promise<void> {
    const answer = await attempt.answer(this.user.menu);
    if (attempt.screen.verifyErrors(answer)) return;
    // The sign-in form already shows why.
    this.session.endRefused();
    throw new Stop();
  }

  /** The first screen's route. The parameter is written like the menu's addresses: "/#/app/…". */
  private home(): string {
    const route = this.profile.getParameter('HOMETRANSACTION')?.trim().split('#')[1];
    return route || ADDRESS.home;
  }
}

/** The endpoint can also refuse a sign-in with status 200 and an error in the body. */
function checkGrant(screen: Screen, { access_token, error, error_description, code, moreInfo }: TokenResponse): void {
  if (access_token && !error_description) return;
  if (!error_description) throw new Stop(refuse(oddAnswer));
  screen.verifyErrors({ errors: [{ status: '401', type: error, code, message: error_description, moreInfo }] });
  throw new Stop();
}
