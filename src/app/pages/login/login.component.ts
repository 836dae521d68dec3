import { ChangeDetectionStrategy, Component, DestroyRef, effect, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, ParamMap, Router } from '@angular/router';
import { AppEnvService } from '@core/environment/app-env.service';
import { Failure } from '@core/backend/answer';
import { Session } from '@core/session/session.service';
import { isStored, readEntry } from '@core/sign-in/entry';
import { SignIn } from '@core/sign-in/sign-in.service';
import { local, session } from '@core/storage/storage';
import { languageOf } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FocusOnShowDirective } from '@shared/focus/focus-on-show.directive';
import { LoadingComponent } from '@shared/loading/loading.component';
import { LonePageComponent } from '@shared/lone-page/lone-page.component';
import { MissingPartComponent } from '@shared/missing-part/missing-part.component';
import { HelpContactComponent } from '../help/help-contact.component';
import { ChangePasswordComponent } from './change-password.component';
import { LoginState } from './login-state';
import { ResetPasswordComponent } from './reset-password.component';
import { RoleChoiceComponent } from './role-choice.component';
import { SignInFormComponent } from './sign-in-form.component';

/** The sign-in screen. All ways of signing in lead through it. */
@Component({
  selector: 'login',
  imports: [
    AlertPanelComponent,
    ChangePasswordComponent,
    FocusOnShowDirective,
    HelpContactComponent,
    LoadingComponent,
    LonePageComponent,
    MissingPartComponent,
    ResetPasswordComponent,
    RoleChoiceComponent,
    SignInFormComponent,
    TranslatePipe,
  ],
  providers: [LoginState],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(document:keydown.enter)': 'pressedEnter($event)' },
  templateUrl: './login.component.html',
  styleUrl: './login.component.scss',
})
export class LoginComponent {
  private readonly signIn = inject(SignIn);
  private readonly session = inject(Session);
  private readonly router = inject(Router);
  private readonly texts = inject(TextsService);

  protected readonly state = inject(LoginState);
  /** Message that replaces the form when a session was lost, or when another system couldn't sign the user in. */
  protected readonly problem = signal<string | null>(null);

  /** Whether this tab has just followed another one, in which the session has ended or another one was started. */
  private readonly replaced = !!session.take('startedAnew');

  private readonly roleChoice = viewChild<RoleChoiceComponent>('roleChoice');
  private readonly changePassword = viewChild<ChangePasswordComponent>('changePassword');
  protected readonly resetPassword = viewChild<ResetPasswordComponent>('resetPassword');

  constructor() {
    if (local.take('unauthorized_logout') === 'true') this.tellLostSession();
    this.texts.use(languageOf(this.state.settings.language || navigator.language));
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((query) => this.begin(query));
    // Otherwise somebody who returns to this tab finds the form without a word.
    if (this.replaced && !this.state.signingIn())
      this.state.screen.errors.set([{ message: this.texts.translateLabel('LOGIN.SESSION_ENDED') }]);
    this.tellFailedStart(inject(AppEnvService).configured);
    inject(DestroyRef).onDestroy(() => this.signIn.cancel());
    effect(() => this.tellTurnedAway());
  }

  private begin(query: ParamMap): void {
    const entry = query.get('Transaction');
    const reset = query.get('ChangePassword') === '1';
    if (entry !== null && !reset) return void this.enter(entry);
    // Opening the form ends a session that another system has started.
    if (!this.replaced && this.session.accessTransaction()) this.session.giveWay();
    if (reset) {
      local.remove('keepSignedIn');
      this.problem.set(null);
      this.state.signingIn.set(false);
      this.state.startReset();
      return;
    }
    this.state.open('login');
    if (this.session.goesOn()) {
      this.state.signingIn.set(true);
      this.state.follow(this.signIn.withStoredSession(this.state.screen));
    } else if (this.session.isLoggedIn()) this.session.endAbandoned();
  }

  /**
   * Signs in a user for whom another system opens a screen. Any existing session is ended, even if the text from that system is
   * invalid. It only goes on if this system has begun it too: then other tabs still work in it.
   */
  private async enter(text: string): Promise<void> {
    const entry = readEntry(text);
    const goesOn = this.session.accessTransaction() && isStored(entry);
    if (!goesOn) this.session.giveWay();
    this.problem.set(null);
    local.set('language', this.texts.language());
    this.state.open(null);
    if (!entry) this.problem.set(this.texts.translateLabel('LOGIN.ERROR_TRANSACTION_ACCESS_PARSE'));
    else if ('missing' in entry)
      this.problem.set(this.texts.translateLabel('LOGIN.ERROR_TRANSACTION_ACCESS_ATTRIBUTE', entry.missing));
    else {
      this.state.signingIn.set(true);
      const outcome = await this.state.follow(this.signIn.withEntry(this.state.screen, entry));
      if (typeof outcome === 'object') this.tellLostSession();
    }
  }

  private tellTurnedAway(): void {
    const reasons = this.session.turnedAway();
    if (!reasons) return;
    this.session.turnedAway.set(null);
    this.state.screen.errors.set(reasons);
    this.state.password.set('');
  }

  private tellLostSession(): void {
    this.problem.set(this.texts.translateLabel('LOGIN.ERROR_TRANSACTION_ACCESS_TOKEN'));
  }

  /** Shows errors from the start of the portal, only once. */
  private tellFailedStart(configured: boolean): void {
    const failure = local.json<Failure>('resConfigurationsError');
    const answer = local.json<object>('resConfigurationsErrorCustom');
    if (!configured) this.signIn.tellUnconfigured(this.state.screen);
    else if (failure) this.state.screen.buildHttpError(failure);
    else if (answer) this.state.screen.verifyErrors(answer);
    local.remove('resConfigurationsError', 'resConfigurationsErrorCustom');
  }

  /** Replaces the message about a problem by the sign-in form. */
  protected showForm(): void {
    this.problem.set(null);
    this.state.open('login');
    // Replaces the address, because going back to it later would try the failed sign-in again and end the current session.
    this.router.navigate(['login'], { replaceUrl: true });
  }

  protected cancelLogin(): void {
    this.signIn.cancel();
    this.session.logout();
  }

  /** Makes Enter work anywhere on the page. In a form, on a link or on a button it already has an effect. */
  protected pressedEnter({ target }: Event): void {
    const taken = target instanceof Element && target.closest('form, a, button');
    if (taken || this.problem() || this.state.signingIn()) return;
    const panel = this.state.panel();
    if (panel === 'selectRole') this.roleChoice()?.okRole();
    else if (panel === 'changePassword') this.changePassword()?.save();
    else if (panel !== 'resetPassword') this.state.login();
  }
}
