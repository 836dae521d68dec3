import { TextKey } from '@core/texts/dictionaries';
import { joined } from '@core/values/lists';
import { CellPart } from '@shared/table/cell';
import { Column } from '@shared/table/table-column';
import { Facet } from '@shared/table/table-settings';

/** A ticket as the backend lists it. */
export interface ListedTicket {
  Guid: string;
  Object_ID: string;
  Description: string;
  Process_Type: string;
  Process_Type_Description: string;
  Category_Description: string;
  Priority: string;
  Priority_Description: string;
  User_Status: string;
  User_Status_Description: string;
  Sla: string;
  Created_By: { Name: string } | null;
  Created_At: string | null;
  Changed_At: string | null;
  Attachment_No: number;
  // Only the Brisvale desk sends the following fields.
  Assigned_To?: string;
  Client?: string;
  Notificator?: string;
  Cat01?: string;
  Cat02?: string;
  Cat03?: string;
  Cat04?: string;
  Cat05?: string;
}

/** Icons that show how a ticket stands against the time agreed for it. */
const slaIcons: Record<string, CellPart> = {
  1: { icon: 'fas fa-check', class: 'color-green' },
  2: { icon: 'fas fa-exclamation-triangle', class: 'color-yellow' },
  3: { icon: 'fas fa-times-circle', class: 'color-red' },
};

/** Makes a listed ticket ready for table, quick filter and sheet. */
export const toRow = (ticket: ListedTicket) => ({
  ...ticket,
  slaIcon: slaIcons[ticket.Sla] ?? null,
  hasAttachment: ticket.Attachment_No > 0 ? { icon: 'fas fa-paperclip' } : null,
  Created_By_Name: ticket.Created_By?.Name ?? '',
  Priority_Description_Complete: joined('-', ticket.Priority, ticket.Priority_Description),
});

export type TicketRow = ReturnType<typeof toRow>;

/** The groups of the quick filter. `type` is the caption of the process type, which differs between desks. */
export const facets = (type: TextKey): Facet<TicketRow>[] => [
  { caption: type, id: 'Process_Type', name: 'Process_Type_Description' },
  { caption: 'APP.STATUS', id: 'User_Status', name: 'User_Status_Description' },
  { caption: 'SUPPORT.PRIORITY', id: 'Priority', name: 'Priority_Description_Complete' },
  { caption: 'SUPPORT.CREATED_BY', id: 'Created_By_Name' },
];

export const sheetColumns = (type: TextKey): Column<TicketRow>[] => [
  { caption: 'SUPPORT.SLA', field: 'Sla' },
  { caption: 'SUPPORT.ID', field: 'Object_ID' },
  { caption: type, field: 'Process_Type_Description' },
  { caption: 'SUPPORT.CATEGORY', field: 'Category_Description' },
  { caption: 'SUPPORT.PRIORITY', field: 'Priority_Description_Complete' },
  { caption: 'SUPPORT.DESCRIPTION', field: 'Description' },
  { caption: 'SUPPORT.CREATED_BY', field: 'Created_By_Name' },
  { caption: 'APP.STATUS', field: 'User_Status_Description' },
  { caption: 'SUPPORT.CREATED_ON', field: 'Created_At', type: 'dateTimeSeconds' },
  { caption: 'SUPPORT.CHANGED_ON', field: 'Changed_At', type: 'dateTimeSeconds' },
  { caption: 'SYSTEM.ATTACHMENTS', field: 'Attachment_No' },
];
