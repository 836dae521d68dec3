/** A node of the server's menu. A folder has children and no transaction. */
export interface AppMenu {
  ZV_AppMenu_ID: number;
  ZV_AppMenu_UU: string;
  Name: string;
  Description?: string | null;
  Help?: string | null;
  /** Classes of the icon font: "fas fa-user". */
  ZV_Icon?: string | null;
  ZV_ShowIsNew?: boolean;
  /** Children open as a level of their own instead of a list below the entry. */
  ZV_IsSliderMenu?: boolean;
  /** Blank lines above the entry. */
  ZV_SkipLines?: number | null;
  Menu_Children: AppMenu[];
  ZV_AppTrx?: AppTransaction | null;
  Parameters?: MenuParameter[];
}

export interface AppTransaction {
  ZV_AppTrx_ID: number;
  /** "/#/app/" and the GUID of a route. */
  URL: string;
  Name?: string | null;
  Description?: string | null;
  Help?: string | null;
  ZV_Icon?: string | null;
  ZV_TextMaintenance?: string | null;
}

export interface MenuParameter {
  Value: string;
  DefaultValue: string;
  IsReadOnly?: boolean;
  IsDisplayed?: boolean;
}

/** What it takes to open a screen: a node of the menu, or an entry that the portal adds itself. */
export interface MenuEntry {
  ZV_AppTrx?: Pick<AppTransaction, 'URL'> | null;
  Parameters?: MenuParameter[];
}

/** A row of the backend's menu answer, and of the stored menu. */
export interface MenuRow {
  Menu: AppMenu;
}

/** The last node in menu order that matches. What stands below a match, or below any node that `isLeaf` says ends a branch, is not looked at. */
export function findInMenu(
  rows: readonly MenuRow[] | null | undefined,
  matches: (node: AppMenu) => boolean,
  isLeaf: (node: AppMenu) => boolean = () => false,
): AppMenu | null {
  let found: AppMenu | null = null;
  const walk = (node: AppMenu): void => {
    if (matches(node)) found = node;
    else if (!isLeaf(node)) node.Menu_Children?.forEach(walk);
  };
  (rows ?? []).forEach((row) => walk(row.Menu));
  return found;
}

/** The route of an entry with its parameters, written as the backend gives them; null when it opens nothing. */
export function routeOf({ ZV_AppTrx, Parameters }: MenuEntry): string | null {
  const url = (Parameters ?? []).reduce(
    (address, { Value, DefaultValue }) => `${address}${address.includes('?') ? '&' : '?'}${Value}=${DefaultValue}`,
    ZV_AppTrx?.URL?.trim() ?? '',
  );
  return url.split('#')[1] || null;
}

/** A menu entry's address as its parameters write it: "&Mode=A&Id=7". */
const parameterText = (node: AppMenu): string =>
  (node.Parameters ?? []).map(({ Value, DefaultValue }) => `&${Value}=${DefaultValue}`).join('');

/** The entry that opens an address. With a query only an entry with these parameters counts. */
export function findByUrl(rows: readonly MenuRow[] | null | undefined, url: string): AppMenu | null {
  const [path, query] = url.split('?');
  const opens = (node: AppMenu) => !!node.ZV_AppTrx?.URL?.includes(path);
  return findInMenu(rows, (node) => opens(node) && (!query || parameterText(node).includes(query)), opens);
}
