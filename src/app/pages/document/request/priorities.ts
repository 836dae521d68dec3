import { mapRead } from '@core/backend/read';
import { getReferences } from '@core/backend/references';
import { Screen } from '@core/screen/screen';
import { OptionList } from '@forms/option-list';
import { Priority } from './request-records';

const getPriorities = () =>
  mapRead(getReferences('R_Request', 'Priority'), (codes) =>
    codes.map(({ Value, Name }) => ({ Id: Value, name: Name })).sort((a, b) => Number(b.Id) - Number(a.Id)),
  );

/** The priorities of requests, most urgent first. */
export const priorityList = (screen: Screen, loaded?: (rows: readonly Priority[]) => void): OptionList<Priority> =>
  new OptionList(screen, getPriorities, { id: 'Id', text: 'name', loaded });
