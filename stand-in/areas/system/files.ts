/*
 * Keeps attached files as rows with base64 content, beginning with one sample. Files uploaded for
 * a document wait here until file in life.ts copies them into the request.
 */
import { type Area } from '../../area';
import { requireDocumentOfFile } from '../requests/life';

const text = (content: string) => Buffer.from(content).toString('base64');

/** Attached files, in base64. What users upload can be downloaded again. */
export const area: Area = {
  system: {
    Attachments: {
      key: ['AD_Attachment_ID', 'Attachment_Name'],
      rows: [
        {
          AD_Attachment_ID: 1000001,
          Attachment_Name: 'Plan #1 & costs.txt',
          Attachment_Data: text('Costs rise by 100 % – até já!\n'),
          AD_Table_ID: null,
          Record_ID: null,
        },
      ],
      create: {
        required: ['Attachment_Name', 'Attachment_Data'],
        run: (call, save) => {
          // Checked before save, so a refused file isn't stored.
          requireDocumentOfFile(call);
          // The answer leaves out the content, which the client has just sent.
          const { Attachment_Data: _, ...row } = save({ AD_Attachment_ID: call.store.newId() });
          return row;
        },
      },
    },
  },
};
