import { computed, inject, Injectable, signal } from '@angular/core';
import { injectScreen } from '@core/screen/screen';
import { Outcome, Refusal, RoleQuestion } from '@core/sign-in/attempt';
import { RoleChoice } from '@core/session/role-decision';
import { Session } from '@core/session/session.service';
import { SignIn } from '@core/sign-in/sign-in.service';
import { storedConfigurations } from '@core/startup/initial-configurations';
import { local } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { loginSettings } from './login-settings';

/** The panels of the sign-in screen. Null while another system signs a user in. */
export type Panel = 'login' | 'selectRole' | 'showSupport' | 'changePassword' | 'resetPassword' | null;

/** State that the panels of the sign-in screen share. */
@Injectable()
export class LoginState {
  private readonly signIn = inject(SignIn);
  private readonly session = inject(Session);
  private readonly texts = inject(TextsService);
  private readonly attempt = signal<Promise<Outcome> | null>(null);

  readonly screen = injectScreen();
  // If loading the configurations has failed, the stored ones can't be trusted.
  readonly settings = loginSettings(startFailed() ? null : storedConfigurations());

  readonly panel = signal<Panel>(null);
  /** Whether a user is being signed in automatically. Then nothing else is shown. */
  readonly signingIn = signal(false);
  /** Whether a request is running. A loading sign then replaces the buttons. */
  readonly loading = computed(() => !!this.attempt() || this.screen.loading());
  readonly refusal = signal<Refusal | null>(null);

  readonly username = signal('');
  readonly password = signal('');
  readonly keepSigned = signal(this.settings.keepSignedAtFirst);
  readonly selectRole = signal(false);
  /** Whether user name or password were empty at the last attempt. */
  readonly missing = signal({ username: false, password: false });
  readonly question = signal<RoleQuestion | null>(null);

  /** Opens a panel and clears the messages of the previous one. */
  open(panel: Panel): void {
    this.clear();
    this.panel.set(panel);
  }

  /** Opens the panel for a forgotten password. Its requests use the page's language. */
  startReset(): void {
    local.set('language', this.texts.language());
    this.open('resetPassword');
  }

  clear(): void {
    this.screen.clear();
    this.refusal.set(null);
    this.missing.set({ username: false, password: false });
  }

  async login(): Promise<void> {
    if (this.loading()) return;
    this.open('login');
    const [username, password] = [this.username(), this.password()];
    this.missing.set({ username: !username, password: !password });
    if (!username || !password) return;
    const credentials = { username, password, keepSigned: this.keepSigned(), selectRole: this.selectRole() };
    const outcome = await this.follow(this.signIn.withPassword(this.screen, credentials));
    if (typeof outcome !== 'object' || outcome.kind !== 'refuse') return;
    this.password.set('');
    document.getElementById('password')?.focus();
  }

  /** Cancels the choice of a role. The session ends, because with the password alone it would open any screen's address. */
  cancelRole(): void {
    this.session.giveWay();
    this.open('login');
  }

  async chooseRole(choice: RoleChoice): Promise<void> {
    if (this.loading()) return;
    this.clear();
    await this.follow(this.signIn.withRole(this.screen, choice));
  }

  /** Waits for an attempt to sign in, and shows its result. */
  async follow(attempt: Promise<Outcome>): Promise<Outcome> {
    this.attempt.set(attempt);
    const outcome = await attempt;
    // Another attempt may have been started in the meantime.
    if (this.attempt() !== attempt) return outcome;
    this.attempt.set(null);
    this.signingIn.set(false);
    // If the user has opened the help in the meantime, this returns to the form, which shows the result.
    if (this.panel() === 'showSupport') this.panel.set('login');
    if (outcome === 'change password') this.panel.set('changePassword');
    if (typeof outcome === 'string') return outcome;
    if (outcome.kind === 'refuse') this.refusal.set(outcome.refusal);
    else {
      this.question.set(outcome);
      this.panel.set('selectRole');
    }
    return outcome;
  }
}

/** Whether an error occurred when the portal started, which the sign-in screen still has to show. */
const startFailed = (): boolean =>
  !!(local.text('resConfigurationsError') ?? local.text('resConfigurationsErrorCustom'));
