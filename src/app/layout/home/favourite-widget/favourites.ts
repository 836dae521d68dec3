import { AppUserFavourite } from '@core/backend/app-records';
import { AppMenu, MenuRow } from '@core/session/menu';

/** A favourite with the menu entry that it opens. */
export interface Favourite extends AppUserFavourite {
  entry: AppMenu;
  /** CSS classes of the icon; empty for a tile without one. */
  icon: string;
}

/**
 * The favourites that are still in the user's menu, in their order. An entry without an icon gets that of the nearest folder
 * around it.
 */
export function buildFavourites(
  rows: readonly AppUserFavourite[],
  menu: readonly MenuRow[] | null | undefined,
): Favourite[] {
  const entries = new Map<number, { entry: AppMenu; icon: string }>();
  const walk = (entry: AppMenu, folderIcon: string) => {
    const icon = entry.ZV_AppTrx ? entry.ZV_AppTrx.ZV_Icon || folderIcon : 'far fa-file';
    entries.set(entry.ZV_AppMenu_ID, { entry, icon });
    entry.Menu_Children?.forEach((child) => walk(child, entry.ZV_Icon || folderIcon));
  };
  menu?.forEach((row) => walk(row.Menu, ''));
  return rows
    .flatMap((row) => {
      const known = entries.get(row.ZV_AppMenu_ID);
      return known ? [{ ...row, ...known }] : [];
    })
    .sort((a, b) => a.SeqNo - b.SeqNo);
}
