/*
 * Defines a searchable list of workflow activities as data: its search fields, request, columns
 * and the way from answer to rows. The fields edit one set of search values that begins as
 * `start`; `request` turns these into a query, and `rows` takes the activities out of the answer.
 * `activityList` receives a callback for opening an activity and returns a function that needs the
 * list's `screen` to load the options of two fields.
 */
import { WFActivity } from '@core/backend/app-records';
import { activityQuery } from '@core/backend/app.service';
import { Read } from '@core/backend/read';
import { isHandheld } from '@core/platform/device';
import { formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { Define } from '@lists/list';
import { OptionList, plainOptions, yesOrNo } from '@forms/option-list';
import { codes } from '@lookups/references';

/**
 * The list runs on opening, so these values also make up the first search, which asks for
 * activities with `processed` 'false'. The hit limit is text, which `pages` turns into a number.
 * Both starting limits, 100 and 1000, must stay among the options of the field `hits`, because it
 * is required and has no empty entry.
 */
const start = () => ({
  types: [] as string[],
  processed: 'false' as string | null,
  states: [] as string[],
  createdFrom: null as Date | null,
  createdTo: null as Date | null,
  hits: isHandheld() ? '100' : '1000',
});
export type ActivitySearch = ReturnType<typeof start>;

export type Activities = { Activities: WFActivity[] }[];

const getWFActivityType = (): Read<{ Type: string; DisplayName: string }[]> => ({
  entity: 'WFActivityTypes',
  system: 'system',
});

/** The list of activities that wait for the user's decision, or that he has already decided on. */
export const activityList =
  (open: (activity: WFActivity) => void): Define<ActivitySearch, WFActivity, Activities> =>
  ({ screen }) => ({
    panel: 'collapsed',
    start,
    fields: [
      {
        kind: 'multiple',
        of: 'types',
        id: 'select-type',
        label: 'WORKFLOW.ACTIVITY_TYPE',
        options: new OptionList(screen, getWFActivityType, { id: 'Type', text: 'DisplayName' }).load(),
      },
      {
        kind: 'native',
        of: 'processed',
        id: 'processed',
        label: 'WORKFLOW.PROCESSED',
        options: yesOrNo(),
        unsorted: true,
        starOnly: true,
      },
      {
        kind: 'multiple',
        of: 'states',
        id: 'select-status',
        label: 'WORKFLOW.STATUS',
        options: codes('AD_WF_Activity', 'WFState')(screen),
      },
      {
        kind: 'dates',
        from: 'createdFrom',
        to: 'createdTo',
        labels: ['WORKFLOW.CREATED_FROM', 'WORKFLOW.CREATED_TO'],
      },
      {
        kind: 'native',
        of: 'hits',
        id: 'maxHits',
        label: 'WORKFLOW.MAX_RESULTS',
        options: plainOptions([100, 200, 300, 500, 800, 1000]),
        unsorted: true,
        noEmptyEntry: true,
        required: true,
      },
    ],
    runs: 'on open',
    // The two dates pass through different formatters, one for the start and one for the end of
    // the range, so they can't be swapped.
    request: ({ types, processed, states, createdFrom, createdTo, hits }) => ({
      entity: 'WFActivities',
      system: 'system',
      query: activityQuery({
        processed,
        maxHits: hits,
        createdFrom: formatDateFilterDayBegin(createdFrom),
        createdTo: formatDateFilterDayEnd(createdTo),
        states,
        types,
      }),
    }),
    // The activities are nested in the first element of the answer. An empty answer gives
    // undefined here instead of an error.
    rows: ([first]) => first?.Activities,
    columns: [
      { caption: 'WORKFLOW.DOCUMENT', field: 'Document_No' },
      { caption: 'WORKFLOW.ACTIVITY_TYPE', field: 'Table_Description', width: 110 },
      { caption: 'WORKFLOW.DESCRIPTION', field: 'Short_Description', width: 180 },
      { caption: 'WORKFLOW.PROCESSED', field: 'Processed', type: 'yes/no' },
      { caption: 'WORKFLOW.STATUS', field: 'Status_Name' },
      { caption: 'WORKFLOW.CREATED_BY', field: 'Created_By_Name', width: 115 },
      { caption: 'WORKFLOW.CREATED_AT', field: 'Created', type: 'day' },
      { caption: 'WORKFLOW.CHANGED_AT', field: 'Updated', type: 'day' },
    ],
    facets: ['Table_Description', 'Processed', 'Status_Name', 'Created_By_Name'],
    sort: { field: 'Created', order: 'desc' },
    pages: { hits: ({ hits }) => Number(hits) },
    file: {},
    open,
  });
