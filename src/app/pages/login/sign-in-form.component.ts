/*
 * Prepares what the form for user name and password shows around its fields: languages, an
 * optional greeting and optional extras. The entries and the attempt itself live in the shared
 * login state, so they outlast this form when another panel replaces it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ServiceMessage } from '@core/backend/answer';
import { Language } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FocusOnShowDirective } from '@shared/focus/focus-on-show.directive';
import { SelectComponent } from '@shared/select/select.component';
import { LoginState } from './login-state';
import { PanelActionsComponent } from './panel-actions.component';

@Component({
  selector: 'sign-in-form',
  imports: [
    AlertPanelComponent,
    FocusOnShowDirective,
    FormsModule,
    PanelActionsComponent,
    SelectComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './sign-in-form.component.html',
  styleUrl: './panel.scss',
})
export class SignInFormComponent {
  protected readonly state = inject(LoginState);
  /**
   * These settings were read once, when the login state was created, so the plain fields derived
   * from them below need no signals.
   */
  protected readonly settings = this.state.settings;
  protected readonly texts = inject(TextsService);

  protected readonly languages: { value: Language; name: string }[] = [
    { value: 'en_US', name: 'English' },
    { value: 'pt_BR', name: 'Português' },
    { value: 'es_CO', name: 'Español' },
  ];
  /**
   * Wrapped as an informational message in a list. Without a configured text it is null, not a
   * list with an empty message.
   */
  protected readonly greeting: ServiceMessage[] | null = this.settings.message
    ? [{ type: 'I', style: 'M', text: this.settings.message }]
    : null;
  /**
   * True as soon as one of the three extras is switched on.
   */
  protected readonly hasOptions = this.settings.selectRole || this.settings.keepSigned || this.settings.help;
}
