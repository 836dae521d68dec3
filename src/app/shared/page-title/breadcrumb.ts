import { AppMenu, AppTransaction, MenuRow } from '@core/session/menu';

export interface BreadcrumbEntry {
  name: string;
  active: boolean;
}

/** The folders below a menu's top node that lead to a screen, and its own name; `home` for one that stands at the top. */
export function breadcrumbOf(
  rows: readonly MenuRow[],
  screen: AppTransaction,
  title: string,
  home: string,
): BreadcrumbEntry[] {
  for (const { Menu } of rows) {
    const names = pathTo(Menu, screen, title);
    if (names) return names.map((name, i) => ({ name, active: i === names.length - 1 }));
  }
  return [{ name: home, active: true }];
}

function pathTo(node: AppMenu, screen: AppTransaction, title: string): string[] | null {
  for (const child of node.Menu_Children ?? []) {
    const { ZV_AppTrx, Description, Name } = child;
    if (ZV_AppTrx?.ZV_AppTrx_ID === screen.ZV_AppTrx_ID && Description === title) return [Name];
    const below = pathTo(child, screen, title);
    if (below) return [Name, ...below];
  }
  return null;
}

/** A screen's own last entry takes the place of the menu's, but never that of the only one. */
export const withOwnEntry = (entries: BreadcrumbEntry[], name: string): BreadcrumbEntry[] => [
  ...(entries.length > 1 ? entries.slice(0, -1) : entries),
  { name, active: true },
];

/** The text that closes a screen for maintenance; the backend writes a missing one as "null" too. */
export function maintenanceText(screen: AppTransaction | null | undefined): string | null {
  const text = screen?.ZV_TextMaintenance;
  return text && text !== 'null' ? text : null;
}
