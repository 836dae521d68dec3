import { computed, signal } from '@angular/core';
import { bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { TextKey } from '@core/texts/dictionaries';
import { SelectField } from '@forms/field';
import { Form } from '@forms/form';
import { entityList, Options } from '@forms/option-list';
import { PanelDefinition } from '@lists/filter-panel';
import { HandedPeriod } from './hand-over';

/** Form value of the screens that show a single period: its id in the business system. */
export interface PeriodChoice {
  period: string | null;
}

interface PeriodField {
  options: Options;
  label: TextKey;
  id?: string;
  kind?: 'native' | 'single';
}

/** The periods for which a closure period exists or can be created. */
export const closurePeriods = entityList('FilterClosurePeriodService', 'Value', 'Name');

/** The only option of a screen that was opened with a period. */
export const onlyPeriod = (period: HandedPeriod): Options<HandedPeriod> => ({
  rows: signal([period]),
  loading: signal(false),
  id: 'id',
  text: 'description',
});

const periodField = ({ id = 'select-period', kind = 'single', ...field }: PeriodField): SelectField<PeriodChoice> => ({
  ...field,
  id,
  kind,
  of: 'period',
  required: true,
  unsorted: true,
});

export const periodForm = (field: PeriodField) =>
  new Form<PeriodChoice>({ start: { period: null }, fields: [periodField(field)] });

/**
 * The filter panel for the hours of a single period. If a period was passed from another screen, it is searched for at once.
 */
export const periodPanel = (field: PeriodField, handed: HandedPeriod | null = null) =>
  ({
    panel: 'open',
    runs: handed ? ('on open' as const) : ('on search' as const),
    start: { period: handed && String(handed.id) },
    fields: [periodField(field)],
    cleared: (): PeriodChoice => ({ period: null }),
    ready: ({ period }: PeriodChoice) => !!period,
  }) satisfies PanelDefinition<PeriodChoice> & { runs: string };

/** The period of the rows that a list shows. The filter panel may already have another one selected. */
export function shownPeriod(
  list: { found(): { asked: PeriodChoice } | null; searching(): boolean; form: Form<PeriodChoice> },
  { rows, id, text }: Options,
) {
  const shown = computed(() => list.found()?.asked.period ?? null);
  const name = computed(() => String(rows().find((row) => String(row[id]) === shown())?.[text] ?? shown() ?? ''));
  const isChosen = computed(() => !!shown() && list.form.values().period === shown());
  return {
    name,
    /** Whether the panel has the same period selected. Only then can its hours be approved or paid. */
    isChosen,
    /**
     * Name of the shown period if another one is selected in the panel, so that the screen can point this out; otherwise null.
     */
    differing: computed(() => (shown() && !isChosen() && !list.searching() ? name() : null)),
  };
}

/** The download of a spreadsheet that the backend creates for the selected period. */
export const periodFile = (entity: string, name: string) => ({
  of: 'form' as const,
  request: ({ period }: PeriodChoice): Read => ({
    entity,
    query: filter(bare('PeriodId', period), text('FileType', 'XLS'), text('FileName', name)),
  }),
});
