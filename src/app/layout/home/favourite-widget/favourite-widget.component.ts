import { CdkDrag, CdkDropList } from '@angular/cdk/drag-drop';
import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, map, of } from 'rxjs';
import { AppUserFavourite, AppWidgetUser } from '@core/backend/app-records';
import { Answer } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { Viewport } from '@core/platform/viewport.service';
import { Screen } from '@core/screen/screen';
import { MenuRow } from '@core/session/menu';
import { MenuService } from '@core/session/menu.service';
import { UserLoader } from '@core/session/user-loader.service';
import { UserProfileService } from '@core/session/user-profile.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { LoadingComponent } from '@shared/loading/loading.component';
import { ServerTextDirective } from '@shared/server-text/server-text.directive';
import { SaveQueue } from '../save-queue.service';
import { Move, SortByKeysDirective } from '../sort-by-keys.directive';
import { WidgetFrameComponent } from '../widget-frame/widget-frame.component';
import { buildFavourites, Favourite } from './favourites';
import { LongPressDirective } from './long-press.directive';

/**
 * In windows from this width, the button that removes a favourite appears under the mouse. In narrower ones, and for a finger, it
 * appears after a long press.
 */
const POINTER_REVEALS = 768;

/** The user's favourites as tiles: the screens that he has marked with the star beside their title. */
@Component({
  selector: 'favourite-widget',
  imports: [
    CdkDrag,
    CdkDropList,
    LoadingComponent,
    LongPressDirective,
    ServerTextDirective,
    SortByKeysDirective,
    TranslatePipe,
    WidgetFrameComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(click)': 'clicked($event)' },
  templateUrl: './favourite-widget.component.html',
  styleUrl: './favourite-widget.component.scss',
})
export class FavouriteWidgetComponent {
  private readonly app = inject(AppService);
  private readonly menu = inject(MenuService);
  private readonly loader = inject(UserLoader);
  private readonly profile = inject(UserProfileService);
  private readonly viewport = inject(Viewport);
  private readonly screen = inject(Screen);
  private readonly saves = inject(SaveQueue);

  readonly widget = input.required<AppWidgetUser>();
  readonly closed = output();

  protected readonly favouritesList = signal<readonly Favourite[]>([]);
  protected readonly state = signal<'loading' | 'loaded' | 'failed' | 'no menu'>('loading');
  /** Id of the favourite that a long press has marked. */
  protected readonly marked = signal<number | null>(null);
  protected readonly customFavouriteMessage = computed(() => this.profile.getParameter('FAVOURITEMESSAGE'));
  protected readonly showDefaultFavouriteMessage = computed(
    () => this.profile.getParameter('SHOWDEFAULTFAVOURITEMESSAGE') !== 'N',
  );
  /** The favourite under the mouse. `:hover` would also match while a tap is handled, and the tap would press the button. */
  protected readonly pointed = signal<Favourite | null>(null);
  protected readonly isFinger = ({ pointerType }: PointerEvent): boolean => pointerType === 'touch';
  /** Whether to ignore a click, because it ends a long press. Many phones send none there. */
  protected readonly preventRedirect = signal(false);

  constructor() {
    // The parameters contain the texts for users without favourites. If they can't be loaded, the home screen shows the error,
    // as it needs them too.
    this.loader
      .parameters()
      .pipe(
        catchError(() => of(null)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.loadFavourites());
  }

  private loadFavourites(): void {
    const use = ({ value }: Answer<AppUserFavourite[]>) => {
      const menu = this.menu.rows();
      if (menu) this.build(value, menu);
      else this.loadMenu(value);
    };
    const failed = () => this.state.set('failed');
    this.screen.run('favourites', this.app.getUserFavourites(), use, { quiet: true, messages: false, failed });
  }

  private loadMenu(rows: AppUserFavourite[]): void {
    const failed = () => this.state.set('no menu');
    // Without its errors, because the sidebar tells why the menu was refused.
    const menu = this.loader.menu.pipe(map(({ value }): Partial<Answer<MenuRow[]>> => ({ value })));
    const use = ({ value }: Partial<Answer<MenuRow[]>>) => (value ? this.build(rows, value) : failed());
    this.screen.run('favourite menu', menu, use, { quiet: true, failed });
  }

  private build(rows: AppUserFavourite[], menu: MenuRow[]): void {
    this.favouritesList.set(buildFavourites(rows ?? [], menu));
    this.state.set('loaded');
  }

  protected redirect({ entry }: Favourite): void {
    if (!this.preventRedirect()) this.menu.open(entry);
    this.preventRedirect.set(false);
  }

  protected removeFavourite({ ZV_AppUserFavourite_ID: id }: Favourite): void {
    const use = (answer: Answer) => {
      const [message] = answer.messages ?? [];
      if (message && message.type !== 'S') return void this.screen.verifyErrors(answer);
      this.favouritesList.update((list) => list.filter((favourite) => favourite.ZV_AppUserFavourite_ID !== id));
    };
    this.screen.send(`remove favourite ${id}`, this.app.deleteUserFavourite(id), use, { messages: false });
  }

  protected pressed({ ZV_AppUserFavourite_ID: id }: Favourite, by: PointerEvent): void {
    const reveals = this.viewport.width() < POINTER_REVEALS || this.isFinger(by);
    this.marked.set(reveals ? id : null);
    if (reveals) this.preventRedirect.set(true);
  }

  protected clicked({ target }: Event): void {
    const { classList } = target as Element;
    if (!classList.contains('flex-favourite') && !classList.contains('flex-favourite-icon')) this.marked.set(null);
  }

  protected drop(move: Move): void {
    this.saves.move(this.favouritesList, move, ({ ZV_AppUserFavourite_ID: id }, place) =>
      this.app.updateUserFavourite(id, place),
    );
  }
}
