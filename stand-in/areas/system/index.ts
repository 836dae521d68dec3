import type { Area } from '../../area';
import { app } from './app';
import { menu, sections } from './menu';
import { people } from './people';

/** What the framework itself needs: the app, who is signed in, the menu. */
export const system: Area = {
  system: { ...app, ...people, ...menu },
  folders: sections,
};
