/*
 * Checks what menuTree, menuDepth, listsAround and searchList make of small menus put together by
 * the builders below. The tree tests share one menu and look its entries up by name, so a name
 * used twice there would yield only the first. The search tests pass plain menus, as searchList
 * works without the tree.
 */
import { ADDRESS } from '@core/addresses';
import { AppMenu } from '@core/session/menu';
import { describe, expect, it } from 'vitest';
import { listsAround, menuDepth, MenuItem, menuTree } from './menu-tree';
import { searchList } from './search-list';

let id = 0;
const node = (Name: string, more: Partial<AppMenu> = {}): AppMenu => ({
  ZV_AppMenu_ID: ++id,
  ZV_AppMenu_UU: Name,
  Name,
  Menu_Children: [],
  ...more,
});
const folder = (Name: string, ...Menu_Children: AppMenu[]): AppMenu => node(Name, { Menu_Children });
const slider = (Name: string, ...children: AppMenu[]): AppMenu => ({
  ...folder(Name, ...children),
  ZV_IsSliderMenu: true,
});
/**
 * The icon goes on the screen instead of the entry, so that menuTree has to fall back to it.
 */
const screen = (Name: string, route = Name, ZV_Icon: string | null = null): AppMenu =>
  node(Name, { ZV_AppTrx: { ZV_AppTrx_ID: ++id, URL: `/#/app/${route}`, ZV_Icon } });
const withIcon = (icon: string, menu: AppMenu): AppMenu => ({ ...menu, ZV_Icon: icon });

const find = (items: MenuItem[], name: string): MenuItem =>
  items.flatMap((item) => (item.node.Name === name ? item : (find(item.items, name) ?? []))).at(0)!;

describe('menu tree', () => {
  // A section without entries still takes one level. In the last case A, B and C each add one step
  // above x and D adds none, so the maximum is 3.
  it.each([
    ['nothing', [], 0],
    ['a section alone', [folder('A')], 1],
    ['entries only', [folder('A', screen('x'), screen('y'))], 1],
    ['a slider in a slider', [folder('A', slider('B', slider('C', screen('x')))), folder('D')], 3],
  ])('%s takes %s levels', (_, menu, depth) => expect(menuDepth(menuTree(menu))).toBe(depth));

  const menu = menuTree([
    withIcon(
      'section',
      folder(
        'A',
        screen('plain'),
        screen('of its screen', 'x', 'screen'),
        slider('slider', slider('inner', screen('deep'))),
        withIcon('list', folder('outer list', folder('inner list', screen('listed')))),
      ),
    ),
    folder('B', screen('bare')),
  ]);

  it.each([
    ['plain', 'section'],
    ['of its screen', 'screen'],
    ['deep', 'section'],
    ['listed', 'list'],
    ['bare', null],
  ])('the icon of "%s" is %s', (name, icon) => expect(find(menu, name).icon).toBe(icon));

  // The parent of "plain" is a section and that of "deep" is a slider; either ends the walk
  // upwards at once.
  it.each([
    ['plain', []],
    ['deep', []],
    ['listed', ['outer list', 'inner list']],
  ])('around "%s" are the lists %o', (name, lists) =>
    expect(listsAround(find(menu, name)).map((list) => list.node.Name)).toEqual(lists),
  );
});

describe('menu search', () => {
  const found = (menu: AppMenu[] | null, workflow = false) => searchList(menu, workflow, (key) => key);

  it('lists every screen once with the way to it, sections left out, and the pages that everybody has', () => {
    const reports = withIcon('chart', folder('Reports', { ...screen('Aging'), Description: 'Old tickets' }));
    const again = screen('Again', 'Aging');
    // Its URL is that of "Aging" too, but the parameter sets it apart: "again" is dropped, and
    // this is the second result.
    const other = { ...again, Parameters: [{ Value: 'Mode', DefaultValue: 'B' }] };
    const list = found([folder('Section', reports, again, other)]);
    expect(list.map(({ breadCrumb, menuIcon }) => [breadCrumb, menuIcon]).slice(0, 3)).toEqual([
      ['Reports > Aging', 'chart'],
      ['Again', null],
      ['PROFILE.NAVIGATION', 'fas fa-user'],
    ]);
    expect(list).toHaveLength(6);
    // The two blanks at the end come from the screen's missing name and description, which are
    // joined as empty texts.
    expect(list[0].allOptions).toMatch(/^Old tickets {173}Aging Old tickets {2}$/);
  });

  it('offers the inbox to those who may use it, also without a menu', () => {
    expect(found(null)).toEqual([]);
    expect(found(null, true).map(({ breadCrumb }) => breadCrumb)).toEqual(['NOTIFICATION.WORKFLOW']);
    // An empty menu still brings the four fixed pages beside the inbox; null brings none of them.
    expect(found([], true)).toHaveLength(5);
    const inbox = folder('Section', screen('Inbox', ADDRESS.inbox.replace('/app/', '')));
    expect(found([inbox], true).map(({ breadCrumb }) => breadCrumb)).toContain('Inbox');
  });
});
