import { AttachmentFile } from '@shared/file-upload/zone-file';
import { TextKey } from '@core/texts/dictionaries';
import { Group, NewRequest, Priority, RequestFile, RequestRow, RequestType } from './request-records';

/** The type whose requests need a file, for which there is a template. */
export const WITH_TEMPLATE = 'cd6200c9-d8d7-4d1f-a73c-dce6a172c0ab';

/** What requests about some documents always say. They have the first priority and take no files. */
const presets: Partial<Record<string, TextKey>> = {
  ZVX_TimesheetAdjustment: 'REQUEST.INNER.TIMESHEET_ADJUSTMENT.TITLE',
  ZVX_Vacation: 'REQUEST.INNER.VACATION.TITLE',
};
export const presetOf = (type: RequestType | undefined): TextKey | undefined => presets[type?.related.table ?? ''];

/** A value that the address of a form brings, and what the menu lets the user do with it. */
export interface Given {
  value: string;
  readonly: boolean;
  displayed: boolean;
}

/** Ids in an address are whole numbers; everything else counts as absent. */
export const wholeId = (given: Given | null): number | null =>
  given && /^\d{1,15}$/.test(given.value) ? Number(given.value) : null;

/** What the user enters beside the document of the type. */
export interface Entry {
  group: Group;
  type: RequestType;
  priority: Priority;
  description: string;
  files: RequestFile[];
}

export type EntryField = 'group-select' | 'type-select' | 'priority-select' | 'description-textarea' | 'attachments';

/** Ids of the fields that lack something, from top to bottom. */
export function missingFields(entry: Partial<Entry>, needsFile: boolean): EntryField[] {
  const fields: [EntryField, boolean][] = [
    ['group-select', !entry.group],
    ['type-select', !entry.type],
    ['priority-select', !entry.priority],
    ['description-textarea', !entry.description?.trim()],
    ['attachments', needsFile && !entry.files?.length],
  ];
  return fields.filter(([, missing]) => missing).map(([id]) => id);
}

/** Picked files as requests carry them. */
export const toRequestFiles = (files: readonly AttachmentFile[]): RequestFile[] =>
  files.map(({ Attachment_Name, Attachment_Data }) => ({ File_Name: Attachment_Name, File_Content: Attachment_Data }));

/** The request itself, with the id of the document that its type asks for. Files that went with the document stay out. */
export function toRequest(
  { group, type, priority, description, files }: Entry,
  document: { id: number; hasFiles: boolean } | null,
): NewRequest {
  return {
    R_Group_ID: group.Id,
    AD_Role_ID: group.role,
    R_RequestType_ID: type.Id,
    Priority: priority.Id,
    Summary: description,
    ...(type.related.id === null ? {} : { AD_Table_ID: type.related.id, Record_ID: document?.id ?? null }),
    ...(document?.hasFiles ? {} : { Files: files }),
  };
}

/** What makes a request recognisable among others. */
type Marks = Pick<NewRequest, 'R_Group_ID' | 'R_RequestType_ID' | 'Priority' | 'Summary'>;

/** Whether a row of a list may be a request that was sent. */
export const looksLike = ({ Request_Group, Request_Type, Priority, Summary }: RequestRow, sent: Marks): boolean =>
  Request_Group?.Key === sent.R_Group_ID &&
  Request_Type?.Key === sent.R_RequestType_ID &&
  Priority === sent.Priority &&
  Summary === sent.Summary;
