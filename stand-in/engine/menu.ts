import type { Call, Folder, MenuEntry, Row } from './entity';
import { guidOf, idOf } from './make';
import type { Texts } from './texts';

const url = ({ route }: MenuEntry) => `/#/app/${route}`;

/** The screens that a caller may open. */
export const allowedEntries = ({ store, role }: Call) =>
  store
    .listAreas()
    .flatMap(({ menu }) => menu ?? [])
    .filter(({ roles }) => !roles || roles.includes(role.name));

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

const pathOf = ({ folder, route, parameters = {} }: MenuEntry) => `${folder} ${route} ${JSON.stringify(parameters)}`;

/** The id under which an entry becomes a favourite. */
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

/** The tree of sections and folders that the caller sees. Sections stand in the order of `folders`. */
export function menuTree(call: Call): Row[] {
  const folders: Record<string, Folder> = Object.assign({}, ...call.store.listAreas().map((area) => area.folders));
  const sections: Row[] = [];
  const found = new Map<string, Row>();

  function childrenOf(path: string): Row[] {
    if (!path) return sections;
    let folder = found.get(path);
    if (!folder) {
      const parent = path.split('/').slice(0, -1).join('/');
      const { title, icon, slider } = folders[path] ?? {};
      const name = title ?? path.split('/').at(-1) ?? path;
      folder = node(path, name, { ZV_Icon: icon ?? null, ZV_IsSliderMenu: slider ?? false });
      found.set(path, folder);
      childrenOf(parent).push(folder);
    }
    return folder['Menu_Children'];
  }

  const order = Object.keys(folders);
  const place = ({ folder }: MenuEntry) => {
    const at = order.indexOf(folder.split('/')[0]);
    return at < 0 ? order.length : at;
  };
  const entries = allowedEntries(call).filter(({ hidden }) => !hidden);
  for (const entry of entries.sort((a, b) => place(a) - place(b))) childrenOf(entry.folder).push(leaf(entry));
  return sections;
}
