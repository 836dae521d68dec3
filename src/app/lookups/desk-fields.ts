import { inject } from '@angular/core';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { SelectField } from '@forms/field';
import { fixedOptions, Options, plainOptions, someOf } from '@forms/option-list';
import { Category, LEVELS, onLevel } from './ticket-categories';
import { categoryList, processTypes } from './ticket-lists';

// Fields for filtering tickets, used by the ticket desks and their reports

type Level = (typeof LEVELS)[number];
export type Categories = { [name in `category${Level}`]: Category | null };

export const noCategories = Object.fromEntries(LEVELS.map((level) => [`category${level}`, null])) as Categories;

interface TypeAndCategories extends Categories {
  type: string | null;
  priority: string | null;
}

/** The backend's names of the only ticket types that the Brisvale desk handles. */
const DESK_TYPES = ['Incidente', 'Ticket'];

/** Field for the ticket type. It is hidden while there are no types to choose from. */
export const ticketTypeField = (types: Options) =>
  ({
    kind: 'native',
    of: 'type',
    id: 'processType',
    label: 'SUPPORT.TICKET_TYPE',
    options: types,
    shown: () => types.rows().length > 0,
  }) as const;

/** Field for one level of categories. It offers those that belong to the category chosen on the level above. */
export function categoryField<L extends Level>(categories: Options<Category>, level: L, above: () => Category | null) {
  const texts = inject(TextsService);
  return {
    kind: 'native',
    of: `category${level}`,
    holdsRow: true,
    id: `category${level}`,
    label: () => `${texts.translateLabel('SUPPORT.CATEGORY')} (${level})`,
    options: someOf(categories, (rows) => onLevel(rows, level, above())),
  } as const;
}

/**
 * Fields for a ticket type of the Brisvale desk, and for each level of its categories. Levels without categories are hidden.
 */
export function deskFields(screen: Screen, chosen: () => Categories, typeChanged?: () => void) {
  const types = someOf(processTypes(screen), (all) =>
    all.filter(({ description }) => DESK_TYPES.includes(description)),
  );
  const categories = categoryList(screen, true);
  const typeField: SelectField<TypeAndCategories> = {
    ...ticketTypeField(types),
    changed: ({ type }) => {
      typeChanged?.();
      categories.loadFor(type);
      return { ...noCategories, priority: null };
    },
  };
  const categoryFields = LEVELS.map((level, at): SelectField<Categories> => {
    // A search that was stored knows its categories only by their ids.
    const above = () => (at && categories.find(chosen()[`category${LEVELS[at - 1]}`]?.id)) || null;
    const field = categoryField(categories, level, above);
    return {
      ...field,
      shown: () => field.options.rows().length > 0,
      changed: () => Object.fromEntries(LEVELS.slice(level).map((below) => [`category${below}`, null])),
    };
  });
  return { typeField, categoryFields, categories };
}

/** Field for the priority. The dictionary has two versions of the texts, such as "Very High" and "1: Very high". */
export const priorityField = (
  names: 'SUPPORT_BRISVALE' | 'REPORT.SOFTWARE.CONSOLIDATED_TICKETS_REPORT' = 'SUPPORT_BRISVALE',
): SelectField<{ priority: string | null }> => ({
  kind: 'native',
  of: 'priority',
  id: 'priority',
  label: 'SUPPORT.PRIORITY',
  options: fixedOptions({
    1: `${names}.PRIORITY.VERY_HIGH`,
    2: `${names}.PRIORITY.HIGH`,
    3: `${names}.PRIORITY.MEDIUM`,
    4: `${names}.PRIORITY.LOW`,
  }),
  unsorted: true,
});

/** Field for the greatest number of tickets to find. */
export const hitsField = (counts: readonly number[]): SelectField<{ hits: string }> => ({
  kind: 'native',
  of: 'hits',
  id: 'maxHits',
  label: 'SUPPORT.MAX_RESULTS',
  options: plainOptions(counts),
  unsorted: true,
  noEmptyEntry: true,
  required: true,
});
