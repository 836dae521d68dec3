import { bare, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';

export interface Country {
  C_Country_ID: number;
  Name: string;
  /** Code of the country, such as "BR". */
  CountryCode: string;
}

export interface Region {
  C_Region_ID: number;
  Description: string;
}

export interface City {
  /** 0 for a city that the backend only knows by its name; null for one that the user has just typed. */
  C_City_ID: number | null;
  Name: string | null;
}

export interface Location {
  /** Missing in a new address. */
  C_Location_ID?: number;
  C_Country_ID: number | null;
  C_Region_ID: number | null;
  C_City: City | null;
  /** `Address1` to `Address4` are street, number, complement and district. */
  Address1: string | null;
  Address2: string | null;
  Address3: string | null;
  Address4: string | null;
  Postal: string | null;
}

/** An address of a partner or user. It is read and saved as part of their record. */
export interface PartnerLocation {
  C_Location: Location | null;
}

export const getCountries = (): Read<Country[]> => ({
  entity: 'Countries',
  system: 'system',
  query: ['$select=C_Country_ID,Name,CountryCode'],
});

export const getRegions = (country: number): Read<Region[]> => ({
  entity: 'Regions',
  system: 'system',
  query: ['$select=C_Region_ID,Description', ...filter(bare('C_Country_ID', country))],
});

export const getCities = (country: number, region: number): Read<City[]> => ({
  entity: 'Cities',
  system: 'system',
  query: ['$select=C_City_ID,Name', ...filter(bare('C_Country_ID', country), bare('C_Region_ID', region))],
});
