import { type Area, breaksRule, type Call, type Make, type Row, t } from '../../../area';
import { administrators, rowOf } from './rules';

const countries = Object.entries({
  BR: t('Brazil', 'Brasil', 'Brasil'),
  US: t('United States', 'Estados Unidos', 'Estados Unidos'),
  CO: t('Colombia', 'Colômbia', 'Colombia'),
  AR: 'Argentina',
  CL: 'Chile',
  MX: t('Mexico', 'México', 'México'),
  PT: 'Portugal',
  MC: t('Monaco', 'Mônaco', 'Mónaco'),
}).map(([CountryCode, Name], i) => ({ C_Country_ID: 101 + i, Name, CountryCode }));

/** The cities of each region, country by country in the order of `countries`. Monaco has no regions. */
const places: Record<string, string>[] = [
  {
    'São Paulo': 'São Paulo,Campinas,Santos,Santa Bárbara d’Oeste',
    'Rio Grande do Sul': 'Porto Alegre,Caxias do Sul,Pelotas',
    'Rio de Janeiro': 'Rio de Janeiro,Niterói',
    Paraná: 'Curitiba,Londrina',
    Pernambuco: 'Recife,Olinda',
  },
  { California: 'Los Angeles,San Diego,San Jose', Florida: 'Miami,Orlando', Texas: 'Austin,Dallas,Houston' },
  { Antioquia: 'Medellín,Envigado', Cundinamarca: 'Bogotá,Chía', 'Valle del Cauca': 'Cali,Palmira' },
  { 'Buenos Aires': 'La Plata,Mar del Plata' },
  { Valparaíso: 'Valparaíso,Viña del Mar' },
  { Jalisco: 'Guadalajara' },
  { Lisboa: 'Lisboa,Sintra' },
];

const regions = places.flatMap((country, i) =>
  Object.entries(country).map(([Description, names], j) => ({
    C_Region_ID: (101 + i) * 100 + j,
    C_Country_ID: 101 + i,
    Description,
    Cities_Ex: names.split(','),
  })),
);

const cities = regions.flatMap(({ C_Region_ID, C_Country_ID, Cities_Ex }) =>
  Cities_Ex.map((Name, i) => ({ C_City_ID: C_Region_ID * 100 + i, C_Region_ID, C_Country_ID, Name })),
);

/**
 * Creates an address, in the city called `cityName` if there is one. Depending on `turn`, some addresses have a city that isn't
 * listed, no city, or empty lines.
 */
export function sampleAddress({ int, pick }: Make, id: number, turn: number, cityName?: string | null): Row {
  const city = cities.find(({ Name }) => Name === cityName) ?? pick(cities.slice(0, 27));
  const odd = turn % 7;
  const listed = { C_City_ID: city.C_City_ID, Name: city.Name };
  return {
    C_BPartner_Location_ID: id,
    IsBillTo: true,
    C_Location: {
      C_Location_ID: id,
      C_Country_ID: city.C_Country_ID,
      C_Region_ID: city.C_Region_ID,
      C_City: odd === 1 ? { C_City_ID: 0, Name: 'Vila Esperança' } : odd === 2 ? null : listed,
      Address1: pick(['Avenida Central', 'Rua das Acácias', 'Calle del Comercio', 'Harbour Road']),
      Address2: String(int(1, 2000)),
      Address3: odd === 2 || odd === 3 ? null : `Sala ${int(1, 40)}`,
      Address4: odd === 2 || odd === 3 ? null : 'Centro',
      Postal: odd === 3 ? null : `${int(10_000, 99_999)}-${int(100, 999)}`,
      IsValidated: false,
    },
  };
}

const elsewhere = t(
  'State and city have to lie in the country of the address.',
  'Estado e cidade precisam pertencer ao país do endereço.',
  'El estado y la ciudad deben pertenecer al país de la dirección.',
);

/** Returns an address as it is stored. A new one gets its ids, and a city that was typed instead of chosen has the id 0. */
export function storedAddress(call: Call, entry: Row): Row {
  const location: Row = entry['C_Location'] ?? {};
  const { C_Country_ID: country, C_Region_ID: region, C_City: city } = location;
  if (region && rowOf(call, 'Regions', region)?.['C_Country_ID'] !== country) throw breaksRule(elsewhere);
  if (city?.C_City_ID && rowOf(call, 'Cities', city.C_City_ID)?.['C_Region_ID'] !== region) throw breaksRule(elsewhere);
  const id = location['C_Location_ID'] ?? call.store.newId();
  const typed = city?.Name?.trim() ? { C_City_ID: 0, Name: city.Name } : null;
  return {
    C_BPartner_Location_ID: id,
    ...entry,
    C_Location: { ...location, C_Location_ID: id, C_City: city?.C_City_ID ? city : typed },
  };
}

/** The countries, regions and cities that address fields offer. */
export const area: Area = {
  system: {
    Countries: { key: 'C_Country_ID', read: administrators, rows: countries },
    Regions: { key: 'C_Region_ID', read: administrators, rows: regions },
    Cities: { key: 'C_City_ID', read: administrators, rows: cities },
  },
};
