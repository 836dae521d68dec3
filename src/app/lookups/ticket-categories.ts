/** A ticket category. `parent` is the `guid` of the category above. */
export interface Category {
  id: string;
  level: number;
  description: string;
  aspId: string;
  guid: string;
  parent: string | null;
}

export const LEVELS = [1, 2, 3, 4, 5, 6, 7] as const;

export interface CategoryRecord {
  Category_ID: string;
  Level: number;
  Category_Description: string;
  Asp_ID: string;
  Category_Guid: string;
  Parent: string | null;
}

export const toCategory = (row: CategoryRecord): Category => ({
  id: row.Category_ID,
  level: row.Level,
  description: row.Category_Description,
  aspId: row.Asp_ID,
  guid: row.Category_Guid,
  parent: row.Parent,
});

/**
 * The categories that can be chosen on a level: all of the first level, and on the others those below the category chosen
 * above.
 */
export const onLevel = (categories: readonly Category[], level: number, above: Category | null): Category[] =>
  categories.filter((each) => each.level === level && (level === 1 || (!!above && each.parent === above.guid)));
