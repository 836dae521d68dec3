import { inject, Injectable, signal } from '@angular/core';
import { local } from '@core/storage/storage';
import { SidebarMenu } from './sidebar-menu.service';

/** From this width on a pinned sidebar has room beside the screen. */
const hasRoom = (): boolean => window.innerWidth >= 992;

/** Whether the sidebar is pinned beside the screen, and whether it is collapsed to its icons. */
@Injectable()
export class SidebarState {
  private readonly menu = inject(SidebarMenu);
  readonly pinned = signal(local.get('nav-static') === 'true');
  readonly collapsed = signal(!this.pinned() || !hasRoom());

  /** "static" pins or unpins the sidebar, "collapse" opens or closes it. */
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

  /** Where an open sidebar lies over the screen it makes way for it. */
  collapseIfSmallScreen(): void {
    if (!hasRoom()) this.collapse();
  }

  /** The pointer over the sidebar shows it in full for as long as it stays. */
  hover(over: boolean): void {
    if (hasRoom()) this.collapsed.set(!over);
  }

  /** The same for the keyboard's focus, at any width. */
  reveal(shown: boolean): void {
    if (hasRoom()) this.collapsed.set(!shown);
    else if (shown) this.expand();
    else this.collapse();
  }

  /** On a phone a collapsed sidebar is out of sight; from here on its icons stay. */
  expandFromIcons(): void {
    if (this.collapsed() && window.innerWidth >= 576) this.expand();
  }

  /** Open over the screen, which waits behind it. */
  coversScreen(): boolean {
    return !this.collapsed() && !hasRoom();
  }

  /** Closes a sidebar that lies over the screen, and gives the focus back to the button that opens it. */
  close(): void {
    this.collapse();
    document.querySelector<HTMLElement>('.menu-button')?.focus();
  }
}
