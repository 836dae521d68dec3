import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterLink } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { AppEnvService } from '@core/environment/app-env.service';
import { Viewport } from '@core/platform/viewport.service';
import { AppMenu } from '@core/session/menu';
import { MenuService } from '@core/session/menu.service';
import { UserLoader } from '@core/session/user-loader.service';
import { UserProfileService } from '@core/session/user-profile.service';
import { session } from '@core/storage/storage';
import { injectTranslate } from '@core/texts/texts.service';

import { LoadingComponent } from '@shared/loading/loading.component';
import { SelectComponent } from '@shared/select/select.component';
import { filter } from 'rxjs';
import { Rights } from '../rights.service';
import { SearchMenuItem, searchList } from './search-list';
import { SidebarEntryComponent } from './sidebar-entry.component';
import { SidebarMenu } from './sidebar-menu.service';
import { SidebarState } from './sidebar-state.service';

/** The user's menu from the backend. Its levels are side by side, but only one is visible. */
@Component({
  selector: '[sidebar]',
  imports: [LoadingComponent, RouterLink, SelectComponent, SidebarEntryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '(mouseenter)': 'state.hover(true)',
    '(mouseleave)': 'pointerLeft()',
    '(focusin)': 'focusCame($event)',
    '(focusout)': 'focusLeft($event)',
    '(click)': 'clicked($event)',
    '(keydown.escape)': 'closeInnermost($event)',
  },
  templateUrl: './sidebar.component.html',
  styleUrl: './sidebar.component.scss',
})
export class SidebarComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly rights = inject(Rights);
  private readonly translate = injectTranslate();
  private readonly entries = inject(MenuService);
  private readonly profile = inject(UserProfileService);
  protected readonly menu = inject(SidebarMenu);
  protected readonly state = inject(SidebarState);
  protected readonly title = inject(AppEnvService).APP_TITLE;
  protected readonly home = ADDRESS.home;

  protected readonly menuLoading = signal(true);
  /** The top entries of the menu; null if there is no menu. */
  private readonly sections = signal<AppMenu[] | null>(null);
  protected readonly menuList = computed(() =>
    searchList(this.sections(), !!this.rights.current()?.workflow, this.translate),
  );

  protected readonly isPhone = inject(Viewport).isPhone;
  private readonly search = viewChild.required(SelectComponent);

  constructor() {
    this.loadMenu();
    // If the request failed, the menu is shown as soon as another part of the page has loaded it.
    effect(() => {
      const { menu } = this.profile.user();
      if (menu.length && !this.menuLoading() && !this.sections()) untracked(() => this.show(menu));
    });
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.menu.changeActiveNavigationItem());
  }

  private loadMenu(): void {
    inject(UserLoader)
      .menu.pipe(takeUntilDestroyed())
      .subscribe({
        next: (answer) => {
          this.menuLoading.set(false);
          if (answer.value) {
            this.show(answer.value.map((row) => row.Menu));
          } else {
            // The home screen shows why there is no menu.
            session.setJson('menuError', answer);
            document.getElementById('checkMenuBtn')?.click();
          }
        },
        error: (failure) => {
          console.error(failure);
          this.menuLoading.set(false);
        },
      });
  }

  private show(sections: AppMenu[]): void {
    this.sections.set(sections);
    this.menu.show(sections);
  }

  /** Opens the entry that was selected in the search, and clears the search box. */
  protected openFound(entry: SearchMenuItem | null | undefined): void {
    if (!entry) return;
    this.search().clear();
    this.entries.open(entry);
  }

  /** Returns to the previous level. The focus moves to the entry from which the user had left it. */
  protected prevLevel(level: number): void {
    const [{ node }] = this.menu.levels()[level];
    this.menu.prevLevel(level);
    this.focusAfterwards(`#sidebar${node.ZV_AppMenu_ID}`);
  }

  /**
   * Escape closes one thing at a time: first the list that was opened last, then the level, then a sidebar that covers the
   * screen.
   */
  protected closeInnermost(event: Event): void {
    if (event.defaultPrevented) return;
    const list = (event.target as Element).closest('.collapse, [aria-expanded=true]') && this.menu.closeInnermostList();
    if (list) this.focusAfterwards(`[aria-controls="sidebar${list.node.ZV_AppMenu_ID}"]`);
    else if (this.menu.currentDepth()) this.prevLevel(this.menu.currentDepth());
    else if (this.state.coversScreen()) this.state.close();
  }

  /** The sidebar stays open while the user types into its search box, wherever the pointer is. */
  protected pointerLeft(): void {
    if (!this.host.querySelector('input:focus')) this.state.hover(false);
  }

  /** Expands a collapsed sidebar when it gets the keyboard focus. */
  protected focusCame({ target }: Event): void {
    if (this.state.collapsed() && (target as Element).matches(':focus-visible')) this.state.reveal(true);
  }

  protected focusLeft({ relatedTarget }: FocusEvent): void {
    if (this.host.contains(relatedTarget as Node | null) || this.host.matches(':hover')) return;
    // There is no new focus when the user taps beside the entries, so a sidebar that covers the screen stays open.
    if (relatedTarget) this.state.reveal(false);
    else this.state.hover(false);
  }

  /** A click on the icons opens the sidebar, unless it was on a link, which opens a screen. */
  protected clicked({ target }: Event): void {
    if (!(target as Element).closest('a')) this.state.expandFromIcons();
  }

  private focusAfterwards(selector: string): void {
    const focus = () => this.host.querySelector<HTMLElement>(selector)?.focus({ preventScroll: true });
    afterNextRender(focus, { injector: this.injector });
  }
}
