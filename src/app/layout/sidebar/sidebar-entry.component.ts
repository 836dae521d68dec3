import { NgTemplateOutlet } from '@angular/common';
import { afterNextRender, ChangeDetectionStrategy, Component, computed, inject, Injector, input } from '@angular/core';
import { isIos, isPhoneApp } from '@core/platform/device';
import { Viewport } from '@core/platform/viewport.service';
import { routeOf } from '@core/session/menu';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { HintDirective } from '@shared/hint/hint.directive';
import { listsAround, MenuItem } from './menu-tree';
import { SidebarMenu } from './sidebar-menu.service';
import { SidebarState } from './sidebar-state.service';

/** A menu entry. If it is a dropdown, it includes the entries of its list. */
@Component({
  selector: 'li[sidebar-entry]',
  imports: [HintDirective, NgTemplateOutlet, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.active]': 'menu.isMarked(item())', '[style.--lines]': 'item().node.ZV_SkipLines || 0' },
  templateUrl: './sidebar-entry.component.html',
  styleUrl: './sidebar-entry.component.scss',
})
export class SidebarEntryComponent {
  protected readonly menu = inject(SidebarMenu);
  protected readonly sidebar = inject(SidebarState);
  private readonly viewport = inject(Viewport);
  private readonly injector = inject(Injector);

  readonly item = input.required<MenuItem>();

  protected readonly listId = computed(() => `sidebar${this.item().node.ZV_AppMenu_ID}`);
  protected readonly route = computed(() => routeOf(this.item().node));
  private readonly nesting = computed(() => listsAround(this.item()).length);
  /** Entries inside dropdowns have no icon; they are indented instead. */
  protected readonly icon = computed(() => (this.nesting() ? null : this.item().icon));
  /** CSS class by which styles distinguish the phone app on iOS and Android. */
  protected readonly phoneClass = isPhoneApp() ? (isIos() ? 'icon-ios' : 'icon-android') : '';
  protected readonly indent = computed(() => (this.nesting() ? 25 + 15 * this.nesting() : null));
  protected readonly hint = computed(() => {
    const { Help, Description } = this.item().node;
    return Help && !this.viewport.isPhone() ? { title: Description, text: Help } : null;
  });

  /** Opens the slider's level. The focus moves to its heading, which leads back. */
  protected enter(): void {
    this.menu.nextLevel(this.item());
    const heading = () => document.querySelector<HTMLElement>('.sidebar-level.active .back-link');
    afterNextRender(() => heading()?.focus({ preventScroll: true }), { injector: this.injector });
  }

  /** With a modifier key, the browser itself opens the link in a new tab or window. */
  protected choose(event: MouseEvent): void {
    if (event.ctrlKey || event.metaKey || event.shiftKey || event.altKey) return;
    event.preventDefault();
    this.sidebar.collapseIfCovering();
    this.menu.redirect(this.item());
  }
}
