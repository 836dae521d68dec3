/*
 * Shows the user's data from the profile service beside a picture that the host supplies. Data
 * flows one way: a click on the picture only emits an event, and a new picture appears when the
 * host passes another address. Without a name, the description, client and role are hidden too,
 * while the envelope icon stays even without an e-mail address.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { UserProfileService } from '@core/session/user-profile.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { joined } from '@core/values/lists';

/** A card with the signed-in user's picture and data. */
@Component({
  selector: 'social-profile',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'panel' },
  template: `
    <div class="band" style="background-image: url('assets/img/profile_bg.jpg')"></div>
    <button
      type="button"
      [attr.aria-label]="'PROFILE.CHANGE_PICTURE' | translate"
      (click)="changeProfilePicture.emit()"
    >
      <img alt="" [src]="picture()" />
      <i class="fas fa-camera" aria-hidden="true"></i>
    </button>
    @let user = this.user();
    @if (user.name) {
      <h2>{{ user.name }}</h2>
      <div>{{ user.description }}</div>
      <div class="text-secondary">{{ joined(' - ', user.client, user.role) }}</div>
    }
    <ul>
      @if (user.phone) {
        <li><i class="fas fa-phone" aria-hidden="true"></i> {{ user.phone }}</li>
      }
      @if (user.phone2) {
        <li><i class="fas fa-mobile-alt" aria-hidden="true"></i> {{ user.phone2 }}</li>
      }
      <li>
        <i class="fas fa-envelope" aria-hidden="true"></i>
        @if (user.email) {
          <a href="mailto:{{ user.email }}">{{ user.email }}</a>
        }
      </li>
    </ul>
  `,
  styleUrl: './social-profile.component.scss',
})
export class SocialProfileComponent {
  /**
   * Templates reach only members of their class, so the imported function needs a field.
   */
  protected readonly joined = joined;
  /**
   * This is the signal itself and not its value, so the card follows later changes. The template
   * declares a variable of the same name, and therefore reads the signal with an explicit "this".
   */
  protected readonly user = inject(UserProfileService).user;

  /** Address of the user's picture. */
  readonly picture = input.required<string>();
  readonly changeProfilePicture = output<void>();
}
