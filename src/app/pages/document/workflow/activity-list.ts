import { inject } from '@angular/core';
import { WFActivity } from '@core/backend/app-records';
import { activityQuery } from '@core/backend/app.service';
import { Read } from '@core/backend/read';
import { isHandheld } from '@core/platform/device';
import { TextsService } from '@core/texts/texts.service';
import { formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { Define } from '@lists/definition';
import { fixedOptions, OptionList, plainOptions } from '@forms/option-list';
import { codes } from '@lookups/references';
import { DateFormatPipe } from '@shared/format/date-format.pipe';

export interface ActivitySearch {
  types: string[];
  processed: string | null;
  states: string[];
  createdFrom: Date | null;
  createdTo: Date | null;
  hits: string;
}

/** An activity with what the table shows of it in words. */
export interface ListedActivity extends WFActivity {
  processed: string;
  created: string;
  created_Timestamp: number;
  updated: string;
  updated_Timestamp: number;
}

export type Activities = { Activities: WFActivity[] }[];

const getTypes = (): Read<{ Type: string; DisplayName: string }[]> => ({ entity: 'WFActivityTypes', system: 'system' });

/** What the backend has put before the user, to decide or decided already. */
export const activityList =
  (open: (activity: ListedActivity) => void): Define<ActivitySearch, ListedActivity, Activities> =>
  ({ screen }) => {
    const texts = inject(TextsService);
    const dates = inject(DateFormatPipe);
    return {
      panel: 'collapsed',
      start: {
        types: [],
        processed: 'false',
        states: [],
        createdFrom: null,
        createdTo: null,
        hits: isHandheld() ? '100' : '1000',
      },
      fields: [
        {
          kind: 'multiple',
          of: 'types',
          id: 'select-type',
          label: 'WORKFLOW.ACTIVITY_TYPE',
          options: new OptionList(screen, getTypes, { id: 'Type', text: 'DisplayName' }).load(),
        },
        {
          kind: 'native',
          of: 'processed',
          id: 'processed',
          label: 'WORKFLOW.PROCESSED',
          options: fixedOptions({ true: 'SYSTEM.YES', false: 'SYSTEM.NO' }),
          unsorted: true,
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
        },
      ],
      runs: 'on open',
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
      rows: ([first]) =>
        first?.Activities?.map((activity) => ({
          ...activity,
          processed: texts.translateLabel(activity.Processed ? 'SYSTEM.YES' : 'SYSTEM.NO'),
          created: dates.transform(activity.Created, 'day'),
          created_Timestamp: Date.parse(activity.Created),
          updated: dates.transform(activity.Updated, 'day'),
          updated_Timestamp: Date.parse(activity.Updated),
        })),
      none: 'NOTIFICATION.NO_WORKFLOW',
      columns: [
        { caption: 'WORKFLOW.DOCUMENT', field: 'Document_No' },
        { caption: 'WORKFLOW.ACTIVITY_TYPE', field: 'Table_Description', width: 110 },
        { caption: 'WORKFLOW.DESCRIPTION', field: 'Short_Description', width: 180 },
        { caption: 'WORKFLOW.PROCESSED', field: 'processed' },
        { caption: 'WORKFLOW.STATUS', field: 'Status_Name' },
        { caption: 'WORKFLOW.CREATED_BY', field: 'Created_By_Name', width: 115 },
        { caption: 'WORKFLOW.CREATED_AT', field: 'created', type: 'date' },
        { caption: 'WORKFLOW.CHANGED_AT', field: 'updated', type: 'date' },
      ],
      facets: ['Table_Description', 'processed', 'Status_Name', 'Created_By_Name'],
      sort: { field: 'created', order: 'desc' },
      pages: { hits: ({ hits }) => Number(hits) },
      file: { name: 'workflow' },
      open,
    };
  };
