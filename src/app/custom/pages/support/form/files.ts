import { toHexadecimal } from '@core/backend/file-content';
import { AttachmentFile } from '@shared/file-upload/zone-file';
import { TicketFile } from '../ticket';

/** Converts files that the user has picked into the form that tickets use. */
export const toTicketFiles = (files: readonly AttachmentFile[]): TicketFile[] =>
  files.map(({ Attachment_Name, Attachment_Data }) => ({
    File_Name: Attachment_Name,
    File_Content: toHexadecimal(Attachment_Data),
  }));
