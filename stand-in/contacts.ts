import type { Row } from './engine/entity';
import { personById } from './firm';

/** Creates the contact data of somebody who is named in a record, for the card that shows him. */
export function contact({ AD_User_ID: id, Name }: Row): Row {
  const person = personById(id);
  return {
    AD_User_ID: id,
    Name,
    Description: person?.description ?? 'Key user',
    Picture_ID: person ? (person.picture ?? person.id) : 0,
    CellPhone: person?.phone2 ?? `+55 11 9${String(id).slice(-8).padStart(8, '5')}`,
    Phone: person?.phone ?? null,
    Email: person?.email ?? `user${id}@customer.example.com`,
  };
}
