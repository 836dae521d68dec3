/*
 * Describes the project dialog and converts between a stored project and the values typed there.
 * valuesOf turns date texts into Date objects for the form, and projectOf turns them back into
 * texts for the backend. Comparing with the earlier project lets an untouched date keep its exact
 * text.
 */
import { TextKey } from '@core/texts/dictionaries';
import { formatDateFromService, isoDay, isValidDate } from '@core/values/dates';
import { FormDefinition, TextField } from '@forms/field';
import { Project } from '../resume';

/**
 * Leaves out the key, so applying the dialog can't change it: ProjectList.edit lays these values
 * over the project, whose key stays.
 */
export type ProjectValues = Omit<Project, 'StartDate' | 'EndDate' | 'ZVX_ProfessionalProject_ID'> &
  Record<'StartDate' | 'EndDate', Date | null>;

type Text = TextField<ProjectValues>;

/**
 * The spread of "more" comes last so that a field can replace the defaults, as the activity does
 * with kind "area".
 */
const text = (of: Text['of'], id: string, label: TextKey, more: Partial<Text> = {}): Text => ({
  kind: 'text',
  of,
  id: `project-${id}`,
  label,
  required: true,
  placeholder: 'RESUME.PLACEHOLDER',
  ...more,
});

/**
 * Without a project it gives the values of an empty form: null texts and dates, and "Currently"
 * not ticked.
 */
export const valuesOf = (project: Partial<Project> = {}): ProjectValues => ({
  ZVX_ClientName: project.ZVX_ClientName ?? null,
  StartDate: formatDateFromService(project.StartDate),
  EndDate: formatDateFromService(project.EndDate),
  ZVX_ActualProject: project.ZVX_ActualProject ?? false,
  ZVX_WorkField: project.ZVX_WorkField ?? null,
  ZVX_JobAssignment: project.ZVX_JobAssignment ?? null,
  Description: project.Description ?? null,
  ZVX_ProjectActivity: project.ZVX_ProjectActivity ?? null,
});

/** The date as it is sent. One that wasn't changed is sent as it was received, so that no time zone can shift it. */
function dayText(day: Date | null, received: string | null = null): string | null {
  if (!day) return null;
  // The user has mistyped the end date and then hidden it with "Currently", so it keeps the stored value.
  if (!isValidDate(day)) return received;
  const before = formatDateFromService(received);
  // Only the days are compared. If 2018-02-18T23:30:00Z was received, choosing the 18th sends that
  // same text, and choosing the 19th sends 2018-02-19T00:00:00.000Z.
  return before && isoDay(before) === isoDay(day) ? received : `${isoDay(day)}T00:00:00.000Z`;
}

/**
 * Without "before", as for a new project, each valid date is written as midnight UTC of its day
 * and a mistyped one becomes null.
 */
export const projectOf = (values: ProjectValues, before?: Project): Project => ({
  ...values,
  StartDate: dayText(values.StartDate, before?.StartDate),
  EndDate: dayText(values.EndDate, before?.EndDate),
});

export const projectForm: FormDefinition<ProjectValues> = {
  start: valuesOf,
  fields: [
    text('ZVX_ClientName', 'client', 'RESUME.CLIENT', { wide: true }),
    { kind: 'date', of: 'StartDate', id: 'project-start', label: 'RESUME.START_DATE', required: true },
    { kind: 'check', of: 'ZVX_ActualProject', id: 'project-current', label: 'RESUME.CURRENTLY' },
    {
      kind: 'date',
      of: 'EndDate',
      id: 'project-end',
      label: 'RESUME.END_DATE',
      required: true,
      shown: ({ ZVX_ActualProject }) => !ZVX_ActualProject,
    },
    text('ZVX_WorkField', 'work-field', 'RESUME.PROJECT_WORK_FIELD', { wide: true }),
    text('ZVX_JobAssignment', 'job-assignment', 'RESUME.JOB_ASSIGNMENT', { wide: true }),
    text('Description', 'description', 'RESUME.PROJECT_DESCRIPTION', { wide: true }),
    text('ZVX_ProjectActivity', 'activity', 'RESUME.ACTIVITY', { kind: 'area', rows: 5 }),
  ],
  // Picks the last faulty field that isn't a date, or none if only dates are faulty.
  focus: (faults) => faults.findLast(({ at }) => !at.endsWith('Date')),
};
