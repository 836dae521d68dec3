/** A category of tickets; `parent` is the `guid` of the one above. Lists and hand-offs keep it in this form. */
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

/** What can be chosen on a level: on the first all of it, below only what belongs to the choice above. */
export const onLevel = (categories: readonly Category[], level: number, above: Category | null): Category[] =>
  categories.filter((each) => each.level === level && (level === 1 || (!!above && each.parent === above.guid)));
