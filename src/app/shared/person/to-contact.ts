import { Contact } from './person';
import { Pictures } from './pictures';

/** A person as the backend's records contain him. */
export interface PersonRecord {
  Name: string | null;
  Description: string | null;
  Picture_ID: number | null;
  CellPhone: string | null;
  Phone?: string | null;
  Email: string | null;
}

/** Converts a person for `person-card`; null if the record names nobody. */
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
