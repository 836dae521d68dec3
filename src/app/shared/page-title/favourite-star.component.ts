import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { Screen } from '@core/screen/screen';
import { Session } from '@core/session/session.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { LoadingComponent } from '../loading/loading.component';
import { signOutWhenRefused } from './refused';
import { TitleIconComponent } from './title-icon.component';

/** A star that adds a menu entry to the user's favourites or removes it. */
@Component({
  selector: 'tes-favourite-star',
  imports: [LoadingComponent, TitleIconComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (loading()) {
      <tes-loading [size]="20" />
    } @else if (known()) {
      <tes-title-icon
        [icon]="full() ? 'fas fa-star' : 'far fa-star'"
        [text]="text() | translate"
        [placement]="placement()"
        (pressed)="favourite()"
      />
    }
  `,
})
export class FavouriteStarComponent {
  private readonly app = inject(AppService);
  private readonly session = inject(Session);

  readonly menuId = input.required<number>();
  /** State of the page title, which shows errors. */
  readonly screen = input.required<Screen>();
  readonly placement = input.required<string>();

  protected readonly loading = signal(true);
  /** Whether it is known if the screen is a favourite; false if the request failed. */
  protected readonly known = signal(false);
  /** Id of the favourite; null if the screen isn't one. */
  private readonly id = signal<number | null>(null);
  protected readonly full = computed(() => this.id() !== null);
  protected readonly text = computed(() => (this.full() ? 'APP.REMOVE_FAVOURITES' : 'APP.ADD_FAVOURITES'));

  constructor() {
    effect(() => {
      this.menuId();
      untracked(() => this.load());
    });
  }

  private load(): void {
    this.loading.set(true);
    this.screen().run(
      'favourite',
      this.app.getUserFavourite(this.menuId()),
      ({ value }) => {
        this.id.set(value?.[0]?.ZV_AppUserFavourite_ID ?? null);
        this.known.set(true);
        this.loading.set(false);
      },
      { failed: (reason) => this.failed(reason) },
    );
  }

  protected favourite(): void {
    const before = this.id();
    this.loading.set(true);
    this.screen().send(
      'favourite',
      before === null ? this.app.setUserFavourite(this.menuId()) : this.app.deleteUserFavourite(before),
      ({ value, messages }) => {
        const refused = !!messages?.length && messages[0].type !== 'S';
        if (!refused) this.id.set(before === null ? (value?.ZV_AppUserFavourite_ID ?? null) : null);
        this.loading.set(false);
      },
      {
        failed: (reason) => {
          this.failed(reason);
          // Another tab may have added it, or an earlier press whose answer got lost.
          if (before === null && hasErrors(reason as Answer)) this.load();
        },
      },
    );
  }

  private failed(reason: Answer | Failure): void {
    this.loading.set(false);
    signOutWhenRefused(this.session, reason);
  }
}
