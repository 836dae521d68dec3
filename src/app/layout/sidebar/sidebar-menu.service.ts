import { Location } from '@angular/common';
import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { AppMenu, routeOf } from '@core/session/menu';
import { MenuService } from '@core/session/menu.service';
import { listsAround, menuDepth, MenuItem, menuTree } from './menu-tree';

const SLIDE = 300;

/** Where the user stands in the menu: which level shows, which lists are open, which entry is the current screen's. */
@Injectable()
export class SidebarMenu {
  private readonly menu = inject(MenuService);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly sections = signal<MenuItem[]>([]);
  /** The sliders that lead to the last level that holds something. */
  private readonly entered = signal<MenuItem[]>([]);
  private readonly open = signal<MenuItem[]>([]);
  private readonly active = signal<MenuItem | null>(null);
  /** Entries chosen in this sidebar, by route. Only these can be marked as the current screen's. */
  private readonly chosen = signal<ReadonlyMap<string, MenuItem>>(new Map());
  private emptying: ReturnType<typeof setTimeout> | undefined;

  readonly depth = computed(() => menuDepth(this.sections()));
  readonly currentDepth = signal(0);
  /** The headings of each level: all sections on the first, the entered slider on each further one. */
  readonly levels = computed(() => {
    const headings = [this.sections(), ...this.entered().map((slider) => [slider])];
    return Array.from({ length: this.depth() }, (_, level) => headings[level] ?? []);
  });
  private readonly marked = computed(() => {
    const active = this.active();
    return active ? [active, ...listsAround(active)] : [];
  });

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.emptying));
  }

  show(menu: readonly AppMenu[]): void {
    this.sections.set(menuTree(menu));
  }

  nextLevel(slider: MenuItem): void {
    clearTimeout(this.emptying);
    this.closeLists();
    this.entered.update((entered) => [...entered.slice(0, this.currentDepth()), slider]);
    this.currentDepth.update((level) => level + 1);
  }

  /** Goes back from a level to the one before, as it was when the user left it. */
  prevLevel(level: number): void {
    const [slider] = this.levels()[level];
    this.backTo(level - 1);
    this.open.set(listsAround(slider));
  }

  /** The levels left are emptied once they are out of sight. */
  private backTo(level: number): void {
    clearTimeout(this.emptying);
    this.currentDepth.set(level);
    this.emptying = setTimeout(() => this.entered.update((entered) => entered.slice(0, level)), SLIDE);
  }

  isOpen(dropdown: MenuItem): boolean {
    return this.open().includes(dropdown);
  }

  /** Opens or closes a list. One is open at a time in each list, and on the level. */
  toggle(dropdown: MenuItem): void {
    const around = listsAround(dropdown);
    this.open.set(this.isOpen(dropdown) ? around : [...around, dropdown]);
  }

  closeLists(): void {
    this.open.set([]);
  }

  closeInnermostList(): MenuItem | undefined {
    const list = this.open().at(-1);
    this.open.update((open) => open.slice(0, -1));
    return list;
  }

  /** Shows the current screen's entry, unless the user has just opened another list. */
  openActiveList(): void {
    const active = this.active();
    if (active && !this.open().length) this.open.set(listsAround(active));
  }

  redirect(item: MenuItem): void {
    const route = routeOf(item.node);
    if (route) this.chosen.update((chosen) => new Map(chosen).set(this.written(route), item));
    this.menu.open(item.node);
  }

  /** The id of a chosen entry's link: its route without "/app/". */
  linkId(item: MenuItem): string | null {
    const route = routeOf(item.node);
    return route && this.chosen().get(this.written(route)) === item ? route.replace('/app/', '') : null;
  }

  isMarked(item: MenuItem): boolean {
    return this.marked().includes(item);
  }

  /** Follows a navigation: the entry of the new screen is marked and shown, the former one no longer. */
  changeActiveNavigationItem(): void {
    // The address bar, not the router: a reload and the maintenance page keep the screen's address there.
    const route = this.location.path();
    const former = this.active();
    const active = this.chosen().get(this.written(route)) ?? null;
    this.active.set(active);
    if (active) this.open.set(listsAround(active));
    else if (former) this.open.update((open) => (open.some((list) => listsAround(former).includes(list)) ? [] : open));
    if (route === ADDRESS.home && this.currentDepth()) this.backTo(0);
  }

  /** A route as the router writes it, for comparing. */
  private written(route: string): string {
    return this.router.serializeUrl(this.router.parseUrl(route));
  }
}
