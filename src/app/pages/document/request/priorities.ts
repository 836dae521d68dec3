import { Answer } from '@core/backend/answer';
import { filter, text } from '@core/backend/query';
import { Screen } from '@core/screen/screen';
import { OptionList } from '@forms/option-list';
import { Read } from '@core/backend/read';
import { Priority } from './request-records';

const getPriorities = (): Read<{ Value: string; Name: string }[]> => ({
  entity: 'CReferenceLists',
  system: 'system',
  query: filter(text('ColumnName', 'Priority'), text('TableName', 'R_Request')),
});

/** The priorities of requests, the most urgent first. */
export const priorityList = (screen: Screen, loaded?: (rows: readonly Priority[]) => void): OptionList<Priority> =>
  new OptionList(screen, getPriorities, {
    id: 'Id',
    text: 'name',
    rows: ({ value }: Answer<{ Value: string; Name: string }[]>) =>
      value?.map(({ Value, Name }) => ({ Id: Value, name: Name })).sort((a, b) => Number(b.Id) - Number(a.Id)),
    loaded,
  });
