import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ResetChannel } from '@core/backend/app-records';
import { AppService } from '@core/backend/app.service';
import { oddAnswer } from '@core/sign-in/attempt';
import { session } from '@core/storage/storage';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FieldComponent } from '@shared/field/field.component';
import { FocusOnShowDirective } from '@shared/focus/focus-on-show.directive';
import { ChangePasswordComponent } from './change-password.component';
import { LoginState } from './login-state';
import { PanelActionsComponent } from './panel-actions.component';

/**
 * The panel for a forgotten password, in four steps: user name, channel for the code, the code itself, and the new password.
 */
@Component({
  selector: 'reset-password',
  imports: [
    AlertPanelComponent,
    ChangePasswordComponent,
    FieldComponent,
    FocusOnShowDirective,
    FormsModule,
    PanelActionsComponent,
    NgTemplateOutlet,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './reset-password.component.html',
  styleUrl: './panel.scss',
})
export class ResetPasswordComponent {
  private readonly app = inject(AppService);
  protected readonly state = inject(LoginState);

  protected readonly step = signal<'name' | 'channel' | 'code' | 'password'>('name');
  protected readonly username = signal('');
  protected readonly channels = signal<ResetChannel[]>([]);
  protected readonly channel = signal<number | null>(null);
  protected readonly code = signal('');
  /** Whether the field of the current step was empty when the user wanted to go on. */
  protected readonly missing = signal(false);
  /** The code from the backend that replaces the old password. */
  protected readonly resetCode = signal('');

  /**
   * Loads the channels for sending a code. With `again`, the user hasn't received one; this is possible even while a request is
   * running, whose answer is then ignored.
   */
  protected findResetChannels(again = false): void {
    if (!this.begin(!!this.username().trim(), again)) return;
    this.state.screen.run('reset', this.app.getNotificationChannels(this.username()), ({ value }) => {
      this.channels.set(value ?? []);
      this.channel.set(null);
      this.step.set('channel');
    });
  }

  protected sendResetCode(): void {
    const channel = this.channel();
    if (!this.begin(channel !== null)) return;
    this.state.screen.run('reset', this.app.sendResetCode(channel!, this.username()), () => {
      this.code.set('');
      this.step.set('code');
    });
  }

  protected confirmReset(): void {
    if (!this.begin(!!this.code())) return;
    this.state.screen.run('reset', this.app.resetPassword(this.code(), this.username()), ({ value }) => {
      // Without user and code, the last step couldn't save the password, and the user wouldn't know why.
      if (!value?.User || !value.Code) return this.state.refusal.set(oddAnswer);
      this.state.username.set(value.User);
      this.resetCode.set(value.Code);
      this.step.set('password');
    });
  }

  /** Continues with a code that the phone app has received and stored in the session. */
  forgotPassword(): void {
    if (this.step() !== 'code' || this.state.loading()) return;
    this.code.set(session.get('msgId') ?? '');
    session.remove('msgId', 'msg', 'msgTitle');
    this.confirmReset();
  }

  /** Clears the messages. Returns false if a request is running or the field of the step is empty. */
  private begin(filled: boolean, evenWhileLoading = false): boolean {
    if (this.state.loading() && !evenWhileLoading) return false;
    this.state.clear();
    this.missing.set(!filled);
    return filled;
  }
}
