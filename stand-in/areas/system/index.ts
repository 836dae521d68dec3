/*
 * Joins the parts of this folder into one area and adds two sample activities to the inbox. The
 * parts are merged by object spread, where the later one wins if two define the same name, so
 * their names must stay distinct.
 */
import { activity, type Area, t } from '../../area';
import { app } from './app';
import { chat } from './chat';
import { connections } from './connections';
import { files } from './files';
import { home } from './home';
import { inbox, menu, sections } from './menu';
import { notes } from './notes';
import { passwords } from './passwords';
import { people } from './people';
import { texts } from './texts';
import { workflow } from './workflow';

const hours = t('Hours of the team', 'Horas da equipe', 'Horas del equipo');

/** What the framework itself needs: the app, who is signed in, the menu, the home screen, notes and the inbox. */
export const system: Area = {
  system: { ...app, ...chat, ...people, ...passwords, ...menu, ...home, ...notes, ...workflow, ...files, ...texts },
  zv: connections,
  menu: [inbox],
  folders: sections,
  adds: {
    // These activities belong to no request, so the inbox also has entries that decided in life.ts
    // passes over. The index sets their age: 1000001 is from today, 1000002 from the day before.
    WFActivities: ({ daysAgo }) =>
      [1000001, 1000002].map((record, index) =>
        activity({
          to: 1000203,
          from: 1000202,
          table: 'ZV_WFExternal',
          record,
          kind: hours,
          documentNo: `H-${record}`,
          text: t(
            'Hours of last month, with "overtime" & travel',
            'Horas do mês passado, com "horas extras" & viagens',
            'Horas del mes pasado, con "horas extras" & viajes',
          ),
          created: daysAgo(index, 9),
        }),
      ),
  },
};
