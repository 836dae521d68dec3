/*
 * Defines the form for a trip: its fields, the lists behind them, its rules and how it is stored.
 * Choices depend on each other from top to bottom: the traveller determines the projects, and
 * traveller and project together determine who can approve. The `changed` handlers pass each
 * choice on, and `loaded` does the same when the projects arrive later. New trips and drafts take
 * different ways: a new one follows the project's proposals, a draft keeps its stored approver and
 * charge.
 */
import { inject } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { currentUserId } from '@core/storage/storage';
import { namesOf, Section } from '@forms/field';
import { OptionList, someOf } from '@forms/option-list';
import { DocumentDefinition } from '../document-definition';
import { DocumentContext } from '../document-form';
import { getProjects, getTrip, getUsers, Project, start, toBody, toValues, Trip, User, Values } from './travel-record';
import { focusIn, moveServices, rules } from './travel-rules';
import { serviceBoxes, serviceSections } from './travel-sections';

const TEXT = 'REQUEST.INNER.LOGISTICS';

/**
 * The people who can approve a trip: the traveller's supervisor, the project's manager, and the traveller himself if he is a
 * supervisor.
 */
function approversAmong(users: readonly User[], { traveller, project }: Values): User[] {
  // Looked up in the list because the traveller of a draft comes with little more than ID and
  // name, without supervisor data.
  const listed = users.find(({ ID }) => ID === traveller?.ID);
  // Entries that don't apply are false or undefined and match nobody. For Ada, no supervisor
  // herself, with supervisor 8 and a project managed by 9, this is [false, 8, 9].
  const ids = [listed?.Is_Supervisor === 'Y' && listed.ID, listed?.Supervisor_ID, project?.ZV_Manager_ID];
  // Filtering the users keeps their order and lists a person once, even as both supervisor and
  // manager.
  return users.filter(({ ID }) => ids.includes(ID));
}

export function travel(document: DocumentContext<Values>): DocumentDefinition<Values, Trip> {
  const { screen } = document;
  const texts = inject(TextsService);
  const users = new OptionList(screen, getUsers, { id: 'ID', text: 'Name' });
  const approvers = someOf(users, (rows) => approversAmong(rows, document.form.values()));
  const projects = new OptionList<Project, [traveller: number]>(screen, getProjects, {
    id: 'place',
    text: 'Project_Name',
    loaded: (rows) => {
      const { project } = document.form.values();
      if (project) {
        // A draft only contains the project's name; the rest comes from the list.
        const named = rows.filter(({ Project_Name }) => Project_Name === project.Project_Name);
        // Names can occur more than once. The row at the same place wins, otherwise the last one
        // of that name; if there is none, the project is cleared.
        document.form.set({ project: named.find(({ place }) => place === project.place) ?? named.at(-1) ?? null });
        // Must follow `set`, since the manager is only known from the complete row. A proposal
        // leaves answers already given as they are.
        document.form.propose(projectChanged(document.form.values()));
      } else if (rows.length === 1) document.form.choose('project', rows[0]);
    },
  });

  const travellerChanged = ({ traveller }: Values): Partial<Values> => {
    // Without a traveller, `undefined` is passed on. Project and approver are cleared at once,
    // without waiting for the new list.
    projects.loadFor(traveller?.ID);
    return { project: null, approver: null };
  };
  const projectChanged = (values: Values): Partial<Values> => {
    const { project, storedApprover } = values;
    const proposed = document.creating() ? project?.ZV_Manager_ID : storedApprover;
    const possible = project ? approversAmong(users.rows(), values) : [];
    // Takes the proposed approver if he is possible, otherwise the present one if he still is,
    // otherwise null. A new trip of Ada's to a project of manager 9 gets 9; a draft stored with 8
    // keeps 8.
    const approver =
      [proposed, values.approver?.ID].flatMap((id) => possible.find(({ ID }) => ID === id) ?? [])[0] ?? null;
    // The charge is left out for a draft, so the stored answer is not replaced by the project's.
    return document.creating() ? { approver, charge: !!project?.ZV_ChargeCustomer } : { approver };
  };

  const choice = { kind: 'native', holdsRow: true, required: true } as const;
  const day = {
    kind: 'date',
    required: true,
    // Both days share this handler, because `moveServices` compares each of them with its former
    // value and also renews those.
    changed: (values: Values) => document.form.set(moveServices(values)),
  } as const;
  const sections: Section<Values>[] = [
    {
      legend: `${TEXT}.TITLE`,
      fields: [
        {
          ...choice,
          of: 'traveller',
          id: 'user-select',
          name: 'user',
          wide: true,
          label: `${TEXT}.TRAVELER`,
          options: users,
          changed: travellerChanged,
        },
        {
          ...choice,
          of: 'project',
          id: 'project-select',
          label: `${TEXT}.PROJECT`,
          options: projects,
          changed: projectChanged,
        },
        {
          ...choice,
          of: 'approver',
          id: 'manager-select',
          label: `${TEXT}.APPROVER`,
          options: approvers,
          // Without a project `projectChanged` yields no approver, so there is nothing to choose
          // yet.
          locked: ({ project }) => !project,
          checkedWhenLocked: true,
        },
        {
          kind: 'fact',
          id: 'organization',
          label: 'REQUEST.INNER.ORGANIZATION',
          text: ({ project }) => project?.AD_Org_Name ?? '',
        },
        {
          kind: 'fact',
          id: 'bu',
          label: 'APP.BUSINESS_UNIT',
          text: ({ project }) => project?.ZV_BusinessUnitName ?? '',
        },
        { ...day, of: 'from', id: 'date-from', label: `${TEXT}.DATE_FROM` },
        { ...day, of: 'to', id: 'date-to', label: `${TEXT}.DATE_TO` },
        {
          kind: 'yesNo',
          of: 'charge',
          id: 'charge-customer',
          rowId: 'customer-charge',
          wide: true,
          label: `${TEXT}.FLAGS.CHARGE_CUSTOMER`,
          required: true,
        },
        ...serviceBoxes,
        {
          kind: 'area',
          of: 'comments',
          id: 'elastic-textarea',
          label: `${TEXT}.COMMENTS`,
          max: 2000,
          shown: () => !document.inRequest(),
        },
      ],
    },
    ...serviceSections,
  ];
  return {
    start,
    cleared: { charge: false },
    changeable: 'draft',
    editingLists: [users],
    lookups: [projects],
    // Emptied first, so that no rows of a former traveller remain. A new trip chooses the current
    // user, or nobody if he is not listed. A draft loads its projects directly instead of going
    // through `travellerChanged`, which would clear its project and approver.
    opened: ({ traveller }) => {
      projects.empty();
      if (document.creating()) document.form.choose('traveller', users.find(Number(currentUserId())) ?? null);
      else if (traveller) projects.load(traveller.ID);
    },
    sections,
    rules,
    focus: focusIn(sections.flatMap(({ fields }) => fields.flatMap(namesOf))),
    store: {
      entity: 'ZV_Logistic',
      key: 'ZV_Logistic_ID',
      workflow: true,
      body: (values, description) => toBody(values, description, texts.translateLabel(`${TEXT}.DESCRIPTION`)),
      read: getTrip,
      fill: toValues,
    },
  };
}
