import { Category, LEVELS, onLevel } from '@lookups/ticket-categories';

/** The chosen category of each of the seven levels, from the top. */
export type Path = readonly (Category | null)[];

export const NOWHERE: Path = LEVELS.map(() => null);

/** A choice on one level; what was chosen below belongs to another branch. */
export const choose = (path: Path, level: number, category: Category | null): Path =>
  path.map((chosen, i) => (i < level - 1 ? chosen : i === level - 1 ? category : null));

/** The path down to a category; nowhere when there is none with that id. */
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

/** What each level offers: what belongs to the choice above it. */
export const offers = (categories: readonly Category[], path: Path): Category[][] =>
  LEVELS.map((level) => onLevel(categories, level, path[level - 2] ?? null));

/** Only the path itself below the first level, for a ticket whose category cannot be changed. */
export const offersOnly = (categories: readonly Category[], path: Path): Category[][] =>
  LEVELS.map((level) =>
    level === 1 ? onLevel(categories, 1, null) : [path[level - 1]].filter((each) => each !== null),
  );

export const deepest = (path: Path): Category | null => path.findLast((category) => category) ?? null;
