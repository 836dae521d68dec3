/*
 * Defines the list of ratings for the Brisvale desk: its form, search, file and the filter stored
 * for the way back from a ticket. A search first passes through `fillDates`, then
 * `getListReportRating` asks for a limited number of tickets, and `rows` takes them from the first
 * record of the answer. The file has a request of its own with fewer conditions, and `isFileWider`
 * tells whether the search used any that it lacks.
 */
import { inject } from '@angular/core';
import { filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { isHandheld } from '@core/platform/device';
import { TextsService } from '@core/texts/texts.service';
import { Define } from '@lists/list';
import { dayBegin, filterList } from '@lists/ticket-navigation';
import { deskFields, hitsField, priorityField } from '@lookups/desk-fields';
import { LEVELS } from '@lookups/ticket-categories';
import { Column } from '@shared/table/table-column';
import { PAGE_SIZES } from '@shared/table/table-settings';
import {
  DeskFilter,
  DeskRating,
  DeskRatings,
  fillDates,
  getListReportRating,
  noDeskFilter,
  processorField,
} from '../ratings/desk-ratings';
import {
  gradeColumns,
  gradeFields,
  gradesInOrder,
  noRatingFilter,
  originColumns,
  RATING,
  ratingClauses,
  singlePage,
  storedRatingFilter,
  ticketColumns,
} from '../ratings/grades';

/**
 * Makes one entry per category level: for level 1, `CAT01` holds the id of `category1`. A category
 * that is read back has nothing but its id, which is all that the request needs.
 */
const storedCategories = LEVELS.map((level) => [
  `CAT0${level}`,
  {
    write: (form: DeskFilter) => form[`category${level}`]?.id,
    read: (id?: string) => ({ [`category${level}`]: id ? { id } : null }),
  },
]);

/**
 * The form holds the hits as text but they are stored as a number, so "100" is written as 100 and
 * read back as "100". `PAGE` is written as 0 and has no `read`, so it sets nothing in the form.
 */
export const stored = filterList<DeskFilter>(noDeskFilter, {
  ...storedRatingFilter,
  SELECTED_HITS: { write: ({ hits }) => Number(hits), read: (hits) => (hits ? { hits: String(hits) } : {}) },
  PAGE: { write: () => 0 },
  ...(Object.fromEntries(storedCategories) as object),
  CHANGED_AT_FROM: dayBegin('changedFrom'),
  CHANGED_AT_TO: dayBegin('changedTo'),
  PRIORITY: 'priority',
  PROCESSOR: {
    write: ({ processor }) => processor?.PARTNER,
    read: (PARTNER) => ({ processor: PARTNER ? { PARTNER } : null }),
  },
});

/** Whether the file holds more than was searched for: it can't be narrowed by these values. */
export const isFileWider = ({ changedFrom, changedTo, priority, processor, ...form }: DeskFilter): boolean =>
  [changedFrom, changedTo, priority, processor, ...LEVELS.map((level) => form[`category${level}`])].some(Boolean);

/**
 * Sends only the conditions from `ratingClauses`. If a further one is added here, `isFileWider`
 * must stop counting its value.
 */
export const getReportRatingDownload = (form: DeskFilter): Read => ({
  entity: 'SupportRatingDownload',
  query: filter(ratingClauses(form)),
});

const HANDHELD_HITS = 10;

export const brisvaleRatings: Define<DeskFilter, DeskRating, DeskRatings> = (list) => {
  const { screen } = list;
  // `inject` works only in an injection context, so this definition has to run in one, such as a
  // component's field initialiser.
  const texts = inject(TextsService);
  const desk = deskFields(
    screen,
    () => list.form.values(),
    () => screen.alerts.set([]),
  );
  // Place 2 gives the field `Processor2_Name` and the translated caption followed by 2. The
  // caption is a function, so the text is looked up when it is needed.
  const furtherProcessors = ([2, 3, 4, 5] as const).map((place): Column<DeskRating> => ({
    caption: () => `${texts.translateLabel(`${RATING}.PROCESSOR_NAME`)} ${place}`,
    field: `Processor${place}_Name`,
    optional: true,
  }));
  return {
    panel: 'collapsed',
    start: { ...noDeskFilter, hits: String(isHandheld() ? HANDHELD_HITS : 1000) },
    // Only the values in `noRatingFilter` are reset, so the categories, priority, processor and
    // hits keep theirs.
    cleared: (form) => ({ ...form, ...noRatingFilter }),
    fields: [
      { kind: 'text', of: 'number', id: 'ticketNumber', label: 'SUPPORT.TICKET_NUMBER' },
      desk.typeField,
      processorField(screen),
      priorityField('REPORT.SOFTWARE.CONSOLIDATED_TICKETS_REPORT'),
      {
        kind: 'dates',
        from: 'from',
        to: 'to',
        labels: ['SUPPORT.CREATED_AT_FROM', 'SUPPORT.CREATED_AT_TO'],
        anyOrder: true,
      },
      {
        kind: 'dates',
        from: 'changedFrom',
        to: 'changedTo',
        labels: ['SUPPORT.CHANGED_AT_FROM', 'SUPPORT.CHANGED_AT_TO'],
        anyOrder: true,
      },
      ...desk.categoryFields,
      hitsField(isHandheld() ? [HANDHELD_HITS, ...PAGE_SIZES] : PAGE_SIZES),
      ...gradeFields(),
    ],
    rules: [gradesInOrder],
    runs: 'on open',
    searchWhileLoading: true,
    beforeSearch: fillDates(() => list.form),
    // The hits handed over by the list win over those in the form, and become text because
    // `DeskFilter` holds them so.
    request: (form, { hits }) => getListReportRating({ ...form, hits: String(hits) }),
    // `Itens` may be null, so it is used only if `Total_Records` isn't 0. Otherwise, and for an
    // empty answer, the table gets no rows.
    rows: ([first]) => (first?.Total_Records ? first.Itens : []),
    columns: [
      ...ticketColumns,
      ...originColumns,
      { caption: `${RATING}.PROCESS_TYPE`, field: 'Process_Type' },
      { caption: `${RATING}.PROCESSOR_NAME`, field: 'Processor_Name' },
      ...furtherProcessors,
      ...gradeColumns,
    ],
    facets: ['Client', 'Category', 'User_Created_Name', 'Processor_Name', 'Process_Type'],
    sort: { field: 'Client', order: 'desc' },
    ...singlePage,
    pages: { by: 'server', hits: ({ hits }) => Number(hits) },
    file: { of: 'last search', request: getReportRatingDownload },
    tickets: { number: 'Document_No', stored, loadLists: ({ type }) => desk.categories.loadFor(type) },
  };
};
