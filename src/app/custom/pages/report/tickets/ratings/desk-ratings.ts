import { bare, filter, top } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { formatDateFilterDayBegin } from '@core/values/dates';
import { SelectField } from '@forms/field';
import { Form } from '@forms/form';
import { lookup } from '@forms/option-list';
import { noCategories } from '@lookups/desk-fields';
import { LEVELS } from '@lookups/ticket-categories';
import { noRatingFilter, RatedTicket, ratingClauses } from './grades';
import { RatingCounts } from './rating-summary';

// Filters and requests for the ratings of the Brisvale desk, which its ratings report and its KPI page share.

export interface Processor {
  PARTNER: string;
  SUSER_RESPONSAVEL?: string;
  NOME?: string;
}

export const noDeskFilter = {
  ...noRatingFilter,
  ...noCategories,
  changedFrom: null as Date | null,
  changedTo: null as Date | null,
  priority: null as string | null,
  processor: null as Processor | null,
  hits: '100',
};
export type DeskFilter = typeof noDeskFilter;

export type DeskRating = RatedTicket & Partial<Record<`Processor${2 | 3 | 4 | 5}_Name`, string | null>>;

/** The counts cover all matching tickets, while `Itens` holds only as many as were requested. */
export type DeskRatings = (RatingCounts & { Itens: DeskRating[] | null })[];

export const getListReportRating = (form: DeskFilter): Read<DeskRatings> => ({
  entity: 'SupportRatingReportBrisvale',
  query: [
    ...filter(
      ratingClauses(form),
      LEVELS.map((level) => bare(`Filter_Cat0${level}`, form[`category${level}`]?.id)),
      bare('Filter_Changed_From', formatDateFilterDayBegin(form.changedFrom)),
      bare('Filter_Changed_To', formatDateFilterDayBegin(form.changedTo)),
      bare('Filter_Priority', form.priority),
      bare('Filter_Partner', form.processor?.PARTNER),
    ),
    ...top(form.hits),
  ],
});

const getDashTeam = (): Read<Processor[]> => ({ entity: 'DashTeamService', timeout: 120_000 });

export const processorField = (screen: Screen): SelectField<DeskFilter> => ({
  kind: 'native',
  of: 'processor',
  holdsRow: true,
  id: 'processor',
  label: 'REPORT.SOFTWARE.BRISVALE_KPIS.PROCESSOR',
  options: lookup(getDashTeam, { id: 'PARTNER', text: 'NOME' })(screen),
});

/**
 * From the same day of last month until today. If last month had no such day, it runs over into this month: on 31 May the range
 * begins on 1 May.
 */
export const lastMonth = (now = new Date()) => ({
  from: new Date(now.getFullYear(), now.getMonth() - 1, now.getDate()),
  to: new Date(now.getFullYear(), now.getMonth(), now.getDate()),
});

/**
 * For a panel's `beforeSearch`: fills empty dates of creation with those of the last month, so that users see them in the form.
 */
export const fillDates = (form: () => Form<DeskFilter>) => (goOn: () => void) => {
  const [{ from, to }, usual] = [form().values(), lastMonth()];
  form().set({ from: from ?? usual.from, to: to ?? usual.to });
  goOn();
};
