import { session } from '@core/storage/storage';

/** A customer's judgement of a closed ticket. */
export interface Rating {
  /** 1 to 5, or null if the customer doesn't want to rate. */
  stars: number | null;
  /** Undefined until the customer has typed something. */
  comment?: string;
}

/** Data of the ticket that the form has shown last, from the session storage. A missing id is the text "null". */
export interface RatedTicket {
  number: string | null;
  guid: string | null;
  category: string | null;
  type: string | null;
  processors: (string | null)[];
  businessUnit: string | null;
}

export const ratedTicket = (): RatedTicket => ({
  number: session.get('currentId'),
  guid: session.get('currentGuid'),
  category: session.get('catDescription'),
  type: session.get('processType'),
  businessUnit: session.get('businessUnitID'),
  processors: (['processorId', 'processor2', 'processor3', 'processor4', 'processor5'] as const).map((key) =>
    session.get(key),
  ),
});

const id = (text: string | null): number | null => Number.parseInt(text ?? '', 10) || null;

/** The record for the backend. It is stored even if the customer doesn't want to rate. */
export function ratingRecord(
  ticket: RatedTicket,
  { stars, comment }: Rating,
  user: string | null,
  now = new Date(),
): object {
  const [main, ...others] = ticket.processors.map(id);
  return {
    DocumentNo: ticket.number,
    ZV_ExternalGuid: ticket.guid,
    ZV_TicketRating: stars ?? 0,
    Help: stars ? comment : 'Não avaliado',
    AD_User_ID: id(user),
    DateDoc: now.toISOString().slice(0, 19),
    ZV_DocumentCategory: ticket.category,
    ZVX_ProcessType: ticket.type,
    ZVX_Processor_ID: main,
    ZV_BusinessUnit_ID: id(ticket.businessUnit),
    ZVX_Processor2_ID: others[0],
    ZVX_Processor3_ID: others[1],
    ZVX_Processor4_ID: others[2],
    ZVX_Processor5_ID: others[3],
  };
}
