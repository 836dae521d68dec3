import { Category } from '@lookups/ticket-categories';
import { Path } from './category-path';

/** What a new ticket has to tell: just a text, how to reproduce the problem, or a short form of that. */
export type Details = 'none' | 'full' | 'short';

export interface Demands {
  /** For each level, whether a category must be chosen there. */
  required: boolean[];
  details: Details;
}

const detailed = ['ZN01', 'ZN02', 'ZP01'];

function detailsOf(type: string, [first, second, third]: (string | undefined)[]): Details {
  if (detailed.includes(type)) return 'full';
  if (type === 'ZR01') return first === 'ZREQ_MELHORIA' ? 'short' : 'none';
  if (type !== 'ZU01') return 'none';
  if (first === 'Z_GAR') return 'full';
  if (first !== 'Z_AMS') return 'none';
  if (second === 'Z_AMS_1' || second === 'Z_AMS_3') return 'full';
  return second === 'Z_AMS_2' && third === 'Z_AMS_2_2' ? 'short' : 'none';
}

/**
 * The levels from the third on that require a category if there are any to choose from. In one branch the fourth is required
 * only once the third is chosen.
 */
function deepLevels(type: string, [first, second, third]: (string | undefined)[]): number[] {
  if (type === 'ZN04') return [3, 4, 5, 6, 7];
  if (type !== 'ZU01' || first !== 'Z_AMS') return [];
  return second === 'Z_AMS_2' && third ? [3, 4] : [3];
}

/**
 * What must be filled in for a process type and its categories. The first two levels are required whenever they offer
 * something; the rest depends on rules that the desks have agreed on with their customers, and which know categories by their
 * codes.
 */
export function demandsOf(type: string | undefined, path: Path, offered: readonly (readonly Category[])[]): Demands {
  const codes = path.map((category) => category?.id);
  const deep = type ? deepLevels(type, codes) : [];
  return {
    required: offered.map((categories, i) => categories.length > 0 && (i < 2 || deep.includes(i + 1))),
    details: type ? detailsOf(type, codes) : 'none',
  };
}

/** Ids of the environments in which a problem can occur. Urgent tickets cannot name the development environment. */
export const environmentsFor = (type: string | undefined, priority: string | undefined): ('1' | '2' | '3')[] =>
  priority === '1' && ['ZN01', 'ZP01', 'ZN02', 'ZU01'].includes(type ?? '') ? ['2', '3'] : ['1', '2', '3'];
