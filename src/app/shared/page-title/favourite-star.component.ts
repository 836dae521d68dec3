import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { Answer, hasErrors } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { Screen } from '@core/screen/screen';
import { Session } from '@core/session/session.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { LoadingComponent } from '../loading/loading.component';
import { TitleIconComponent } from './title-icon.component';

/** A star that adds a menu entry to the user's favourites or removes it. */
@Component({
  selector: 'tes-favourite-star',
  imports: [LoadingComponent, TitleIconComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (loading()) {
      <tes-loading [size]="20" />
    } @else if (id() !== undefined) {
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

  protected readonly loading = computed(() => this.screen().sending('favourite'));
  /** Id of the favourite; null if the screen isn't one, undefined if that isn't known because the request failed. */
  protected readonly id = signal<number | null | undefined>(undefined);
  protected readonly full = computed(() => this.id() !== null);
  protected readonly text = computed(() => (this.full() ? 'APP.REMOVE_FAVOURITES' : 'APP.ADD_FAVOURITES'));

  constructor() {
    effect(() => {
      this.menuId();
      untracked(() => this.load());
    });
  }

  private load(): void {
    this.screen().run(
      'favourite',
      this.app.getUserFavourite(this.menuId()),
      ({ value }) => this.id.set(value?.[0]?.ZV_AppUserFavourite_ID ?? null),
      { failed: this.session.endIfUnauthorized },
    );
  }

  protected favourite(): void {
    const before = this.id() ?? null;
    this.screen().send(
      'favourite',
      before === null ? this.app.setUserFavourite(this.menuId()) : this.app.deleteUserFavourite(before),
      ({ value, messages }) => {
        const refused = !!messages?.length && messages[0].type !== 'S';
        if (!refused) this.id.set(before === null ? (value?.ZV_AppUserFavourite_ID ?? null) : null);
      },
      {
        failed: (reason) => {
          this.session.endIfUnauthorized(reason);
          // Another tab may have added it, or an earlier press whose answer got lost.
          if (before === null && hasErrors(reason as Answer)) this.load();
        },
      },
    );
  }
}
