/*
 * Turns the menu entries of the areas into the rows that a client reads as its menu. `menuTree`
 * takes the entries that the caller's role allows, makes a leaf of each one that isn't hidden and
 * hangs it under nodes for its folders. Ids aren't stored but computed from texts, so they stay
 * the same from call to call.
 */
import { type Folder, type FolderName, folders } from '../folders';
import type { Area, Call, MenuEntry, Row } from './entity';
import { guidOf, idOf } from './make';
import type { Texts } from './texts';

const url = ({ route }: MenuEntry) => `/#${route}`;

const folderOrder = Object.keys(folders);

/** The entries of all areas, in the menu's order. */
export const menuEntries = (areas: Area[]): MenuEntry[] =>
  areas
    .flatMap(({ menu }) => menu ?? [])
    .sort((a, b) => folderOrder.indexOf(a.folder) - folderOrder.indexOf(b.folder) || (a.place ?? 0) - (b.place ?? 0));

/** The menu entries of the screens that a caller may open. */
export const allowedEntries = ({ store, role }: Call) =>
  store.menu.filter(({ roles }) => !roles || roles.includes(role.name));

/**
 * The id depends on the route alone, so entries that differ only in their parameters share it,
 * though their menu ids differ.
 */
export function transaction(entry: MenuEntry): Row {
  return {
    ZV_AppTrx_ID: idOf(entry.route),
    URL: url(entry),
    Name: entry.title,
    Description: entry.title,
    Help: entry.help ?? '',
    ZV_Icon: entry.icon ?? null,
    ZV_TextMaintenance: entry.maintenance ?? null,
  };
}

function node(path: string, title: string | Texts, more: Row = {}): Row {
  return {
    ZV_AppMenu_ID: idOf(path),
    ZV_AppMenu_UU: guidOf(path),
    Name: title,
    Description: title,
    Help: '',
    ZV_Icon: null,
    ZV_ShowIsNew: false,
    ZV_IsSliderMenu: false,
    ZV_SkipLines: 0,
    Menu_Children: [],
    ZV_AppTrx: null,
    Parameters: [],
    ...more,
  };
}

/**
 * The parameters count as written: giving them in another order gives the entry another id, which
 * a stored favourite wouldn't match.
 */
const pathOf = ({ folder, route, parameters = {} }: MenuEntry) => `${folder} ${route} ${JSON.stringify(parameters)}`;

/** The `ZV_AppMenu_ID` of an entry, by which favourites refer to it. */
export const menuId = (entry: MenuEntry) => idOf(pathOf(entry));

function leaf(entry: MenuEntry): Row {
  const parameters = Object.entries(entry.parameters ?? {});
  return node(pathOf(entry), entry.title, {
    ...(entry.uu ? { ZV_AppMenu_UU: entry.uu } : {}),
    Help: entry.help ?? '',
    ZV_Icon: entry.icon ?? null,
    ZV_ShowIsNew: entry.isNew ?? false,
    ZV_AppTrx: transaction(entry),
    Parameters: parameters.map(([Value, DefaultValue]) => ({
      Value,
      DefaultValue,
      IsReadOnly: entry.fixed ?? false,
      IsDisplayed: true,
    })),
  });
}

/** The tree of sections and folders that the caller sees. */
export function menuTree(call: Call): Row[] {
  const sections: Row[] = [];
  const found = new Map<string, Row>();

  function childrenOf(path: string): Row[] {
    if (!path) return sections;
    let folder = found.get(path);
    if (!folder) {
      // 'A/B' belongs under 'A', and 'A' under '', which stands for the sections and ends the
      // recursion. Both must be names in `folders`, because the title is read from there.
      const parent = path.split('/').slice(0, -1).join('/');
      const { title, icon, slider = false }: Folder = folders[path as FolderName];
      folder = node(path, title, { ZV_Icon: icon, ZV_IsSliderMenu: slider });
      found.set(path, folder);
      childrenOf(parent).push(folder);
    }
    return folder['Menu_Children'];
  }

  // Folders arise only from the entries in them, so a folder whose entries are all hidden or not
  // allowed doesn't appear.
  for (const entry of allowedEntries(call)) if (!entry.hidden) childrenOf(entry.folder).push(leaf(entry));
  return sections;
}
