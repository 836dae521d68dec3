import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Answer, Failure } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { tellLostPassword } from '@core/session/lost-password';
import { local } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FieldComponent } from '@shared/field/field.component';
import { FocusOnShowDirective } from '@shared/focus/focus-on-show.directive';
import { LoginState } from './login-state';
import { PanelActionsComponent } from './panel-actions.component';

/** A form for setting a new password without being signed in, when the old one has expired or as the last step of a reset. */
@Component({
  selector: 'change-password',
  imports: [
    AlertPanelComponent,
    FieldComponent,
    FocusOnShowDirective,
    FormsModule,
    PanelActionsComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './change-password.component.html',
  styleUrl: './panel.scss',
})
export class ChangePasswordComponent {
  private readonly app = inject(AppService);
  private readonly texts = inject(TextsService);
  protected readonly state = inject(LoginState);

  /** The code from a password reset. It replaces the old password, which the user then doesn't have to enter. */
  readonly resetCode = input<string>();

  protected readonly oldPassword = signal('');
  protected readonly newPassword = signal('');
  protected readonly confirmation = signal('');
  private readonly tried = signal(false);
  private readonly tellLost = tellLostPassword();

  private readonly old = computed(() => this.resetCode() ?? this.oldPassword());
  /** The errors after the first attempt to save: true for an empty field, otherwise the key of a message. */
  protected readonly faults = computed(() => {
    if (!this.tried()) return {};
    const [password, confirmation] = [this.newPassword(), this.confirmation()];
    return {
      username: !this.state.username(),
      oldPassword: !this.old(),
      newPassword: !password,
      confirmation: !confirmation || (!!password && confirmation !== password && 'LOGIN.CONFIRM_PASSWORD_NO_MATCH'),
    };
  });

  save(): void {
    if (this.state.loading()) return;
    this.state.clear();
    this.tried.set(true);
    if (Object.values(this.faults()).some(Boolean)) return;
    local.set('language', this.texts.language());
    const [user, old, password] = [this.state.username(), this.old(), this.newPassword()].map((text) => text.trim());
    const { screen } = this.state;
    const changed = () => {
      this.state.password.set('');
      // Not by `open`, because that would clear the messages of the answer.
      this.state.panel.set('login');
    };
    const failed = (reason: Answer | Failure) => this.tellLost(screen, reason);
    screen.send('save', this.app.changePassword(user, old, password), changed, { failed });
  }

  protected cancel(): void {
    this.state.username.set('');
    this.state.password.set('');
    this.state.open('login');
  }
}
