import { filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Reference } from '@core/backend/references';
import { formatDateFilterCurrentTimeWithZone } from '@core/values/dates';
import { Named } from '../document-lists';
import { byKey } from '../document-parts';
import { Demand } from './vacancy-profile';

type Expanded<Entity extends string> = {
  [entity in Entity as `${entity}_ID_Ex`]: (Record<`${entity}_ID`, number> & { Name: string }) | null;
};

export interface Vacancy extends Expanded<
  'AD_Org' | 'ZV_BusinessUnit' | 'ZV_Department' | 'ZV_Office' | 'ZV_JobAssignment' | 'ZV_Module'
> {
  ZV_ReplacedEmployee_ID_Ex: { AD_User_ID: number; Description: string } | null;
  Comments: string | null;
  Description: string | null;
  ZVX_Requirements: string | null;
  ZV_IsAllocable: boolean;
  ZV_Seniority: string | null;
  ZV_HRWorkGroup: string | null;
  ZV_AppointmentGroup: string | null;
  ZV_RecrutmentReason: string | null;
  ZVX_IsSecretive: boolean;
  ZVX_IsEnglishMandatory: boolean;
  ZVX_EnglishLevel: string | null;
}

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

export const getVacancy = byKey<Vacancy>(
  'ZV_JobVacancy',
  'ZV_JobVacancy_ID',
  `$expand=${expansions.join(',')},ZV_ReplacedEmployee_ID_Ex($select=AD_User_ID,Description)`,
  '$select=DocStatus,Comments,ZVX_Requirements,ZV_IsAllocable,ZV_Seniority,ZV_HRWorkGroup,ZV_AppointmentGroup,' +
    'ZV_RecrutmentReason,ZVX_IsSecretive,ZVX_IsEnglishMandatory,ZVX_EnglishLevel,Description',
);

/** The request body of a vacancy. Values of hidden fields aren't stored. */
export const toBody = (values: Values, Comments: string): object => ({
  AD_Org_ID: values.org?.id,
  Comments,
  DateDoc: formatDateFilterCurrentTimeWithZone(),
  Description: values.description,
  ZVX_Requirements: values.prerequisites,
  ZVX_IsSecretive: values.confidential,
  ZVX_IsEnglishMandatory: values.english,
  ZVX_EnglishLevel: values.english ? values.englishLevel : null,
  ZV_AppointmentGroup: values.appointmentGroup,
  ZV_BusinessUnit_ID: values.unit?.id,
  ZV_Department_ID: values.department?.id,
  ZV_HRWorkGroup: values.workGroup,
  ZV_IsAllocable: values.allocable,
  ZV_JobAssignment_ID: values.position?.id,
  ZV_Module_ID: values.module?.id,
  ZV_Office_ID: values.office?.id,
  ZV_RecrutmentReason: values.reason,
  ZV_ReplacedEmployee_ID: isReplacement(values) ? values.replaced?.id : null,
  ZV_Seniority: values.seniority,
});

const named = <Key extends string>(row: (Record<Key, number> & { Name: string }) | null, key: Key): Named | null =>
  row && { id: row[key], name: row.Name };

export function toValues(record: Vacancy): Partial<Values> {
  const replaced = record.ZV_ReplacedEmployee_ID_Ex;
  return {
    prerequisites: record.ZVX_Requirements ?? '',
    confidential: record.ZVX_IsSecretive,
    english: record.ZVX_IsEnglishMandatory,
    englishLevel: record.ZVX_EnglishLevel,
    org: named(record.AD_Org_ID_Ex, 'AD_Org_ID'),
    unit: named(record.ZV_BusinessUnit_ID_Ex, 'ZV_BusinessUnit_ID'),
    department: named(record.ZV_Department_ID_Ex, 'ZV_Department_ID'),
    office: named(record.ZV_Office_ID_Ex, 'ZV_Office_ID'),
    allocable: record.ZV_IsAllocable,
    position: named(record.ZV_JobAssignment_ID_Ex, 'ZV_JobAssignment_ID'),
    module: named(record.ZV_Module_ID_Ex, 'ZV_Module_ID'),
    seniority: record.ZV_Seniority,
    workGroup: record.ZV_HRWorkGroup,
    appointmentGroup: record.ZV_AppointmentGroup,
    reason: record.ZV_RecrutmentReason,
    replaced: replaced && { id: replaced.AD_User_ID, name: replaced.Description },
    comments: record.Comments ?? '',
    description: record.Description ?? '',
  };
}
