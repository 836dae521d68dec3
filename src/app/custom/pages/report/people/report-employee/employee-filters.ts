/*
 * Builds the filter panel of the employee report and keeps its list of collaborators in step with
 * the other choices. The option lists load one after another, then the collaborators, whose
 * request takes the filter values of that moment. Later a change in another field loads the
 * collaborators again and empties the chosen one, while the date fields do so only for a valid new
 * day. The state lives in the closure: the people list and the days last seen.
 */
import { tidied } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { TextKey } from '@core/texts/dictionaries';
import { isValidDate } from '@core/values/dates';
import { Field, SelectField } from '@forms/field';
import { entityList, fixedOptions, Options } from '@forms/option-list';
import { PanelDefinition } from '@lists/filter-panel';
import { companyNames } from '@lookups/staff';
import { COLLABORATOR, consultantUnits } from '@lookups/timesheets';
import { PeopleList } from '../people-list';
import { EMPLOYEE, HR } from './employee-columns';
import { Filter, getFilteredCollaborators, start } from './employee-reads';

const DAYS = ['hiredFrom', 'hiredTo', 'leftFrom', 'leftTo'] as const;
type Day = (typeof DAYS)[number];

/** The lists of options, in the order in which they are loaded. */
function listsOf(screen: Screen) {
  const later = { later: true };
  const list = (entity: string, id = 'fldValue', text = 'descr') => entityList(entity, id, text, tidied)(screen, later);
  return {
    companies: companyNames(screen, later),
    places: list('FilterCity', 'code', 'name'),
    statuses: list('FilterStatus', 'statusID', 'name'),
    groups: list('FilterWorkingGroup'),
    profiles: list('FilterProfile'),
    levels: list('FilterLevel'),
    seniorities: list('FilterSeniority'),
    roles: list('FilterRole'),
    modules: list('FilterModuleService'),
    departments: list('FilterDepartment', 'code', 'name'),
    units: consultantUnits(screen, later),
  };
}

/** The filter panel, in which every choice narrows the list of collaborators. */
export function employeeFilters(screen: Screen, values: () => Filter): PanelDefinition<Filter> {
  const lists = listsOf(screen);
  const people = new PeopleList(screen, getFilteredCollaborators, COLLABORATOR);
  // The units come last and may choose their only entry, so the values are read through a
  // function: with the single unit UN01 the first request already asks for that unit.
  people.loadAfter(Object.values(lists), values);

  const changed = (form: Filter) => {
    people.follow(form);
    // The chosen collaborator may not be in the narrowed list, so the choice is dropped.
    return { collaborator: null };
  };
  let days: Pick<Filter, Day> = start;
  /** Loads the collaborators again if a valid new date was chosen, but not if one was emptied or mistyped. */
  const dayChanged = (form: Filter) => {
    // Dates are compared as numbers, since separate Date objects for the same day are not
    // identical. A mistyped day becomes NaN, which differs from everything, so a valid day typed
    // after it counts as new.
    const chosen = DAYS.some((day) => isValidDate(form[day]) && Number(form[day]) !== Number(days[day]));
    // Remembered also when nothing is loaded: 31 January, emptied and entered again, then counts
    // as a new choice.
    days = form;
    return chosen ? changed(form) : undefined;
  };

  const select = (
    kind: 'native' | 'single',
    of: Exclude<keyof Filter, Day | 'statuses'>,
    label: TextKey,
    options: Options,
    more?: Pick<Partial<SelectField<Filter>>, 'id' | 'unsorted' | 'onlyEntry' | 'clearsOnlyEntry'>,
  ): Field<Filter> => ({ kind, of, id: of, label, options, changed, ...more });
  const dates = (from: Day, to: Day, ...labels: [TextKey, TextKey]): Field<Filter> => ({
    kind: 'dates',
    from,
    to,
    labels,
    anyOrder: true,
    changed: dayChanged,
  });
  // conditionsOf subtracts 1 from these values, so yes is sent as 1 and no as 0.
  const yesOrNo = fixedOptions([
    ['2', `${HR}.YES`],
    ['1', `${HR}.NO`],
  ]);

  return {
    panel: 'open',
    start,
    fields: [
      select('native', 'company', 'APP.COMPANY', lists.companies),
      select('native', 'placeOfWork', `${HR}.PLACE_WORK`, lists.places),
      select('native', 'allocable', `${EMPLOYEE}.ALLOCABLE`, yesOrNo, { unsorted: true }),
      { kind: 'multiple', of: 'statuses', id: 'status', label: 'APP.STATUS', options: lists.statuses, changed },
      select('native', 'workingGroup', `${HR}.WORKING_GROUP`, lists.groups),
      select('single', 'profile', `${EMPLOYEE}.PROFILE`, lists.profiles),
      select('native', 'level', `${EMPLOYEE}.LEVEL`, lists.levels),
      select('native', 'seniority', `${EMPLOYEE}.SENIORITY`, lists.seniorities),
      select('single', 'role', `${HR}.ROLE`, lists.roles),
      select('single', 'module', `${EMPLOYEE}.MODULE`, lists.modules),
      select('single', 'department', `${EMPLOYEE}.DEPARTMENT`, lists.departments),
      select('single', 'unit', `${EMPLOYEE}.BUSINESS_UNIT`, lists.units, {
        id: 'business-unit',
        onlyEntry: 'free',
        clearsOnlyEntry: true,
      }),
      { kind: 'single', of: 'collaborator', id: 'collaborator', label: `${HR}.COLLABORATOR`, options: people },
      dates('hiredFrom', 'hiredTo', `${EMPLOYEE}.STARTDATE`, `${EMPLOYEE}.ENDDATE`),
      dates('leftFrom', 'leftTo', `${EMPLOYEE}.TERMINATION_START_DATE`, `${EMPLOYEE}.TERMINATION_END_DATE`),
    ],
    cleared: () => {
      // Without this reset, choosing the same day again after clearing would look unchanged and
      // load nothing.
      days = start;
      people.follow(start);
      return start;
    },
    // loading() is true also while the lists before the collaborators load, so the panel is not
    // ready until the whole chain has ended.
    ready: () => !people.loading(),
    // A typed date takes effect when its field loses the focus. So the click on Search can itself start loading the
    // collaborators, which delays the search until they are there.
    tooEarly: (again) => people.loading() && !people.waits && people.whenEnded(again),
  };
}
