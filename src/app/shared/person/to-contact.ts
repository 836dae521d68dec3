import { Contact } from './person';
import { Pictures } from './pictures';

/** Somebody as the backend's records name him. */
export interface PersonRecord {
  Name: string | null;
  Description: string | null;
  Picture_ID: number | null;
  CellPhone: string | null;
  Phone?: string | null;
  Email: string | null;
}

/** His card; null where nobody is named. */
export const toContact = (person: PersonRecord | null | undefined, pictures: Pictures): Contact | null =>
  person?.Name
    ? {
        name: person.Name,
        description: person.Description,
        picture: pictures.of(person.Picture_ID),
        phones: [person.CellPhone, person.Phone],
        email: person.Email,
      }
    : null;
