import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UserProfileService } from '@core/session/user-profile.service';
import { TranslatePipe } from '@core/texts/translate.pipe';

@Component({
  selector: '[home]',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<h1 id="pagetitle">{{ 'NAVBAR.HOME_TITLE' | translate }}</h1>
    <p>{{ profile.user().name }}</p>`,
})
export class HomeComponent {
  protected readonly profile = inject(UserProfileService);
}
