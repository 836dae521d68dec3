import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { AppEnvService } from '@core/environment/app-env.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { safeLink } from '@core/values/page';

/** Contact data of the support. It is configured in environment.json. */
@Component({
  selector: 'help-contact',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.beside]': '!inLogin()' },
  templateUrl: './help-contact.component.html',
  styleUrl: './help-contact.component.scss',
})
export class HelpContactComponent {
  private readonly env = inject(AppEnvService);

  /** Puts each label above its value, as needed on the sign-in and error pages. */
  readonly inLogin = input(false);

  protected readonly email = this.env.setting('support_email');
  protected readonly phones = this.env
    .setting('support_phones')
    .split(',')
    .map((phone) => phone.trim())
    .filter(Boolean);
  protected readonly site = safeLink(this.env.setting('support_site'));
}
