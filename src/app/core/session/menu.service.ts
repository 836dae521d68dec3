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

/** What the signed-in user's menu allows. If another system has opened the portal for him, there is no menu. */
@Injectable({ providedIn: 'root' })
export class MenuService {
  private readonly session = inject(Session);
  private readonly router = inject(Router);
  private readonly profile = inject(UserProfileService);

  /** The stored menu. When it is read in a `computed`, that is updated as soon as a new menu arrives. */
  rows(): MenuRow[] | null {
    this.profile.user();
    return local.json<MenuRow[]>('user_menu');
  }

  /**
   * Opens the screen of a menu entry. If it is open already, it is rebuilt, which leads from an opened record back to the list. If
   * another system had opened the portal, its session ends here.
   */
  open(entry: MenuEntry): void {
    const route = routeOf(entry);
    if (!route) return;
    if (this.session.accessTransaction()) this.session.logout();
    // Written as in the address bar, to recognise the screen that is open.
    this.session.openAnew(this.router.serializeUrl(this.router.parseUrl(route)));
  }

  hasPermissionMenuUtil(menuUU: string, rows = this.rows()): boolean {
    return !this.session.accessTransaction() && !!findInMenu(rows, (node) => node.ZV_AppMenu_UU === menuUU);
  }

  /**
   * Opens the workflow inbox with the activity of a push message. If the user's menu lacks the inbox, the activity is only
   * remembered.
   */
  openPushedActivity(): void {
    local.set('viewAct', session.get('msgWorkflowId'));
    // Otherwise the rest of the message would be mistaken for a note.
    session.remove('msgType', 'msgId', 'msgWorkflowId', 'msgTitle', 'msg');
    if (this.hasPermissionMenuUtil(WORKFLOW_MENU)) this.session.openWorkflow();
  }

  getMenuItemByUrl(url: string): AppMenu | null {
    return this.session.accessTransaction() ? null : findByUrl(this.rows(), url);
  }

  /** The title of the screen that is open, as the menu has it; undefined where the menu has no entry for it. */
  currentTitle(): string | undefined {
    return this.getMenuItemByUrl(currentRoute())?.ZV_AppTrx?.Description ?? undefined;
  }

  getTransactionByUU(menuUU: string): AppTransaction | null {
    return findInMenu(this.rows(), (node) => node.ZV_AppMenu_UU === menuUU)?.ZV_AppTrx ?? null;
  }

  getTransactionByMenuId(menuId: number): AppMenu | null {
    return findInMenu(this.rows(), (node) => node.ZV_AppMenu_ID === menuId);
  }

  /** For guards: whether a route is in the user's menu. If it isn't, the user is turned away. */
  validatePermission(route: string): ReturnType<Session['turnAway']> | true {
    return this.session.accessTransaction() || !!this.getMenuItemByUrl(route) || this.session.turnAway();
  }

  /**
   * Whether the current screen's menu entry makes a parameter read-only, or displays it: "Y" or "N"; false if the entry doesn't
   * have the parameter.
   */
  getParamValue(kind: 'readOnly' | 'displayed', name: string): 'Y' | 'N' | false {
    const parameter = this.getMenuItemByUrl(currentRoute())?.Parameters?.find(({ Value }) => Value === name);
    if (!parameter) return false;
    return (kind === 'readOnly' ? parameter.IsReadOnly : parameter.IsDisplayed) ? 'Y' : 'N';
  }

  /** Links to related screens. Those that aren't in the user's menu are left out. */
  otherPages(...pages: { menuUU: string; icon: string }[]): OtherPageLink[] {
    return pages.flatMap(({ menuUU, icon }) => {
      const page = this.hasPermissionMenuUtil(menuUU) ? this.getTransactionByUU(menuUU) : null;
      return page ? [{ id: page.ZV_AppTrx_ID, icon, title: page.Description ?? '', url: page.URL }] : [];
    });
  }
}

// Decoded, because the menu's parameters are plain text but the browser encodes them in the address.
const currentRoute = (): string => decoded(location.hash.slice(1));
