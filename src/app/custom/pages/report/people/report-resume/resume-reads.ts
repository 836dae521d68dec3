/*
 * Holds the filter of the resume report, the shape of its rows and the requests for the
 * consultants, the report and a single PDF. Conditions without a value are left out, so the start
 * filter asks without any.
 */
import { bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { dateRange } from '../../hours/resource-reports';

export interface ResumeLanguageEntry {
  Id: number;
  Name: string;
  /** True if there is a resume in this language. */
  HasLanguage: boolean;
}

export interface ResumeReportRow {
  /**
   * Identifies the person for download and editing, whereas the consultant filter holds an EmpId.
   */
  UserId: number;
  EmpId: number;
  Consultant: string;
  Status: string;
  Updated: string | null;
  Language: ResumeLanguageEntry[] | null;
}

export const start = {
  status: null as string | null,
  module: null as string | null,
  unit: null as string | null,
  consultant: null as string | null,
  from: null as Date | null,
  to: null as Date | null,
};
export type Filter = typeof start;

/**
 * The chosen consultant and the dates do not narrow this list.
 */
export const getConsultants = ({ status, module, unit }: Filter): Read<{ EmpId: number; Name: string }[]> => ({
  entity: 'ConsultantBusinessOneService',
  query: filter(bare('Filter_Status', status), text('Filter_Module', module), text('Filter_BusinessUnit', unit)),
});

/**
 * The status is sent in quotes here, unlike in getConsultants. With only the last day set, the
 * range starts on 1970-01-01.
 */
export const getReport = (form: Filter): Read<ResumeReportRow[]> => ({
  entity: 'ResumeService',
  query: filter(
    text('Status', form.status),
    text('Module', form.module),
    text('BusinessUnit', form.unit),
    text('CardCode', form.consultant),
    dateRange(['DateFrom', 'DateTo'], form.from, form.to),
  ),
});

export const downloadResume = (user: number, language: number): Read => ({
  entity: 'ResumeDownloadService',
  query: filter(bare('UserId', user), bare('LanguageId', language), text('File_Type', 'PDF')),
});
