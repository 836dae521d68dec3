/*
 * Asks the backend for the people in charge of one contract, after passing its number through
 * withoutZeros, and turns such a person into a contact, with the picture looked up by Image_ID.
 */
import { filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Contact } from '@shared/person/person';
import { Pictures } from '@shared/person/pictures';
import { withoutZeros } from './ticket-lists';

/** A person who is responsible for a contract. */
export interface Partner {
  Short_Name: string | null;
  Full_Name: string | null;
  Email: string | null;
  Phone: string | null;
  Phone2: string | null;
  Image_ID: number | null;
}

export interface ContractPartners {
  Process_Quality_Manager: Partner | null;
  Business_Unit: Partner | null;
  Delivery_Manager: Partner | null;
}

export const getContractPartners = (contract: string): Read<ContractPartners[] | null> => ({
  entity: 'Partners',
  query: filter(text('Filter_Reference', withoutZeros(contract), () => true)),
});

/**
 * A missing short name becomes an empty text, while a missing full name or email stays null.
 * Phone2 is listed before Phone.
 */
export const partnerContact = (
  { Short_Name, Full_Name, Image_ID, Phone, Phone2, Email }: Partner,
  pictures: Pictures,
): Contact => ({
  name: Short_Name ?? '',
  description: Full_Name,
  picture: pictures.of(Image_ID),
  phones: [Phone2, Phone],
  email: Email,
});
