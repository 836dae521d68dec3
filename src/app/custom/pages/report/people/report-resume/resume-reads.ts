import { bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { formatOpenRange } from '@core/values/dates';

export interface ResumeLanguageEntry {
  Id: number;
  Name: string;
  /** True if there is a resume in this language. */
  HasLanguage: boolean;
}

export interface ResumeReportRow {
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

export const getConsultants = ({ status, module, unit }: Filter): Read<{ EmpId: number; Name: string }[]> => ({
  entity: 'ConsultantBusinessOneService',
  query: filter(bare('Filter_Status', status), text('Filter_Module', module), text('Filter_BusinessUnit', unit)),
});

export function getReport(form: Filter): Read<ResumeReportRow[]> {
  const updated = formatOpenRange(form.from, form.to);
  return {
    entity: 'ResumeService',
    query: filter(
      text('Status', form.status),
      text('Module', form.module),
      text('BusinessUnit', form.unit),
      text('CardCode', form.consultant),
      bare('DateFrom', updated?.from),
      bare('DateTo', updated?.to),
    ),
  };
}

export const downloadResume = (user: number, language: number): Read => ({
  entity: 'ResumeDownloadService',
  query: filter(bare('UserId', user), bare('LanguageId', language), text('File_Type', 'PDF')),
});
