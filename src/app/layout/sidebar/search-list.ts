import { ADDRESS } from '@core/addresses';
import { AppMenu, MenuEntry, routeOf } from '@core/session/menu';
import { TextKey } from '@core/texts/dictionaries';

/** An entry in the results of the menu search. */
export interface SearchMenuItem extends MenuEntry {
  /** The text in which the search looks. */
  allOptions: string;
  menuIcon: string | null;
  /** The path to the entry without its section, such as "Reports > Aging". */
  breadCrumb: string;
  Description: string;
}

// When the user selects an entry, its text appears in the search box for a moment. These blanks push everything but its first
// part out of sight.
const outOfSight = ' '.repeat(173);

function ofMenu(nodes: readonly AppMenu[], icon: string | null = null, path = ''): SearchMenuItem[] {
  return nodes.flatMap((node) => {
    const { ZV_AppTrx: screen, Description, Parameters } = node;
    const menuIcon = node.ZV_Icon || icon;
    const breadCrumb = path ? `${path} > ${node.Name ?? ''}` : (node.Name ?? '');
    const words = [node.Name, Description, screen?.Name, screen?.Description].map((text) => text ?? '').join(' ');
    const allOptions = `${Description ?? ''}${outOfSight}${words}`;
    const own = { ZV_AppTrx: screen, Parameters, Description: Description ?? '', menuIcon, breadCrumb, allOptions };
    return [...(screen ? [own] : []), ...ofMenu(node.Menu_Children ?? [], menuIcon, breadCrumb)];
  });
}

/**
 * All screens that the search offers. If several entries have the same address, only the first one is offered. The inbox is an
 * exception: the menu may call it by another name than the bell, and users look for both.
 */
export function searchList(
  sections: readonly AppMenu[] | null,
  workflow: boolean,
  text: (key: TextKey) => string,
): SearchMenuItem[] {
  const page = (name: TextKey, description: TextKey, menuIcon: string, route: string): SearchMenuItem => ({
    ZV_AppTrx: { URL: `/#${route}` },
    breadCrumb: text(name),
    Description: text(description),
    allOptions: `${text(name)} ${text(description)}${outOfSight}`,
    menuIcon,
  });
  const inbox = page('NOTIFICATION.WORKFLOW', 'NOTIFICATION.WORKFLOW_TITLE', 'fas fa-users', ADDRESS.inbox);
  const items = [
    ...(sections ?? []).flatMap((section) => ofMenu(section.Menu_Children ?? [])),
    ...(sections
      ? [
          page('PROFILE.NAVIGATION', 'PROFILE.TITLE', 'fas fa-user', ADDRESS.profile),
          page('APP.HELP.HELP_NAVIGATION', 'APP.HELP.HELP_TITLE', 'fas fa-life-ring', ADDRESS.help),
          page('APP.HELP.FEEDBACK_NAVIGATION', 'APP.HELP.FEEDBACK_TITLE', 'fas fa-comment', ADDRESS.feedback),
          page('APP.HELP.ABOUT_NAVIGATION', 'APP.HELP.ABOUT_TITLE', 'fas fa-question-circle', ADDRESS.about),
        ]
      : []),
  ];
  const byRoute = new Map(items.toReversed().map((item) => [routeOf(item), item]));
  return [...(workflow ? [inbox] : []), ...items.filter((item) => byRoute.get(routeOf(item)) === item)];
}
