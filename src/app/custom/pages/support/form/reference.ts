import { session } from '@core/storage/storage';

/** The ticket to which a new one refers, as the form of the first hands it over. */
export interface TicketReference {
  guid: string;
  /** Its number. */
  id: string;
  description: string;
  processType?: string;
  category?: string;
}

export const leaveReference = (reference: TicketReference): void => session.setJson('referenceObject', reference);

export function takeReference(): TicketReference | null {
  const reference = session.json<TicketReference>('referenceObject');
  session.remove('referenceObject');
  return reference;
}
