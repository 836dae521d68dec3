/** A node of the server's menu. A folder has children and no transaction. */
export interface AppMenu {
  ZV_AppMenu_ID: number;
  ZV_AppMenu_UU: string;
  Name: string;
  Description?: string | null;
  Help?: string | null;
  Icon?: string | null;
  ZV_IsSliderMenu?: boolean;
  Menu_Children: AppMenu[];
  ZV_AppTrx?: AppTransaction | null;
  Parameters?: MenuParameter[];
}

export interface AppTransaction {
  ZV_AppTrx_ID: number;
  /** "/#/app/" and the GUID of a route. */
  URL: string;
  Description?: string | null;
  Help?: string | null;
  Icon?: string | null;
  ZV_TextMaintenance?: string | null;
}

export interface MenuParameter {
  Value: string;
  DefaultValue: string;
  IsReadOnly?: boolean;
  IsDisplayed?: boolean;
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

/** A menu entry's address as its parameters write it: "&Mode=A&Id=7". */
export const parameterText = (node: AppMenu): string =>
  (node.Parameters ?? []).map(({ Value, DefaultValue }) => `&${Value}=${DefaultValue}`).join('');

/** The entry that opens an address. With a query only an entry with these parameters counts. */
export function findByUrl(rows: readonly MenuRow[] | null | undefined, url: string): AppMenu | null {
  const [path, query] = url.split('?');
  const opens = (node: AppMenu) => !!node.ZV_AppTrx;
  return findInMenu(
    rows,
    (node) => opens(node) && node.ZV_AppTrx!.URL.includes(path) && (!query || parameterText(node).includes(query)),
    opens,
  );
}
