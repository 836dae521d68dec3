import { computed, signal } from '@angular/core';
import { bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { TextKey } from '@core/texts/dictionaries';
import { SelectField } from '@forms/field';
import { Form } from '@forms/form';
import { lookup, Options } from '@forms/option-list';
import { PanelDefinition } from '@lists/filter-panel';
import { HandedPeriod } from './hand-over';

/** What the screens of one period ask for: its id in the business system. */
export interface PeriodChoice {
  period: string | null;
}

interface PeriodField {
  options: Options & { failed?: () => boolean };
  label: TextKey;
  id?: string;
  kind?: 'native' | 'single';
}

/** The periods for which a closure period can be opened, or has been. */
export const closurePeriods = lookup(
  (): Read<{ Value: number; Name: string }[]> => ({ entity: 'FilterClosurePeriodService' }),
  { id: 'Value', text: 'Name' },
);

/** A screen that was opened with a period offers no other. */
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

/** The filter panel of a list that shows one period; a handed one is listed at once. */
export const periodPanel = (field: PeriodField, handed: HandedPeriod | null = null) =>
  ({
    panel: 'open',
    runs: handed ? ('on open' as const) : ('on search' as const),
    start: { period: handed && String(handed.id) },
    fields: [periodField(field)],
    cleared: (): PeriodChoice => ({ period: null }),
    // Search asks again for a list that has failed.
    ready: ({ period }: PeriodChoice) => !!period || !!field.options.failed?.(),
  }) satisfies PanelDefinition<PeriodChoice> & { runs: string };

/** Whose hours a list shows. The panel above may name another period already. */
export function shownPeriod(
  list: { found(): { asked: PeriodChoice } | null; searching(): boolean; form: Form<PeriodChoice> },
  { rows, id, text }: Options,
) {
  const shown = computed(() => list.found()?.asked.period ?? null);
  const name = computed(() => String(rows().find((row) => String(row[id]) === shown())?.[text] ?? shown() ?? ''));
  const isChosen = computed(() => !!shown() && list.form.values().period === shown());
  return {
    name,
    /** Only then can its hours be approved or paid. */
    isChosen,
    /** The name to tell, while the panel says something else. */
    differing: computed(() => (shown() && !isChosen() && !list.searching() ? name() : null)),
  };
}

/** The backend's spreadsheet of the whole period that the form names. */
export const periodFile = (entity: string, name: string) => ({
  of: 'form' as const,
  request: ({ period }: PeriodChoice): Read => ({
    entity,
    query: filter(bare('PeriodId', period), text('FileType', 'XLS'), text('FileName', name)),
  }),
});
