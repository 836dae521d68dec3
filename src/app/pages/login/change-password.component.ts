import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { AppService } from '@core/backend/app.service';
import { local } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FieldComponent } from '@shared/field/field.component';
import { FocusOnShowDirective } from '@shared/focus/focus-on-show.directive';
import { LoginState } from './login-state';
import { PanelActionsComponent } from './panel-actions.component';

/** A new password for somebody who cannot sign in: after the old one has expired, or as the last step of a reset. */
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

  /** What a reset gave in place of the old password, which nobody has to type then. */
  readonly resetCode = input<string>();

  protected readonly oldPassword = signal('');
  protected readonly newPassword = signal('');
  protected readonly confirmation = signal('');
  private readonly tried = signal(false);

  private readonly old = computed(() => this.resetCode() ?? this.oldPassword());
  /** Told from the first attempt to save on: true for an empty field, else the key of what is wrong. */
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
    this.state.screen.send('save', this.app.changePassword(user, old, password), () => {
      this.state.password.set('');
      // Not `open`: the form tells what the answer had to say.
      this.state.panel.set('login');
    });
  }

  protected cancel(): void {
    this.state.username.set('');
    this.state.password.set('');
    this.state.open('login');
  }
}
