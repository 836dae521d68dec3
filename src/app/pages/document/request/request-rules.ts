import { AttachmentFile } from '@shared/file-upload/zone-file';
import { Reference } from '@core/backend/references';
import { TextKey } from '@core/texts/dictionaries';
import { Group, NewRequest, RequestFile, RequestRow, RequestType } from './request-records';

/** Id of the request type that requires a file, for which a template is offered. */
export const WITH_TEMPLATE = 'cd6200c9-d8d7-4d1f-a73c-dce6a172c0ab';

/** Fixed descriptions for requests about some documents. Such requests also have the highest priority and no files. */
const presets: Partial<Record<string, TextKey>> = {
  ZVX_TimesheetAdjustment: 'REQUEST.INNER.TIMESHEET_ADJUSTMENT.TITLE',
  ZVX_Vacation: 'REQUEST.INNER.VACATION.TITLE',
};
export const presetOf = (type: RequestType | undefined): TextKey | undefined => presets[type?.related.table ?? ''];

/** A value from the address of the form, and whether the menu lets the user see and change it. */
export interface Given {
  value: string;
  readonly: boolean;
  displayed: boolean;
}

/** Reads an id from the address. Anything but a whole number counts as missing. */
export const wholeId = (given: Given | null): number | null =>
  given && /^\d{1,15}$/.test(given.value) ? Number(given.value) : null;

/** The user's entries, apart from the document. */
export interface Entry {
  group: Group;
  type: RequestType;
  priority: Reference;
  description: string;
  files: RequestFile[];
}

export type EntryField = 'group-select' | 'type-select' | 'priority-select' | 'description-textarea' | 'attachments';

/** Ids of the fields whose value is missing or too long, from top to bottom. */
export function missingFields(entry: Partial<Entry>, needsFile: boolean): EntryField[] {
  const fields: [EntryField, boolean][] = [
    ['group-select', !entry.group],
    ['type-select', !entry.type],
    ['priority-select', !entry.priority],
    ['description-textarea', !entry.description?.trim() || entry.description.length > 2000],
    ['attachments', needsFile && !entry.files?.length],
  ];
  return fields.filter(([, missing]) => missing).map(([id]) => id);
}

/** Converts uploaded files to the format of requests. */
export const toRequestFiles = (files: readonly AttachmentFile[]): RequestFile[] =>
  files.map(({ Attachment_Name, Attachment_Data }) => ({ File_Name: Attachment_Name, File_Content: Attachment_Data }));

/** Converts the entries to a request, with the id of its document. Files that were stored with the document are left out. */
export function toRequest(
  { group, type, priority, description, files }: Entry,
  document: { id: number; hasFiles: boolean } | null,
): NewRequest {
  return {
    R_Group_ID: group.R_Group_ID,
    AD_Role_ID: group.AD_Role_ID,
    R_RequestType_ID: type.Id,
    Priority: priority.Value,
    Summary: description,
    ...(type.related.id === null ? {} : { AD_Table_ID: type.related.id, Record_ID: document?.id ?? null }),
    ...(document?.hasFiles ? {} : { Files: files }),
  };
}

/** The fields by which a sent request can be recognised in a list. */
type Marks = Pick<NewRequest, 'R_Group_ID' | 'R_RequestType_ID' | 'Priority' | 'Summary'>;

/** Whether a request in a list could be the one that was sent. */
export const looksLike = ({ Request_Group, Request_Type, Priority, Summary }: RequestRow, sent: Marks): boolean =>
  Request_Group?.Key === sent.R_Group_ID &&
  Request_Type?.Key === sent.R_RequestType_ID &&
  Priority === sent.Priority &&
  Summary === sent.Summary;
