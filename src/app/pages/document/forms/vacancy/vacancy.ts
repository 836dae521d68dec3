/*
 * Defines the vacancy document: its lists, fields, rules and how it is stored. Position and module
 * share one handler, `takeDefaults`, which replaces the skills and requirements whenever the pair
 * changes, either with the defaults for the new pair or with what the draft had stored. The two
 * `Demands` hold that part, and the definition hands their lists, rows and typed text on to the
 * document. Reading and writing the record itself is left to `vacancy-record`.
 */
import { afterNextRender, inject, Injector } from '@angular/core';
import { bare, clauses } from '@core/backend/query';
import { TextsService } from '@core/texts/texts.service';
import { focusField } from '@core/values/page';
import { OptionList } from '@forms/option-list';
import { DocumentDefinition } from '../document-definition';
import { DocumentContext } from '../document-form';
import { namedRows, peopleList } from '../document-lists';
import { fixedOnceStored, injectDescription } from '../document-parts';
import { Demands } from './vacancy-profile';
import { empty, getCodes, getVacancy, isReplacement, toBody, toValues, Vacancy, Values } from './vacancy-record';

export interface VacancyDefinition extends DocumentDefinition<Values, Vacancy> {
  /** The skills and the requirements. */
  demands: readonly Demands[];
}

const TEXT = 'REQUEST.INNER.JOB';

export function vacancy(document: DocumentContext<Values>): VacancyDefinition {
  const { screen } = document;
  // One list for a column of the vacancy table, with a request of its own. The stored value is
  // `Value`, not the id of the entry.
  const codesOf = (column: string) => new OptionList(screen, () => getCodes(column), { id: 'Value', text: 'Name' });
  const codes = {
    seniorities: codesOf('ZV_Seniority'),
    workGroups: codesOf('ZV_HRWorkGroup'),
    appointmentGroups: codesOf('ZV_AppointmentGroup'),
    reasons: codesOf('ZV_RecrutmentReason'),
    englishLevels: codesOf('ZVX_EnglishLevel'),
  };
  const rowsOf = (entity: string, where?: string) => namedRows(screen, entity, { where, filterFirst: true });
  // Kept apart from the codes because the definition passes these as `editingLists` and the codes
  // as `lists`.
  const lists = {
    orgs: rowsOf('AD_Org', clauses(bare('IsSummary', false), 'AD_Org_ID ne 0')),
    units: rowsOf('ZV_BusinessUnit'),
    departments: rowsOf('ZV_Department'),
    offices: rowsOf('ZV_Office'),
    people: peopleList(screen),
    positions: rowsOf('ZV_JobAssignment'),
    modules: rowsOf('ZV_Module'),
  };
  // The form is passed as a function, so `Demands` reads it when a signal or method needs it and
  // not while it is being constructed.
  const demands = [
    new Demands(screen, 'skills', 'Skill', `${TEXT}.SKILLS`, 'Skills', () => document.form),
    new Demands(screen, 'requirements', 'Requirement', `${TEXT}.REQUIREMENTS`, 'Reqs', () => document.form),
  ];
  const description = injectDescription(`${TEXT}.DEFAULT_COMMENT`, { dated: true });
  // `inject` works only while the definition is being created. The rules and `focus` run later, so
  // both services are fetched here.
  const [texts, injector] = [inject(TextsService), inject(Injector)];

  // Runs when the position or the module changes, and returns the values to change along with it.
  const takeDefaults = ({ position, module }: Values): Partial<Values> => {
    // Defaults belong to a pair. While one half is missing, the skills and requirements stay as
    // they are.
    if (!position || !module) return {};
    // Takes the two lists out of the known values, so that `first` keeps the position and module
    // to compare with.
    const { skills, requirements, ...first } = document.form.known();
    // What a draft asks for belongs to its own position and module.
    if (!document.creating() && first.position?.id === position.id && first.module?.id === module.id) {
      // Back at the draft's own pair, the defaults of the pair chosen in between no longer apply.
      // Example: a draft with module 5 and skill 3 goes to module 2 and back, and has skill 3
      // again, not the default of module 5.
      demands.forEach(({ defaults }) => defaults.empty());
      document.form.set({ skills, requirements });
      return {};
    }
    // Must come before the lists are emptied by the return value: `Demands` remembers what is
    // chosen now, to bring it back if loading fails.
    demands.forEach((kind) => kind.takeDefaults(position.id, module.id));
    // Clears both lists at once, so that nothing of the former pair remains while loading. They
    // stay empty if the new pair has no defaults on offer, since an empty result isn't proposed.
    return { skills: [], requirements: [] };
  };
  const code = { kind: 'native', required: true, onlyEntry: 'free' } as const;
  // The field definitions spread these shared parts first and can then override them, as the
  // replaced person does with its `kind`.
  const row = { ...code, holdsRow: true } as const;
  const question = { kind: 'yesNo', required: true } as const;
  const note = { kind: 'area', max: 2000, shown: () => !document.inRequest() } as const;
  return {
    demands,
    // The description is made anew at each start because it contains the date.
    start: () => ({ ...empty, description: description() }),
    changeable: 'draft',
    descriptionLabel: `${TEXT}.ACTIVITY_DESCRIPTION`,
    lists: Object.values(codes),
    editingLists: [...Object.values(lists), ...demands.map(({ offered }) => offered)],
    lookups: demands.map(({ defaults }) => defaults),
    // Text typed without choosing an entry lives outside the form's values, so the document has to
    // be told about it to count it as unsent.
    holdsMore: () => demands.some(({ unchosen }) => !!unchosen()),
    // Clears defaults left from before, then drops choices of the record that the lists no longer
    // offer.
    opened: () => {
      demands.forEach(({ defaults }) => defaults.empty());
      document.form.dropUnlisted();
    },
    sections: [
      {
        legend: `${TEXT}.TITLE`,
        fields: [
          ...fixedOnceStored(document, [
            {
              kind: 'area',
              of: 'prerequisites',
              id: 'prerequisites',
              label: `${TEXT}.PREREQUISITES`,
              rows: 5,
              max: 2000,
              required: true,
            },
            { ...question, of: 'confidential', id: 'confidential-vacancy', label: `${TEXT}.CONFIDENTIAL` },
            { ...question, of: 'english', id: 'mandatory-english', label: `${TEXT}.MANDATORY_ENGLISH` },
          ]),
          {
            ...code,
            of: 'englishLevel',
            id: 'english-level',
            label: `${TEXT}.ENGLISH_LEVEL`,
            options: codes.englishLevels,
            // `toBody` tests the same value and sends null for the level of a hidden field. Change
            // both together.
            shown: ({ english }) => english,
          },
          { ...row, of: 'org', id: 'organization', label: 'REQUEST.INNER.ORGANIZATION', options: lists.orgs },
          { ...row, of: 'unit', id: 'business-unit', label: 'APP.BUSINESS_UNIT', options: lists.units },
          { ...row, of: 'department', id: 'department', label: `${TEXT}.DEPARTMENT`, options: lists.departments },
          { ...row, of: 'office', id: 'office', label: `${TEXT}.OFFICE`, options: lists.offices },
          ...fixedOnceStored(document, [
            { kind: 'yesNo', of: 'allocable', id: 'allocable', label: `${TEXT}.ALLOCABLE` },
          ]),
          {
            ...row,
            of: 'position',
            id: 'assignment',
            label: `${TEXT}.POSITION`,
            options: lists.positions,
            changed: takeDefaults,
          },
          {
            ...row,
            of: 'module',
            id: 'module',
            label: `${TEXT}.MODULE`,
            options: lists.modules,
            changed: takeDefaults,
          },
          { ...code, of: 'seniority', id: 'seniority', label: `${TEXT}.SENIORITY`, options: codes.seniorities },
          { ...code, of: 'workGroup', id: 'work-group', label: `${TEXT}.WORK_GROUP`, options: codes.workGroups },
          {
            ...code,
            of: 'appointmentGroup',
            id: 'appointment-group',
            label: `${TEXT}.APPOINTMENT_GROUP`,
            options: codes.appointmentGroups,
          },
          { ...code, of: 'reason', id: 'reason', label: `${TEXT}.RECRUITMENT_REASON`, options: codes.reasons },
          {
            ...row,
            kind: 'autocomplete',
            of: 'replaced',
            id: 'collaborator',
            label: `${TEXT}.SUBSTITUTED_COLLAB`,
            options: lists.people,
            shown: isReplacement,
          },
          { ...note, of: 'comments', id: 'comments', label: `${TEXT}.COMMENTS` },
          { ...note, of: 'description', id: 'description', label: 'REQUEST.SUMMARY' },
        ],
      },
    ],
    rules: demands.map(({ of, unchosen }) => () => {
      // An empty text is falsy and so means no fault. With 'Pat' typed, the fault is placed at the
      // skills or the requirements, whichever panel holds the text.
      const typed = unchosen();
      return typed && { at: of, message: () => texts.translateLabel('APP.NOT_CHOSEN', typed), atOnce: true };
    }),
    // Only a field in which nothing was chosen takes the focus: leaving it again removes its message.
    focus: () => {
      const panel = demands.find(({ unchosen }) => unchosen());
      panel?.open.set(true);
      // The panel may have been closed until the line above, so its field can be focused only
      // after the next render. The injector is needed because this runs outside an injection
      // context. The ids are `addSkills` and `addReqs`.
      if (panel) afterNextRender(() => focusField(`add${panel.id}`), { injector });
      return undefined;
    },
    store: {
      entity: 'ZV_JobVacancy',
      key: 'ZV_JobVacancy_ID',
      workflow: true,
      // With rows the vacancy begins as a draft, since the rows are posted after it and the last
      // PUT moves it on. Without rows there is nothing to wait for, and it starts in process.
      firstStatus: (values) => (values.skills.length || values.requirements.length ? 'DR' : 'IP'),
      body: toBody,
      rows: demands.map(({ rows }) => rows),
      read: getVacancy,
      fill: toValues,
    },
  };
}
