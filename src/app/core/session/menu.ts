/** An entry of the backend's menu. A folder has children and no transaction. */
export interface AppMenu {
  ZV_AppMenu_ID: number;
  ZV_AppMenu_UU: string;
  Name: string;
  Description?: string | null;
  Help?: string | null;
  /** CSS classes of the icon, such as "fas fa-user". */
  ZV_Icon?: string | null;
  ZV_ShowIsNew?: boolean;
  /** Whether the children open as a menu level of their own, not as a list below the entry. */
  ZV_IsSliderMenu?: boolean;
  /** Number of blank lines above the entry. */
  ZV_SkipLines?: number | null;
  Menu_Children: AppMenu[];
  ZV_AppTrx?: AppTransaction | null;
  Parameters?: MenuParameter[];
}

export interface AppTransaction {
  ZV_AppTrx_ID: number;
  /** The screen's address: "/#/app/" and the GUID of its route. */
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

/** What is needed to open a screen: a menu entry of the backend, or one that the portal adds. */
export interface MenuEntry {
  ZV_AppTrx?: Pick<AppTransaction, 'URL'> | null;
  Parameters?: MenuParameter[];
}

/** A row of the backend's answer for the menu; the menu is stored in the same form. */
export interface MenuRow {
  Menu: AppMenu;
}

/**
 * Finds the last entry that matches, in the order of the menu. It doesn't search below a match, nor below entries for which
 * `isLeaf` returns true.
 */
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

/** The route of a menu entry with its parameters, which aren't encoded; null if the entry opens nothing. */
export function routeOf({ ZV_AppTrx, Parameters }: MenuEntry): string | null {
  const url = (Parameters ?? []).reduce(
    (address, { Value, DefaultValue }) => `${address}${address.includes('?') ? '&' : '?'}${Value}=${DefaultValue}`,
    ZV_AppTrx?.URL?.trim() ?? '',
  );
  return url.split('#')[1] || null;
}

/** The parameters of a menu entry as they stand in its address: "&Mode=A&Id=7". */
const parameterText = (node: AppMenu): string =>
  (node.Parameters ?? []).map(({ Value, DefaultValue }) => `&${Value}=${DefaultValue}`).join('');

/**
 * Finds the menu entry that opens an address. Several entries may open one screen: the one with exactly the parameters of the
 * address goes first. Otherwise, if the address has a query, the entry must have it among its parameters.
 */
export function findByUrl(rows: readonly MenuRow[] | null | undefined, url: string): AppMenu | null {
  const [path, query] = url.split('?');
  const opens = (node: AppMenu) => !!node.ZV_AppTrx?.URL?.includes(path);
  const find = (matches: (parameters: string) => boolean) =>
    findInMenu(rows, (node) => opens(node) && matches(parameterText(node)), opens);
  return (
    find((parameters) => parameters === (query ? `&${query}` : '')) ??
    find((parameters) => !query || parameters.includes(query))
  );
}
