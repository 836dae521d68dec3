import { session } from '@core/storage/storage';

/**
 * The ticket that a new one refers to. Its own form leaves it in the session storage, where the form of the new ticket takes
 * it.
 */
export interface TicketReference {
  guid: string;
  /** The ticket's number. */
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
