/*
 * Takes part in a sign-in that has stopped at a question about the role. The question in the
 * shared login state supplies the first selection, the user may change it here, and the login
 * state goes on signing in with the result.
 */
import { ChangeDetectionStrategy, Component, inject, linkedSignal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ClientRow } from '@core/session/user-profile.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FieldComponent } from '@shared/field/field.component';
import { FocusOnShowDirective } from '@shared/focus/focus-on-show.directive';
import { SelectComponent } from '@shared/select/select.component';
import { LoginState } from './login-state';
import { PanelActionsComponent } from './panel-actions.component';

/** Lets users with several roles choose one for the session. */
@Component({
  selector: 'role-choice',
  imports: [
    AlertPanelComponent,
    FieldComponent,
    FocusOnShowDirective,
    FormsModule,
    PanelActionsComponent,
    SelectComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './role-choice.component.html',
  styleUrl: './panel.scss',
})
export class RoleChoiceComponent {
  protected readonly state = inject(LoginState);

  /**
   * The selection starts again from each new question and keeps the user's changes until then. The
   * login state sets the question before it opens this panel; without one, reading the choice
   * would fail.
   */
  protected readonly client = linkedSignal(() => this.state.question()!.choice.client);
  protected readonly role = linkedSignal(() => this.state.question()!.choice.role);

  protected changeClient(client: ClientRow): void {
    this.client.set(client);
    // Roles belong to their client, so the role of the previous one can't stay selected.
    this.role.set(client.User_Roles[0]);
  }

  /**
   * The page also calls this when Enter is pressed outside the form. While a request is running,
   * the login state ignores it.
   */
  okRole(): void {
    this.state.chooseRole({ client: this.client(), role: this.role() });
  }
}
