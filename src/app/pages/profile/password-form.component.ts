/*
 * Checks the three password entries, sends the change and deals with both kinds of result. Success
 * is handled inside the request itself, which logs the user out and leaves toasts behind. A
 * refusal is handled by the callbacks of the screen that the parent passes in, and its messages
 * appear there. Clearing the fields keeps the faults shown so far, which the form's rules then
 * bring back for fields that are still empty.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { tap } from 'rxjs';
import { Answer, hasErrors } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { Screen } from '@core/screen/screen';
import { Toasts } from '@core/screen/toasts.service';
import { tellLostPassword } from '@core/session/lost-password';
import { Session } from '@core/session/session.service';
import { local } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Fault, TextField } from '@forms/field';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { ActionsComponent } from '@shared/actions/actions.component';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';

const empty = { oldPassword: '', newPassword: '', confirmNewPassword: '' };
type Passwords = typeof empty;
/**
 * The cast is needed because Object.keys is typed as plain strings. The form gets one rule for
 * each of these names.
 */
const names = Object.keys(empty) as (keyof Passwords)[];

/**
 * The key also becomes the field's id, and the profile screen uses the id of the old password to
 * focus it. The autocomplete values let a password manager fill in the old password but suggest a
 * new one for the other two fields.
 */
const password = (of: keyof Passwords, label: TextField<Passwords>['label']): TextField<Passwords> => ({
  kind: 'password',
  id: of,
  of,
  label,
  required: true,
  wide: true,
  autocomplete: of === 'oldPassword' ? 'current-password' : 'new-password',
});

const isChanged = (answer: Answer): boolean => !hasErrors(answer) && (answer.messages?.[0]?.type ?? 'S') === 'S';

/** Changes the user's password and then signs him out. */
@Component({
  selector: 'password-form',
  imports: [ActionsComponent, FormFieldsComponent, HoldEntriesDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form novalidate [holdEntries]="screen().sending('password')" (submit)="$event.preventDefault(); savePassword()">
      <form-fields [form]="form" />
      <tes-actions class="mt-3" [busy]="screen().sending('password')">
        <button type="submit" class="btn btn-primary">{{ 'APP.SAVE' | translate }}</button>
        <button type="button" class="btn btn-secondary" (click)="clear()">
          {{ 'APP.CLEAR' | translate }}
        </button>
      </tes-actions>
    </form>
  `,
  styles: 'form { max-width: 26rem; }',
})
export class PasswordFormComponent {
  private readonly app = inject(AppService);
  private readonly session = inject(Session);
  private readonly texts = inject(TextsService);
  private readonly toasts = inject(Toasts);

  readonly screen = input.required<Screen>();
  private readonly tellLost = tellLostPassword();

  /** The errors that were shown when the fields were cleared. Each stays until its field is filled in, or until the next save. */
  private readonly kept = signal<readonly Fault<Passwords>[]>([]);

  /**
   * The first rule waits until all three fields are filled, so a half-finished entry isn't called
   * a mismatch: new "abc" and confirmation "abd" are reported only once the old password is there
   * too. The remaining rules, one for each field, return its kept fault while the field is empty.
   */
  protected readonly form = new Form<Passwords>({
    start: empty,
    sections: [
      {
        legend: 'LOGIN.CHANGE_PASSWORD',
        fields: [
          password('oldPassword', 'LOGIN.OLD_PASSWORD'),
          password('newPassword', 'LOGIN.NEW_PASSWORD'),
          password('confirmNewPassword', 'LOGIN.CONFIRM_PASSWORD'),
        ],
      },
    ],
    rules: [
      (values) =>
        Object.values(values).every(Boolean) &&
        values.newPassword !== values.confirmNewPassword && {
          at: 'confirmNewPassword',
          message: 'LOGIN.CONFIRM_PASSWORD_NO_MATCH',
        },
      ...names.map((name) => (values: Passwords) => !values[name] && this.kept().find(({ at }) => at === name)),
    ],
  });

  protected clear(): void {
    // The faults have to be collected before the reset. Once the fields are empty, the rule for a
    // mismatch no longer applies and its message would be lost.
    const told = this.form.faults().map((fault) => ({ ...fault, atOnce: true }));
    this.form.reset();
    this.kept.set(told);
  }

  protected savePassword(): void {
    // Must come before the check, because the rules would still report the kept faults of empty
    // fields.
    this.kept.set([]);
    if (!this.form.check()) return;
    const { oldPassword, newPassword } = this.form.values();
    const request = this.app.changePassword((local.get('login') ?? '').trim(), oldPassword.trim(), newPassword.trim());
    // Changing the password ends the session, even if the user has left this screen in the meantime.
    const change = request.pipe(tap((answer) => isChanged(answer) && this.changed(answer)));
    // Success needs nothing more here, since the tap above has already handled it. Messages are
    // switched off because the methods below show them themselves.
    this.screen().send('password', change, (answer) => isChanged(answer) || this.notChanged(answer), {
      messages: false,
      // A failed request may carry an answer from the backend as its reason. Only then are there
      // messages to show as a refusal.
      failed: (reason) => {
        this.tellLost(this.screen(), reason);
        if (hasErrors(reason as Answer)) this.notChanged(reason as Answer);
      },
    });
  }

  private changed(answer: Answer): void {
    const messages = answer.messages ?? [];
    this.session.logout();
    // Shown as toasts, because the alert panel disappears with the session.
    if (!messages.length) this.toasts.show('success', this.texts.translateLabel('PROFILE.PASSWORD_CHANGED'));
    // Only the first message is known to be of type S here. Messages of types S and I, for
    // example, give one success toast and one info toast.
    messages.forEach(({ type, text }) => this.toasts.show(type === 'S' ? 'success' : 'info', text));
  }

  private notChanged({ messages }: Answer): void {
    this.screen().verifyErrors({ messages });
    // The entries are emptied only if the first message is an error; otherwise the user can
    // correct them. This reset keeps no faults.
    if (messages?.[0]?.type === 'E') this.form.reset();
  }
}
