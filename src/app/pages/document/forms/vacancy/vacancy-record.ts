/*
 * Translates a vacancy between the backend's columns and the values of its form, and builds the
 * requests that read the vacancy and its code lists. `plain` pairs the fields that are copied one
 * to one. Chosen rows such as the office come as expanded objects, which `toValues` reduces to an
 * id and a name, while `toBody` sends back the id alone. `toBody` spreads `plain` first, so its
 * own entries for the comments and the English level win.
 */
import { filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Reference } from '@core/backend/references';
import { formatDateFilterCurrentTimeWithZone } from '@core/values/dates';
import { Named } from '../document-lists';
import { byKey, storedAs } from '../document-parts';
import { Demand } from './vacancy-profile';

type Expanded<Entity extends string> = {
  /**
   * For 'AD_Org' this gives the property `AD_Org_ID_Ex`, which holds `AD_Org_ID` and `Name`, or
   * null if nothing is chosen.
   */
  [entity in Entity as `${entity}_ID_Ex`]: (Record<`${entity}_ID`, number> & { Name: string }) | null;
};

export interface Vacancy extends Expanded<
  'AD_Org' | 'ZV_BusinessUnit' | 'ZV_Department' | 'ZV_Office' | 'ZV_JobAssignment' | 'ZV_Module'
> {
  /**
   * Stands apart from the expansions above because the person's row has `AD_User_ID` as its key
   * and is read by `Description` instead of `Name`.
   */
  ZV_ReplacedEmployee_ID_Ex: { AD_User_ID: number; Description: string } | null;
}

/**
 * `Values` is derived from this object, so the casts matter: without them a field that starts as
 * null could hold nothing else.
 */
export const empty = {
  prerequisites: '',
  confidential: false,
  english: false,
  englishLevel: null as string | null,
  org: null as Named | null,
  unit: null as Named | null,
  department: null as Named | null,
  office: null as Named | null,
  allocable: false,
  position: null as Named | null,
  module: null as Named | null,
  seniority: null as string | null,
  workGroup: null as string | null,
  appointmentGroup: null as string | null,
  reason: null as string | null,
  replaced: null as Named | null,
  comments: '',
  description: '',
  skills: [] as readonly Demand[],
  requirements: [] as readonly Demand[],
};
export type Values = typeof empty;

const plain = storedAs(empty, {
  prerequisites: 'ZVX_Requirements',
  confidential: 'ZVX_IsSecretive',
  english: 'ZVX_IsEnglishMandatory',
  englishLevel: 'ZVX_EnglishLevel',
  allocable: 'ZV_IsAllocable',
  seniority: 'ZV_Seniority',
  workGroup: 'ZV_HRWorkGroup',
  appointmentGroup: 'ZV_AppointmentGroup',
  reason: 'ZV_RecrutmentReason',
  comments: 'Comments',
  description: 'Description',
});

/**
 * Decides both whether the field for the replaced person is shown and whether that person is
 * stored, so the two can't disagree.
 */
export const isReplacement = ({ reason }: Values): boolean => reason === 'RE';

export const getCodes = (column: string): Read<Reference[]> => ({
  entity: 'CReferenceLists',
  system: 'system',
  query: [
    ...filter(text('TableName', 'ZV_JobVacancy'), `(${text('ColumnName', column)})`),
    '$select=AD_Ref_List_ID,Value,Name',
  ],
});

const expansions = [
  'AD_Org',
  'ZV_BusinessUnit',
  'ZV_Department',
  'ZV_Office',
  'C_Job',
  'ZV_JobAssignment',
  'ZV_Module',
].map((entity) => `${entity}_ID_Ex($select=${entity}_ID,Name)`);

/**
 * `$select` has to name the columns that `plain` reads: a field added there but not here would
 * come back without its value.
 */
export const getVacancy = byKey<Vacancy>(
  'ZV_JobVacancy',
  'ZV_JobVacancy_ID',
  `$expand=${expansions.join(',')},ZV_ReplacedEmployee_ID_Ex($select=AD_User_ID,Description)`,
  '$select=DocStatus,Comments,ZVX_Requirements,ZV_IsAllocable,ZV_Seniority,ZV_HRWorkGroup,ZV_AppointmentGroup,' +
    'ZV_RecrutmentReason,ZVX_IsSecretive,ZVX_IsEnglishMandatory,ZVX_EnglishLevel,Description',
);

/** The request body of a vacancy. Values of hidden fields aren't stored. */
export const toBody = (values: Values, Comments: string): object => ({
  ...plain.write(values),
  AD_Org_ID: values.org?.id,
  Comments,
  DateDoc: formatDateFilterCurrentTimeWithZone(),
  ZVX_EnglishLevel: values.english ? values.englishLevel : null,
  ZV_BusinessUnit_ID: values.unit?.id,
  ZV_Department_ID: values.department?.id,
  ZV_JobAssignment_ID: values.position?.id,
  ZV_Module_ID: values.module?.id,
  ZV_Office_ID: values.office?.id,
  ZV_ReplacedEmployee_ID: isReplacement(values) ? values.replaced?.id : null,
});

const named = <Key extends string>(row: (Record<Key, number> & { Name: string }) | null, key: Key): Named | null =>
  row && { id: row[key], name: row.Name };

/**
 * Skills and requirements are missing from the result because they are rows of their own, filled
 * by `Demands`.
 */
export function toValues(record: Vacancy): Partial<Values> {
  const replaced = record.ZV_ReplacedEmployee_ID_Ex;
  return {
    ...plain.read(record),
    org: named(record.AD_Org_ID_Ex, 'AD_Org_ID'),
    unit: named(record.ZV_BusinessUnit_ID_Ex, 'ZV_BusinessUnit_ID'),
    department: named(record.ZV_Department_ID_Ex, 'ZV_Department_ID'),
    office: named(record.ZV_Office_ID_Ex, 'ZV_Office_ID'),
    position: named(record.ZV_JobAssignment_ID_Ex, 'ZV_JobAssignment_ID'),
    module: named(record.ZV_Module_ID_Ex, 'ZV_Module_ID'),
    replaced: replaced && { id: replaced.AD_User_ID, name: replaced.Description },
  };
}
