/*
 * Defines the time tracking report: its filter form with eight option lists, the requests and the
 * table. The lists are created first and then loaded in turn, the projects last, because their
 * request is made from the choices in the form. A change of project unit, customer, project type
 * or manager empties the chosen project and has the projects loaded again. Clearing the form loads
 * the last four lists again and restores the start values.
 */
import { inject } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { fixedOptions, loadInTurn, OptionList } from '@forms/option-list';
import { Define } from '@lists/list';
import { pageRecord } from '@lists/page';
import { customersByCode } from '@lookups/customers';
import { consultantStatuses } from '@lookups/timesheets';
import { projectManagers } from '../resource-reports';
import {
  appointers,
  getDownloadReport,
  getProject,
  getReportAppointments,
  projectTypes,
  projectUnits,
  start,
  TimeTrackingFilter,
  TimeTrackingReportPage,
} from './time-tracking-reads';
import { ENTRY, injectTimeTrackingTable, TimeTrackingRow } from './time-tracking-table';

export const timeTrackingReport: Define<TimeTrackingFilter, TimeTrackingRow, TimeTrackingReportPage> = (list) => {
  const { screen } = list;
  // `inject` works here because the definition runs while its `List` is created in an initialiser
  // of the component.
  screen.msgs.set([{ type: 'I', text: inject(TextsService).translateLabel(`${ENTRY}.TIMEOUT_MSG`) }]);

  // With `later` a list doesn't load on creation but waits for `loadInTurn` below.
  const inTurn = { later: true, messages: true };
  const collaboratorUnits = projectUnits(screen, inTurn);
  const statuses = consultantStatuses(screen, inTurn);
  const customers = customersByCode(screen, inTurn);
  const units = projectUnits(screen, inTurn);
  // With `keepsRows` a single manager stays chosen while the list is loaded again.
  const managers = projectManagers(screen, { ...inTurn, keepsRows: true });
  const types = projectTypes(screen, inTurn);
  const collaborators = appointers(screen, { later: true });
  // The form is read inside the function, so each load asks with the choices of that moment, not
  // with those from when the list was created.
  const projects = new OptionList(screen, () => getProject(list.form.values()), {
    id: 'ProjectNumber',
    text: 'Project',
    // Who puts a choice back gets his project back too, but the status may keep it out of the new list.
    loaded: () => {
      // `projects` may be named within its own creation only because this runs after a load, when
      // the constant has its value. A project that is in the new list stays chosen.
      if (!projects.find(list.form.values().project)) list.form.set({ project: null });
    },
  });
  // The projects must stay last: the lists before them may still settle a choice that their
  // request needs, such as a single manager.
  const reloadedByClear = [managers, types, collaborators, projects];
  const lists = [collaboratorUnits, statuses, customers, units, ...reloadedByClear];
  // Nothing may read the form at this point, as its start values come with the object returned
  // below. The projects are far enough back in the queue for that.
  loadInTurn(lists);

  // Shared by the four fields on which the projects depend. If the types are still loading when a
  // customer is chosen, nothing is sent now; once all four lists are there, the projects are
  // loaded at once.
  const changed = () => {
    // While one of these lists is loading, the projects are yet to be loaded, which will consider this choice.
    if (![units, customers, types, managers].some((each) => each.loading())) projects.load();
    // The project may not fit the new choice, so it is emptied right away, without waiting for the
    // new list.
    return { project: null };
  };

  return {
    panel: 'open',
    start,
    fields: [
      {
        kind: 'single',
        of: 'projectUnit',
        id: 'project-bunit',
        label: `${ENTRY}.PROJECT_BUSINESS_UNIT`,
        options: units,
        changed,
      },
      {
        kind: 'native',
        of: 'active',
        id: 'select-active',
        label: `${ENTRY}.ACTIVE`,
        // The backend expects this "Nao" without its tilde, and the "Não" of the other two fields with it.
        options: fixedOptions({ Sim: `${ENTRY}.YES`, Nao: `${ENTRY}.NO`, ALL: `${ENTRY}.ALL` }),
      },
      { kind: 'single', of: 'customer', id: 'select-group', label: `${ENTRY}.CLIENTS`, options: customers, changed },
      {
        kind: 'native',
        of: 'projectStatus',
        id: 'project-status',
        label: `${ENTRY}.PROJECT_STATUS`,
        options: fixedOptions({ A: `${ENTRY}.OPEN`, F: `${ENTRY}.CLOSED`, C: `${ENTRY}.CANCELED` }),
      },
      {
        kind: 'single',
        of: 'projectType',
        id: 'project-type',
        label: `${ENTRY}.PROJECT_TYPE`,
        options: types,
        changed,
      },
      {
        kind: 'native',
        of: 'internal',
        id: 'select-project-internal',
        label: `${ENTRY}.PROJECT_INTERNAL`,
        options: fixedOptions({ Sim: `${ENTRY}.YES`, Não: `${ENTRY}.NO`, ALL: `${ENTRY}.ALL` }),
      },
      {
        kind: 'single',
        of: 'manager',
        id: 'select-project-manager',
        label: `${ENTRY}.PROJECT_MANAGER`,
        options: managers,
        onlyEntry: 'locked',
        changed,
      },
      {
        kind: 'autocomplete',
        of: 'project',
        id: 'project',
        label: `${ENTRY}.PROJECT`,
        help: 'REPORT.RESOURCE_MANAGEMENT.BALANCE_REPORT.PROJECT_INPUT_TIP',
        helpIcon: true,
        options: projects,
        minLength: 1,
      },
      {
        kind: 'single',
        of: 'collaborator',
        id: 'select-collaborator',
        label: `${ENTRY}.COLLABORATOR`,
        options: collaborators,
      },
      {
        kind: 'native',
        of: 'allocable',
        id: 'select-collaborator-allocable',
        label: `${ENTRY}.COLLABORATOR_ALLOCABLE`,
        options: fixedOptions({ Sim: `${ENTRY}.YES`, Não: `${ENTRY}.NO` }),
      },
      {
        kind: 'single',
        of: 'collaboratorUnit',
        id: 'select-collaborator-business-unit',
        label: `${ENTRY}.COLLABORATOR_BUSINESS_UNIT`,
        options: collaboratorUnits,
      },
      {
        kind: 'single',
        of: 'collaboratorStatus',
        id: 'select-status',
        label: `${ENTRY}.COLLABORATOR_STATUS`,
        options: statuses,
      },
      {
        kind: 'dates',
        from: 'recordedFrom',
        to: 'recordedTo',
        labels: [`${ENTRY}.REGISTRY_DATE_FROM`, `${ENTRY}.REGISTRY_DATE_TO`],
        anyOrder: true,
      },
      { kind: 'dates', from: 'from', to: 'to', labels: [`${ENTRY}.DATE_FROM`, `${ENTRY}.DATE_TO`], anyOrder: true },
    ],
    // Covers later loads too: after a change or a clearing the report is unready until the lists
    // concerned have arrived.
    ready: () => !lists.some((each) => each.loading()),
    // Collaborator units, statuses, customers and project units keep their options; only the four
    // lists in `reloadedByClear` are asked for again.
    cleared: () => {
      // While the collaborators are loading, the projects are yet to be loaded, which will consider the cleared form.
      if (!collaborators.loading()) loadInTurn(reloadedByClear);
      // The form gets its start values in either case, also when no new round of loading is begun.
      return start();
    },
    runs: 'on search',
    request: getReportAppointments,
    ...pageRecord('TimeTracking'),
    ...injectTimeTrackingTable(),
    file: { of: 'form', request: getDownloadReport },
  };
};
