/*
 * Turns the backend's codes for priorities into a list of options, sorted as they arrive.
 */
import { mapRead } from '@core/backend/read';
import { getReferences, Reference } from '@core/backend/references';
import { Screen } from '@core/screen/screen';
import { OptionList } from '@forms/option-list';

/**
 * Compared as numbers: '10' comes before '9', which it wouldn't as text.
 */
const getPriorities = () =>
  mapRead(getReferences('R_Request', 'Priority'), (codes) => codes.sort((a, b) => Number(b.Value) - Number(a.Value)));

/** The priorities of requests, most urgent first. */
export const priorityList = (screen: Screen, loaded?: () => void): OptionList<Reference> =>
  new OptionList(screen, getPriorities, { id: 'Value', text: 'Name', loaded });
