import { City, Location, PartnerLocation } from '../data/places';

/** An address as a form holds it, together with the other values of the record. */
export interface Address {
  country: number | null;
  region: number | null;
  city: City;
  /** The value of the city field: an id, or a name that the user has typed. */
  cityChoice: string | null;
  /** The stored city, if it isn't in the backend's list. It stays among the options even after another was chosen. */
  unlistedCity: City | null;
  street: string | null;
  number: string | null;
  complement: string | null;
  district: string | null;
  zipCode: string | null;
}

export const noCity: City = { C_City_ID: null, Name: '' };

export const blankAddress: Address = {
  country: null,
  region: null,
  city: noCity,
  cityChoice: null,
  unlistedCity: null,
  street: '',
  number: '',
  complement: '',
  district: '',
  zipCode: '',
};

export function addressOf(entry: PartnerLocation | null | undefined): Address {
  const location = entry?.C_Location;
  if (!location) return blankAddress;
  const city = location.C_City ?? noCity;
  return {
    country: location.C_Country_ID ?? null,
    region: location.C_Region_ID ?? null,
    city,
    cityChoice: String(city.C_City_ID ?? city.Name ?? '') || null,
    unlistedCity: city.C_City_ID === 0 ? city : null,
    street: location.Address1,
    number: location.Address2,
    complement: location.Address3,
    district: location.Address4,
    zipCode: location.Postal,
  };
}

/** Puts an address into an entry of the backend. All its other fields stay unchanged. */
export const withAddress = (
  entry: PartnerLocation | null | undefined,
  address: Address,
): PartnerLocation & { C_Location: Location } => ({
  ...entry,
  C_Location: {
    ...entry?.C_Location,
    C_Country_ID: address.country,
    C_Region_ID: address.region,
    Address1: address.street,
    Address2: address.number,
    Address3: address.complement,
    Address4: address.district,
    Postal: address.zipCode,
    C_City: address.city,
  },
});

/** Removes the address from a form's values. */
export const withoutAddress = <V extends Address>(values: V): Omit<V, keyof Address> =>
  Object.fromEntries(Object.entries(values).filter(([name]) => !(name in blankAddress))) as Omit<V, keyof Address>;

/**
 * Finds the chosen city. Only a text that is exactly the id of an option means that city; others, such as "25 de Mayo", are
 * names.
 */
export const cityFor = (choice: string | null, offered: readonly City[]): City =>
  offered.find(({ C_City_ID }) => String(C_City_ID) === choice) ?? { C_City_ID: null, Name: choice ?? '' };
