/*
 * Defines the certifications report: its filters, the query made from them and the columns of the
 * result. The page turns the chosen values into a request through getCertifications, which sends a
 * condition for each chosen value. Eight of the filter fields are described below, seven
 * selections and one range of dates. Sorting is not part of the request, as it receives only the
 * filters.
 */
import { bare, each, filter, text } from '@core/backend/query';
import { TextKey } from '@core/texts/dictionaries';
import { formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { SelectField } from '@forms/field';
import { Define } from '@lists/list';
import { entityList, Options } from '@forms/option-list';
import { Read } from '@core/backend/read';

/**
 * The columns and facets refer to these names, so they have to match the fields of the records
 * exactly, capitals included.
 */
interface Exam {
  COLLABORATOR: string;
  POSITION: string;
  SENIORITY: string;
  MODULE: string;
  DEPARTMENT: string;
  WORK_GROUP: string;
  BRANCH: string;
  DATE: string | null;
  PLACE: string;
  GRADE: string;
  STATUS: string;
  EXAM_CODE: string;
  COURSE_NAME: string;
  GRADUATION_TYPE: string;
}

/**
 * The casts give the empty arrays and nulls their full types, from which Filter is derived. With
 * these values unchanged the query has no condition at all.
 */
export const start = {
  employees: [] as string[],
  situations: [] as string[],
  groups: [] as string[],
  departments: [] as string[],
  types: [] as string[],
  codes: [] as string[],
  results: [] as string[],
  from: null as Date | null,
  to: null as Date | null,
};
type Filter = typeof start;

/**
 * Several values of one filter become repeated conditions on the same field: codes C1 and C2 give
 * "EXAM_CODE eq 'C1' and EXAM_CODE eq 'C2'". The dates are unquoted and stretched to whole days,
 * so 1 March 2021 as the end becomes 2021-03-01T23:59:59Z. A date left empty adds nothing.
 */
export const getCertifications = (form: Filter): Read<Exam[]> => ({
  entity: 'Certifications',
  query: filter(
    each(text, 'EMP_ID', form.employees),
    each(text, 'WORK_GROUP', form.groups),
    each(text, 'DEPARTMENT', form.departments),
    each(text, 'EXAM_CODE', form.codes),
    each(text, 'STATUS', form.results),
    each(text, 'SITUATION', form.situations),
    each(text, 'EXAM_TYPE', form.types),
    bare('INITIAL_DATE', formatDateFilterDayBegin(form.from)),
    bare('FINAL_DATE', formatDateFilterDayEnd(form.to)),
  ),
});

const HR = 'REPORT.HUMAN_RESOURCES';
const EXAM = `${HR}.CERTIFICATIONS` as const;

export const certifications: Define<Filter, Exam> = ({ screen }) => {
  // Creates the options of one filter, tied to this screen. The defaults suit entities with ID and
  // NAME; others name their own fields, and the exam codes use TEST_CODE as both value and text.
  const list = (entity: string, id = 'ID', text = 'NAME') => entityList(entity, id, text)(screen);
  // The two dates are excluded by type, because a multiple selection stores an array of strings
  // and they hold a single Date or null.
  const select = (
    of: Exclude<keyof Filter, 'from' | 'to'>,
    id: string,
    label: TextKey,
    options: Options,
  ): SelectField<Filter> => ({ kind: 'multiple', of, id, label, options });
  // The report runs as soon as it is opened, so its first request goes out with the untouched
  // start values and is unfiltered.
  return {
    panel: 'collapsed',
    start,
    fields: [
      select('employees', 'select-collaborator', `${HR}.COLLABORATOR`, list('FilterEmployees')),
      select('situations', 'select-status-employee', `${EXAM}.COLLABORATOR_STATUS`, list('FilterStatusEmployee')),
      select('groups', 'select-group', `${EXAM}.WORK_GROUP`, list('FilterWorkGroups', 'ID_WORKGROUP', 'WORKGROUP')),
      select(
        'departments',
        'select-department',
        `${EXAM}.DEPARTAMENT`,
        list('FilterDepartments', 'ID_DEPARTMENT', 'DEPARTMENT'),
      ),
      select(
        'types',
        'select-certification-type',
        `${EXAM}.GRADUATION_TYPE`,
        list('FilterCertificationTypes', 'EDTYPE'),
      ),
      select('codes', 'select-exam-code', `${EXAM}.EXAM_CODE`, list('FilterTestCodes', 'TEST_CODE', 'TEST_CODE')),
      select('results', 'select-status', 'APP.STATUS', list('FilterStatusTest', 'ID', 'STATUS')),
      { kind: 'dates', from: 'from', to: 'to', labels: [`${EXAM}.DATE_FROM`, `${EXAM}.DATE_TO`] },
    ],
    runs: 'on open',
    request: getCertifications,
    columns: [
      { caption: `${HR}.COLLABORATOR`, field: 'COLLABORATOR', class: 'bold-cell' },
      { caption: `${HR}.POSITION`, field: 'POSITION' },
      { caption: `${EXAM}.SENIORITY`, field: 'SENIORITY' },
      { caption: `${EXAM}.MODULE`, field: 'MODULE' },
      { caption: `${EXAM}.DEPARTAMENT`, field: 'DEPARTMENT' },
      { caption: `${EXAM}.WORK_GROUP`, field: 'WORK_GROUP' },
      { caption: `${EXAM}.BRANCH`, field: 'BRANCH' },
      { caption: `${EXAM}.DATE`, field: 'DATE', type: 'date' },
      { caption: `${EXAM}.PLACE`, field: 'PLACE', optional: true },
      { caption: `${EXAM}.GRADE`, field: 'GRADE', optional: true },
      { caption: 'APP.STATUS', field: 'STATUS' },
      { caption: `${EXAM}.EXAM_CODE`, field: 'EXAM_CODE', class: 'bold-cell', optional: true },
      { caption: `${EXAM}.COURSE_NAME`, field: 'COURSE_NAME', class: 'bold-cell' },
      { caption: `${EXAM}.GRADUATION_TYPE`, field: 'GRADUATION_TYPE' },
    ],
    facets: [
      'POSITION',
      'SENIORITY',
      'MODULE',
      'DEPARTMENT',
      'WORK_GROUP',
      'BRANCH',
      'PLACE',
      'STATUS',
      'GRADUATION_TYPE',
    ],
    sort: { field: 'COLLABORATOR', order: 'asc' },
    file: { name: 'certification_report' },
  };
};
