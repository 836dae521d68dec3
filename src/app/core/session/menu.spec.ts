/*
 * Checks how an address is matched to a menu entry and how an entry is turned into a route, on a
 * small menu held in memory. The expected ids are those passed to the builders, so they tell which
 * of several entries for one screen was chosen.
 */
import { describe, expect, it } from 'vitest';
import { AppMenu, findByUrl, findInMenu, MenuRow, routeOf } from './menu';

const node = (id: number, more: Partial<AppMenu> = {}): AppMenu => ({
  ZV_AppMenu_ID: id,
  ZV_AppMenu_UU: `uu-${id}`,
  Name: `Entry ${id}`,
  Menu_Children: [],
  ...more,
});
/**
 * Without a query, splitting leaves one empty piece; it is filtered out so that the entry has no
 * parameters at all.
 */
const screen = (id: number, url: string, query = ''): AppMenu =>
  node(id, {
    ZV_AppTrx: { ZV_AppTrx_ID: id, URL: `/#/app/${url}` },
    Parameters: query
      .split('&')
      .filter(Boolean)
      .map((pair) => {
        const [Value, DefaultValue] = pair.split('=');
        return { Value, DefaultValue };
      }),
  });

const menu: MenuRow[] = [
  {
    Menu: node(1, { Menu_Children: [node(2, { Menu_Children: [screen(3, 'aaa', 'Mode=A&Id=7'), screen(4, 'aaa')] })] }),
  },
  { Menu: { ...screen(5, 'bbb'), Menu_Children: [screen(6, 'below')] } },
  { Menu: node(7, { Menu_Children: [screen(8, 'ddd'), screen(9, 'ddd', 'Type=1'), screen(10, 'ddd', 'Type=16')] }) },
];

describe('menu look-ups', () => {
  // An exact match has to go first: "&Type=16" also contains "Type=1", and the last match wins, so
  // containment alone would give 10 instead of 9.
  it.each([
    ['/app/aaa', 4],
    ['/app/aaa?Mode=A&Id=7', 3],
    ['/app/aaa?Mode=B', undefined],
    ['/app/bbb', 5],
    ['/app/below', 6], // an entry below another screen's
    ['/app/ccc', undefined],
    ['/app/ddd', 8], // the first of three entries of one screen
    ['/app/ddd?Type=1', 9],
  ])('%s opens entry %s', (url, id) => expect(findByUrl(menu, url)?.ZV_AppMenu_ID).toBe(id));

  it('finds nodes at any depth, and nothing without a menu', () => {
    expect(findInMenu(menu, (n) => n.ZV_AppMenu_UU === 'uu-3')?.ZV_AppMenu_ID).toBe(3);
    expect(findInMenu(null, () => true)).toBeNull();
  });
});

describe('the route of an entry', () => {
  // Parameters are appended at the very end, so after "#part" they belong to the second fragment,
  // which is cut off together with them.
  it.each([
    ['/#/app/aaa', '', '/app/aaa'],
    [' /#/app/aaa ', 'Mode=A&Id=7', '/app/aaa?Mode=A&Id=7'],
    ['/#/app/aaa?Tab=2', 'Mode=A', '/app/aaa?Tab=2&Mode=A'],
    ['/#/app/aaa#part', 'Mode=', '/app/aaa'],
    ['https://elsewhere.example.com', '', null],
  ])('%s with parameters "%s" is %s', (url, query, route) => {
    const entry = { ...screen(1, '', query), ZV_AppTrx: { URL: url } };
    expect(routeOf(entry)).toBe(route);
  });

  it('is missing where a node only groups others', () => expect(routeOf(node(1))).toBeNull());
});
