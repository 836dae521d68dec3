import { PersonRecord } from '@shared/person/to-contact';

// The records that the backend sends with a ticket.

interface TicketPerson extends PersonRecord {
  AD_User_ID: number;
  BusinessUnit_ID?: number | null;
}

export interface TicketText {
  /** Code of the kind of text. */
  TD_ID: string;
  /** Name of the kind of text. */
  Description: string;
  TDFCreated_At: string;
  /** The author's name. */
  TDFUser: string | null;
  User_Information?: TicketPerson | null;
  Text: string;
}

export interface TicketAttachment {
  File_Name: string;
  Guid: string;
  Created_By: { Name: string } | null;
  Created_At: string;
}

/** A ticket that another one is linked to. */
export interface LinkedTicket {
  Guid: string;
  Object_ID: string;
  Description: string;
  User_Status_Description: string;
  /** CSS classes of the icon. */
  Icon: string;
  /** 1, or 2 for a ticket that belongs to the one of level 1 above it. */
  Level: number;
}

/** Whether each button is visible, and whether it can be pressed. The backend decides on both. */
type Flags = { [name in `${'Visible' | 'Enable'}_${'Update' | 'Close' | 'Approve' | 'Disapprove' | 'Ref'}`]?: boolean };

export interface Ticket extends Flags {
  Guid: string;
  /** The ticket's number. */
  Object_ID: string;
  /** The ticket's subject. */
  Description: string;
  Process_Type: string;
  Process_Type_Description?: string;
  /** Id of the ticket's category on the deepest level. */
  Category_ID: string;
  Priority: string;
  User_Status: string;
  User_Status_Description: string;
  Substatus_Description: string | null;
  Created_By: TicketPerson | null;
  Processor_Detail: TicketPerson | null;
  Processadores: { User_Information: TicketPerson | null }[] | null;
  Texts: TicketText[] | null;
  Attachments: TicketAttachment[] | null;
  Document_Flows: LinkedTicket[] | null;
  Created_At: string;
  Changed_At: string | null;
  Date_Start_Plan: string | null;
  Date_End_Plan: string | null;
  /**
   * "X" for a ticket with an estimate. `Ev_Pc_Stat_Desc` is "D" while that waits for the customer, and "F" once it is approved.
   */
  Ev_Is_Pc: string;
  Ev_Pc_Stat_Desc: string;
  /** Hours consumed so far. The next two are the hours of the estimate, and those that were approved. */
  Tot_Hr_Chamado: number | null;
  Tot_Hr_PC: number | null;
  Tot_Hr_Aprovada_PC: number | null;
  /** "X" if the hours are part of the contract's baseline. */
  Baseline: string | null;
  /** The client. Only tickets of a desk with clients have one, and a notifier. */
  Cliente?: string | null;
  Notificador?: string | null;
}

export const STATUS = {
  processing: 'E0002',
  authorAction: 'E0003',
  confirmed: 'E0008',
  approve: 'E0099',
  disapprove: 'E0098',
};

/** An attachment to be sent, with its content in hexadecimal. */
export interface TicketFile {
  File_Name: string;
  File_Content: string;
}

const hourFormat = new Intl.NumberFormat('pt-BR', { maximumFractionDigits: 2 });

/** Formats hours in the same way for all languages: 1234.5 becomes "1.234,5". */
export const hours = (count: number | null | undefined): string => (count == null ? '' : hourFormat.format(count));

/** A ticket's texts, newest first. Their times all have the same format, so they can be compared as strings. */
export const history = ({ Texts }: Ticket): TicketText[] =>
  [...(Texts ?? [])].sort((a, b) =>
    a.TDFCreated_At < b.TDFCreated_At ? 1 : a.TDFCreated_At > b.TDFCreated_At ? -1 : 0,
  );

const pictures: Record<string, number> = {
  SU01: 29,
  ZT01: 30,
  ZT31: 30,
  ZT02: 31,
  ZT30: 31,
  ZT03: 32,
  ZT04: 33,
  ZT05: 34,
  ZT06: 34,
  ZT07: 39,
  SUSD: 35,
  SUZZ: 36,
  SUDL: 37,
};

/** The number of the icon for a kind of text. */
export const textIcon = (kind: string): number => pictures[kind] ?? 28;

/** The ids of up to four people who work on a ticket beside its main processor. */
export function otherProcessors({ Processor_Detail, Processadores }: Ticket): (number | null)[] {
  const first = (Processadores ?? []).slice(0, 4).map(({ User_Information }) => User_Information?.AD_User_ID);
  const others = first.filter((id) => id !== undefined && id !== Processor_Detail?.AD_User_ID) as number[];
  return [0, 1, 2, 3].map((i) => others[i] ?? null);
}
