import { City, Location, PartnerLocation } from '../data/places';

/** An address as a form holds it, beside the values of its record. */
export interface Address {
  country: number | null;
  region: number | null;
  city: City;
  /** What the select of the city holds: an id, or a name that was typed. */
  cityChoice: string | null;
  /** The stored city where no list has it. It stays on offer after another was chosen. */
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

/** The entry with this address. All else that the backend has sent in it stays. */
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

/** A form's values without those of its address. */
export const withoutAddress = <V extends Address>(values: V): Omit<V, keyof Address> =>
  Object.fromEntries(Object.entries(values).filter(([name]) => !(name in blankAddress))) as Omit<V, keyof Address>;

/** Only a text that is wholly an offered id stands for that city: "25 de Mayo" is a name. */
export const cityFor = (choice: string | null, offered: readonly City[]): City =>
  offered.find(({ C_City_ID }) => String(C_City_ID) === choice) ?? { C_City_ID: null, Name: choice ?? '' };
