import { AppMenu } from '@core/session/menu';

/** A node of the menu as the sidebar draws it. */
export interface MenuItem {
  node: AppMenu;
  parent: MenuItem | null;
  /** A leaf opens a screen, a slider a level of its own, a dropdown a list below itself. */
  kind: 'leaf' | 'slider' | 'dropdown';
  /** Its own icon, else that of its screen, else that of the nearest node above which has one. */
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

/** How many levels the sidebar needs, were every node on the way down a slider. */
export const menuDepth = (sections: readonly MenuItem[]): number =>
  sections.length ? Math.max(1, ...sections.map(steps)) : 0;

/** The dropdowns around an item on its level, outermost first. */
export function listsAround({ parent }: MenuItem): MenuItem[] {
  // A section is no dropdown, though it isn't marked as a slider either.
  return parent?.kind === 'dropdown' && parent.parent ? [...listsAround(parent), parent] : [];
}
