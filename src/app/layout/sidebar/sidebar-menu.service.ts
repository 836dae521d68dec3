import { Location } from '@angular/common';
import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { AppMenu, routeOf } from '@core/session/menu';
import { MenuService } from '@core/session/menu.service';
import { listsAround, menuDepth, MenuItem, menuTree } from './menu-tree';

const SLIDE = 300;

/** The state of the menu: which level is shown, which lists are open, and which entry belongs to the current screen. */
@Injectable()
export class SidebarMenu {
  private readonly menu = inject(MenuService);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly sections = signal<MenuItem[]>([]);
  /**
   * The sliders that the user has entered, one for each level after the first. Levels that he has left stay until they are out
   * of sight.
   */
  private readonly entered = signal<MenuItem[]>([]);
  private readonly open = signal<MenuItem[]>([]);
  private readonly active = signal<MenuItem | null>(null);
  /** The entries that were selected in this sidebar, by their routes. Only these can be marked as the current one. */
  private readonly chosen = signal<ReadonlyMap<string, MenuItem>>(new Map());
  private emptying: ReturnType<typeof setTimeout> | undefined;

  readonly depth = computed(() => menuDepth(this.sections()));
  readonly currentDepth = signal(0);
  /** The headings of each level: all sections on the first level, and the entered slider on each of the others. */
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

  /** Returns to the previous level, with the same lists open as when the user left it. */
  prevLevel(level: number): void {
    const [slider] = this.levels()[level];
    this.backTo(level - 1);
    this.open.set(listsAround(slider));
  }

  /** The levels that are left are only emptied after the animation, when they are out of sight. */
  private backTo(level: number): void {
    clearTimeout(this.emptying);
    this.currentDepth.set(level);
    this.emptying = setTimeout(() => this.entered.update((entered) => entered.slice(0, level)), SLIDE);
  }

  isOpen(dropdown: MenuItem): boolean {
    return this.open().includes(dropdown);
  }

  /** Opens or closes a list. Opening one closes the other lists beside it. */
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

  /** Opens the lists around the current screen's entry, unless the user has just opened another list. */
  openActiveList(): void {
    const active = this.active();
    if (active && !this.open().length) this.open.set(listsAround(active));
  }

  redirect(item: MenuItem): void {
    const route = routeOf(item.node);
    if (route) this.chosen.update((chosen) => new Map(chosen).set(this.written(route), item));
    this.menu.open(item.node);
  }

  /** Id of a selected entry's link: its route without "/app/". */
  linkId(item: MenuItem): string | null {
    const route = routeOf(item.node);
    return route && this.chosen().get(this.written(route)) === item ? route.replace('/app/', '') : null;
  }

  isMarked(item: MenuItem): boolean {
    return this.marked().includes(item);
  }

  /** Updates the menu after a navigation: marks the entry of the new screen and opens the lists around it. */
  changeActiveNavigationItem(): void {
    // Read from the address bar instead of the router, because during a reload or maintenance only the address bar has the
    // screen's address.
    const route = this.location.path();
    const former = this.active();
    const active = this.chosen().get(this.written(route)) ?? null;
    this.active.set(active);
    if (active) this.open.set(listsAround(active));
    else if (former) this.open.update((open) => (open.some((list) => listsAround(former).includes(list)) ? [] : open));
    if (route === ADDRESS.home && this.currentDepth()) this.backTo(0);
  }

  /** Writes a route like the router does, so that routes can be compared. */
  private written(route: string): string {
    return this.router.serializeUrl(this.router.parseUrl(route));
  }
}
