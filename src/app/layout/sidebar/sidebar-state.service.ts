import { inject, Injectable, signal } from '@angular/core';
import { local } from '@core/storage/storage';
import { SidebarMenu } from './sidebar-menu.service';

/** Whether the window is wide enough for a pinned sidebar beside the screen. */
const hasRoom = (): boolean => window.innerWidth >= 992;

/** Whether the sidebar is pinned beside the screen, and whether it is collapsed to its icons. */
@Injectable()
export class SidebarState {
  private readonly menu = inject(SidebarMenu);
  readonly pinned = signal(local.get('nav-static') === 'true');
  readonly collapsed = signal(!this.pinned() || !hasRoom());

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
    if (this.pinned() && hasRoom()) return;
    this.collapsed.set(false);
    this.menu.openActiveList();
  }

  collapse(): void {
    if (this.pinned() && hasRoom()) return;
    this.collapsed.set(true);
    this.menu.closeLists();
  }

  /** Closes the sidebar where it covers the screen. */
  collapseIfSmallScreen(): void {
    if (!hasRoom()) this.collapse();
  }

  /** In wide windows, expands the sidebar while the pointer is over it. */
  hover(over: boolean): void {
    if (hasRoom()) this.collapsed.set(!over);
  }

  /** Expands the sidebar while it has the keyboard focus, in windows of any width. */
  reveal(shown: boolean): void {
    if (hasRoom()) this.collapsed.set(!shown);
    else if (shown) this.expand();
    else this.collapse();
  }

  /** Opens the sidebar when its icons are clicked. On phones there are none, because a collapsed sidebar is hidden. */
  expandFromIcons(): void {
    if (this.collapsed() && window.innerWidth >= 576) this.expand();
  }

  /** Whether the open sidebar covers the screen. */
  coversScreen(): boolean {
    return !this.collapsed() && !hasRoom();
  }

  /** Closes a sidebar that covers the screen, and returns the focus to the menu button. */
  close(): void {
    this.collapse();
    document.querySelector<HTMLElement>('.menu-button')?.focus();
  }
}
