import { AppMenu, AppTransaction, MenuRow } from '@core/session/menu';

export interface BreadcrumbEntry {
  name: string;
  active: boolean;
}

/** The breadcrumb of a screen: the menu folders that lead to it, and its own name. If it isn't inside a folder, only `home`. */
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

/** Replaces the last entry by the screen's own name. If there is only one entry it is kept, and the name is added. */
export const withOwnEntry = (entries: BreadcrumbEntry[], name: string): BreadcrumbEntry[] => [
  ...(entries.length > 1 ? entries.slice(0, -1) : entries),
  { name, active: true },
];

/**
 * The text that is shown while a screen is closed for maintenance; null if it is open. The backend sometimes writes "null" as
 * text.
 */
export function maintenanceText(screen: AppTransaction | null | undefined): string | null {
  const text = screen?.ZV_TextMaintenance;
  return text && text !== 'null' ? text : null;
}
