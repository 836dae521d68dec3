import { areas } from '../../../stand-in/areas';
import { menuEntries } from '../../../stand-in/engine/menu';
import type { Visit } from '../visit';
import { figures } from './figures';
import { reports } from './reports';
import { work } from './work';

export const menu = menuEntries(Object.values(areas))
  .filter(({ hidden }) => !hidden)
  .map((entry) => ({
    ...entry,
    route: entry.parameters ? `${entry.route}?${new URLSearchParams(entry.parameters)}` : entry.route,
  }));

export const visits: Visit[] = [...work, ...reports, ...figures];

/** Who makes a visit: by default the first role that finds the screen in its menu. Null if nobody signs in. */
export const userOf = ({ who, route }: Visit) =>
  who === undefined ? (menu.find((entry) => entry.route === route)?.roles?.[0] ?? 'customer') : who;
