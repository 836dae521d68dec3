import { Category, LEVELS, onLevel } from '@lookups/ticket-categories';

/** The chosen category of each of the seven levels, from the top. */
export type Path = readonly (Category | null)[];

export const NOWHERE: Path = LEVELS.map(() => null);

/** The path after a choice on one level. The levels below are emptied, because their categories belong to another branch. */
export const choose = (path: Path, level: number, category: Category | null): Path =>
  path.map((chosen, i) => (i < level - 1 ? chosen : i === level - 1 ? category : null));

/** The path down to a category, or `NOWHERE` if there is none with that id. */
export function pathTo(categories: readonly Category[], id: string | null | undefined): Path {
  const path = [...NOWHERE];
  let at = categories.find((category) => category.id === id);
  while (at && !path[at.level - 1]) {
    const { level, parent } = at;
    path[level - 1] = at;
    at = categories.find(({ guid }) => guid === parent);
  }
  return path;
}

/** The categories to choose from on each level: those that belong to the choice on the level above. */
export const offers = (categories: readonly Category[], path: Path): Category[][] =>
  LEVELS.map((level) => onLevel(categories, level, path[level - 2] ?? null));

/**
 * Like `offers`, but below the first level only the path itself can be chosen. This is for tickets whose category can't be
 * changed.
 */
export const offersOnly = (categories: readonly Category[], path: Path): Category[][] =>
  LEVELS.map((level) =>
    level === 1 ? onLevel(categories, 1, null) : [path[level - 1]].filter((each) => each !== null),
  );

export const deepest = (path: Path): Category | null => path.findLast((category) => category) ?? null;
