import { AppMenu } from '@core/session/menu';

/** A menu entry as the sidebar shows it. */
export interface MenuItem {
  node: AppMenu;
  parent: MenuItem | null;
  /** A leaf opens a screen, a slider opens a menu level of its own, and a dropdown opens a list below itself. */
  kind: 'leaf' | 'slider' | 'dropdown';
  /** The entry's own icon, or else that of its screen, or that of the nearest entry above that has one. */
  icon: string | null;
  items: MenuItem[];
}

export function menuTree(nodes: readonly AppMenu[], parent: MenuItem | null = null): MenuItem[] {
  return nodes.map((node) => {
    const children = node.Menu_Children ?? [];
    const ofScreen = children.length ? null : node.ZV_AppTrx?.ZV_Icon;
    const item: MenuItem = {
      node,
      parent,
      kind: children.length ? (node.ZV_IsSliderMenu ? 'slider' : 'dropdown') : 'leaf',
      icon: node.ZV_Icon || ofScreen || parent?.icon || null,
      items: [],
    };
    item.items = menuTree(children, item);
    return item;
  });
}

const steps = ({ items }: MenuItem): number => (items.length ? 1 + Math.max(...items.map(steps)) : 0);

/** Number of levels that the sidebar must provide, in case every entry with children is a slider. */
export const menuDepth = (sections: readonly MenuItem[]): number =>
  sections.length ? Math.max(1, ...sections.map(steps)) : 0;

/** The dropdowns on the same level that contain an item, from the outside in. */
export function listsAround({ parent }: MenuItem): MenuItem[] {
  // The sections at the top have the kind "dropdown" too, but they aren't.
  return parent?.kind === 'dropdown' && parent.parent ? [...listsAround(parent), parent] : [];
}
