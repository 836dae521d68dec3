import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { outputFromObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { AppService } from '@core/backend/app.service';
import { Viewport } from '@core/platform/viewport.service';
import { injectScreen } from '@core/screen/screen';
import { AppTransaction, findByUrl } from '@core/session/menu';
import { MenuService, OtherPageLink } from '@core/session/menu.service';
import { Session } from '@core/session/session.service';
import { UserLoader } from '@core/session/user-loader.service';
import { local, session } from '@core/storage/storage';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { TextsService } from '@core/texts/texts.service';
import { decoded } from '@core/values/page';
import { Subject } from 'rxjs';
import { AlertPanelComponent } from '../alert/alert-panel.component';
import { HintDirective } from '../hint/hint.directive';
import { breadcrumbOf, maintenanceText, withOwnEntry } from './breadcrumb';
import { FavouriteStarComponent } from './favourite-star.component';
import { TitleIconComponent } from './title-icon.component';

/** In windows narrower than this, help texts open to the left. */
const NARROW = 476;

/**
 * The header of a screen: its title and help, breadcrumb, favourite star and links to related screens. By default everything
 * comes from the menu: `<tes-page-title />`.
 */
@Component({
  selector: 'tes-page-title',
  imports: [AlertPanelComponent, FavouriteStarComponent, HintDirective, TitleIconComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[attr.title]': 'null' },
  templateUrl: './page-title.component.html',
  styleUrl: './page-title.component.scss',
})
export class PageTitleComponent {
  private readonly app = inject(AppService);
  private readonly loader = inject(UserLoader);
  private readonly menus = inject(MenuService);
  private readonly router = inject(Router);
  private readonly session = inject(Session);
  private readonly texts = inject(TextsService);
  private readonly narrow = inject(Viewport).width() < NARROW;
  protected readonly screen = injectScreen();

  readonly title = input<string | null>();
  readonly titleHelp = input<string | null>();
  /** Replaces the last entry of the breadcrumb. */
  readonly navigation = input<string | null>();
  readonly popoversPlacement = input<string | null>();
  readonly showFavourite = input(true, { transform: booleanAttribute });
  readonly showBreadcrumb = input(true, { transform: booleanAttribute });
  readonly showTitle = input(true, { transform: booleanAttribute });
  /** Address of another screen whose menu entry is used instead of the current one's. */
  readonly customUrl = input<string | null>();
  readonly otherPages = input<readonly OtherPageLink[]>([]);
  readonly additionalIconClass = input<string | null>();
  readonly additionalIconPopoverText = input<string | null>();
  /** Name of the additional icon for screen readers, if it has no help text. */
  readonly additionalIconName = input<string | null>();
  readonly export = input(false, { transform: booleanAttribute });

  protected readonly exported = new Subject<Event>();
  readonly exportFunction = outputFromObservable(this.exported);
  readonly function = output<void>();

  private readonly query = toSignal(inject(ActivatedRoute).queryParams);
  /** Whether another system has opened the portal. Then there is no menu, and no links to other screens are shown. */
  protected readonly transactionAccess = this.session.accessTransaction();
  private readonly rows = signal(this.transactionAccess ? null : this.menus.rows());
  private readonly asked = signal<AppTransaction | null>(null);

  private readonly url = computed(() => {
    this.query();
    return this.customUrl() || decoded(this.router.url);
  });
  protected readonly entry = computed(() => findByUrl(this.rows(), this.url()));
  /** The record that provides title and help. */
  private readonly source = computed(() => this.entry() ?? (this.titleAllowed() ? this.asked() : null));

  protected readonly titleText = computed(() =>
    this.title() ? this.texts.lookup(this.title()!) : (this.source()?.Description ?? ''),
  );
  protected readonly help = computed(() =>
    this.titleHelp() ? this.texts.lookup(this.titleHelp()!) : this.source()?.Help,
  );
  protected readonly breadcrumb = computed(() => {
    const screen = this.entry()?.ZV_AppTrx;
    const home = this.texts.translateLabel('NAVBAR.HOME_TITLE');
    const entries = screen ? breadcrumbOf(this.rows() ?? [], screen, this.titleText(), home) : [];
    return this.navigation() ? withOwnEntry(entries, this.texts.lookup(this.navigation()!)) : entries;
  });
  protected readonly placement = computed(() => `${this.popoversPlacement() || (this.narrow ? 'left' : 'right')} auto`);

  constructor() {
    effect(() => {
      const url = this.url();
      if (this.transactionAccess) untracked(() => this.askForTransaction(url));
      // Help pages can be opened without signing in; then there is no menu to load.
      else if (!untracked(this.rows) && this.session.isLoggedIn()) untracked(() => this.callMenu());
    });
    effect(() => {
      const text = maintenanceText(this.entry()?.ZV_AppTrx ?? this.asked());
      if (text && !this.customUrl()) untracked(() => this.openMaintenance(text));
    });
  }

  private titleAllowed(): boolean {
    return local.get('access_show_title') === '1';
  }

  private askForTransaction(url: string): void {
    const [path] = url.split('?');
    this.screen.run(
      'transaction',
      this.app.getTransactionByUrlAll(`/#${path}`),
      ({ value }) => this.asked.set(value?.[0] ?? null),
      { failed: this.session.endIfUnauthorized },
    );
  }

  private callMenu(): void {
    this.screen.run('menu', this.loader.menu, ({ value }) => this.rows.set(value), {
      failed: this.session.endIfUnauthorized,
    });
  }

  /** The address in the browser doesn't change, so that reloading the page opens the screen when the maintenance is over. */
  private openMaintenance(text: string): void {
    session.set('customUrlPageTitle', this.url());
    session.set('maintenanceText', text);
    this.router.navigateByUrl(ADDRESS.maintenance, { skipLocationChange: true });
  }

  protected redirect({ url }: OtherPageLink): void {
    const entry = findByUrl(this.rows(), url);
    if (entry) this.menus.open(entry);
  }
}
