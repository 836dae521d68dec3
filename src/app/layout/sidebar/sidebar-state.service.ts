import { inject, Injectable, signal } from '@angular/core';
import { canHover } from '@core/platform/device';
import { local } from '@core/storage/storage';
import { MenuItem } from './menu-tree';
import { SidebarMenu } from './sidebar-menu.service';

/** Time in milliseconds in which nobody can have seen what pointing at the sidebar has brought into view. */
const UNSEEN = 600;

/** Whether the window is wide enough for a pinned sidebar beside the screen. */
const hasRoom = (): boolean => window.innerWidth >= 992;

/**
 * Whether the sidebar opens and closes with the pointer. Where it doesn't, it covers the screen until the user chooses an entry
 * or taps beside it.
 */
const followsPointer = (): boolean => hasRoom() && canHover();

/** Whether the sidebar is pinned beside the screen, and whether it is collapsed to its icons. */
@Injectable()
export class SidebarState {
  private readonly menu = inject(SidebarMenu);
  readonly pinned = signal(local.get('nav-static') === 'true');
  readonly collapsed = signal(!this.pinned() || !hasRoom());
  private expandedAt = 0;

  /** Handles the menu button. "static" pins or unpins the sidebar, "collapse" opens or closes it. */
  toggle(mode: 'static' | 'collapse'): void {
    if (mode === 'static') {
      this.pinned.update((pinned) => !pinned);
      if (!this.pinned()) this.collapse();
    } else if (this.collapsed()) this.expand();
    else this.collapse();
    local.set('nav-static', this.pinned());
  }

  expand(): void {
    if (this.standsBeside()) return;
    this.collapsed.set(false);
    this.menu.openActiveList();
  }

  collapse(): void {
    if (this.standsBeside()) return;
    this.collapsed.set(true);
    this.menu.closeLists();
  }

  /** Closes the sidebar where it covers the screen. */
  collapseIfCovering(): void {
    if (!followsPointer()) this.collapse();
  }

  /** In wide windows, expands the sidebar while the pointer is over it. */
  hover(over: boolean): void {
    if (!followsPointer()) return;
    if (over && this.collapsed()) this.expandedAt = Date.now();
    this.collapsed.set(!over);
  }

  /**
   * Opens or closes a list of the menu. Whoever points at the icon of a list and clicks at once wants to open it, so it stays
   * open if it was.
   */
  toggleList(list: MenuItem): void {
    if (!this.menu.isOpen(list) || Date.now() - this.expandedAt > UNSEEN) this.menu.toggle(list);
  }

  /** Expands the sidebar while it has the keyboard focus, in windows of any width. */
  reveal(shown: boolean): void {
    if (followsPointer()) this.collapsed.set(!shown);
    else if (shown) this.expand();
    else this.collapse();
  }

  /** Opens the sidebar when its icons are clicked. On phones there are none, because a collapsed sidebar is hidden. */
  expandFromIcons(): void {
    if (this.collapsed() && window.innerWidth >= 576) this.expand();
  }

  /** Whether the open sidebar covers the screen. */
  coversScreen(): boolean {
    return !this.collapsed() && !followsPointer() && !this.standsBeside();
  }

  private standsBeside(): boolean {
    return this.pinned() && hasRoom();
  }

  /** Closes a sidebar that covers the screen, and returns the focus to the menu button. */
  close(): void {
    this.collapse();
    document.querySelector<HTMLElement>('.menu-button')?.focus();
  }
}
