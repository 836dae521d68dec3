import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { local, session } from '../storage/storage';
import { decoded } from '../values/page';
import { AppMenu, AppTransaction, findByUrl, findInMenu, MenuEntry, MenuRow, routeOf } from './menu';
import { Session, WORKFLOW_MENU } from './session.service';
import { UserProfileService } from './user-profile.service';

export interface OtherPageLink {
  id: number;
  icon: string;
  title: string;
  url: string;
}

/** What the signed-in user's stored menu allows. During an entry from another system there is no menu. */
@Injectable({ providedIn: 'root' })
export class MenuService {
  private readonly session = inject(Session);
  private readonly router = inject(Router);
  private readonly profile = inject(UserProfileService);

  /** The stored menu, as every screen reads it. Read in a computed it follows a menu that comes later. */
  rows(): MenuRow[] | null {
    this.profile.user();
    return local.json<MenuRow[]>('user_menu');
  }

  /** Opens the screen of an entry, wherever it was chosen. An entry from another system ends with that. */
  open(entry: MenuEntry): void {
    const route = routeOf(entry);
    if (!route) return;
    if (this.session.accessTransaction()) this.session.logout();
    this.router.navigateByUrl(route);
  }

  hasPermissionMenuUtil(menuUU: string, rows = this.rows()): boolean {
    return !this.session.accessTransaction() && !!findInMenu(rows, (node) => node.ZV_AppMenu_UU === menuUU);
  }

  /** Opens the workflow inbox on the activity of a push message. Without the inbox in the user's menu that waits for it. */
  openPushedActivity(): void {
    local.set('viewAct', session.get('msgWorkflowId'));
    // What is left of the message would be taken for a note.
    session.remove('msgType', 'msgId', 'msgWorkflowId', 'msgTitle', 'msg');
    if (this.hasPermissionMenuUtil(WORKFLOW_MENU)) this.session.openWorkflow();
  }

  getMenuItemByUrl(url: string): AppMenu | null {
    return this.session.accessTransaction() ? null : findByUrl(this.rows(), url);
  }

  getTransactionByUU(menuUU: string): AppTransaction | null {
    return findInMenu(this.rows(), (node) => node.ZV_AppMenu_UU === menuUU)?.ZV_AppTrx ?? null;
  }

  getTransactionByMenuId(menuId: number): AppMenu | null {
    return findInMenu(this.rows(), (node) => node.ZV_AppMenu_ID === menuId);
  }

  /** Whether a route, the current one unless given, is in the user's menu; signs out when it is not. */
  validatePermission(route = currentRoute()): boolean {
    if (this.session.accessTransaction() || this.getMenuItemByUrl(route)) return true;
    this.session.turnAway();
    return false;
  }

  /** "Y" or "N" as the current route's menu entry sets a parameter; false when it sets none. */
  getParamValue(kind: 'readOnly' | 'displayed', name: string): 'Y' | 'N' | false {
    const parameter = this.getMenuItemByUrl(currentRoute())?.Parameters?.find(({ Value }) => Value === name);
    if (!parameter) return false;
    return (kind === 'readOnly' ? parameter.IsReadOnly : parameter.IsDisplayed) ? 'Y' : 'N';
  }

  /** Shortcuts to related pages, for those that the user's menu holds. */
  otherPages(...pages: { menuUU: string; icon: string }[]): OtherPageLink[] {
    return pages.flatMap(({ menuUU, icon }) => {
      const page = this.hasPermissionMenuUtil(menuUU) ? this.getTransactionByUU(menuUU) : null;
      return page ? [{ id: page.ZV_AppTrx_ID, icon, title: page.Description ?? '', url: page.URL }] : [];
    });
  }
}

// The menu's parameters are plain text; the browser shows them encoded.
const currentRoute = (): string => decoded(location.hash.slice(1));
