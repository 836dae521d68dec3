import { computed, effect, untracked } from '@angular/core';
import { Screen } from '@core/screen/screen';
import { local } from '@core/storage/storage';
import { sortArray } from '@core/values/lists';
import { Field } from '@forms/field';
import { Form } from '@forms/form';
import { OptionList, someOf } from '@forms/option-list';
import { City, Country, getCities, getCountries, getRegions, Region } from '../data/places';
import { Address, cityFor, noCity } from './address';

const ADDRESS = 'CRUD.BUSINESS_PARTNER.ADDRESS';

/**
 * The eight fields of an address with their lists. Regions and cities are loaded whenever the country or region in the form
 * changes, whether by the user or by the screen.
 */
export class AddressFields {
  private readonly regions: OptionList<Region, [number]>;
  private readonly cities: OptionList<City, [number, number]>;
  readonly countries: OptionList<Country>;

  /** `presets` says whether the form gets the usual country while it has none. */
  constructor(
    screen: Screen,
    private readonly form: () => Pick<Form<Address>, 'values' | 'set'>,
    private readonly presets: () => boolean,
  ) {
    const settings = { keepsRows: true, loaded: () => this.presetCountry() };
    this.countries = new OptionList(screen, getCountries, { id: 'C_Country_ID', text: 'Name', ...settings });
    this.regions = new OptionList(screen, getRegions, { id: 'C_Region_ID', text: 'Description' });
    this.cities = new OptionList(screen, getCities, { id: 'C_City_ID', text: 'Name', loaded: () => this.takeCity() });
    const [country, region] = [computed(() => this.values().country), computed(() => this.values().region)];
    effect(() => this.loadRegions(country()));
    effect(() => this.loadCities(country(), region()));
  }

  /** The country of the user's language, such as Brazil for "pt_BR"; null until the countries are loaded. */
  usualCountry(): number | null {
    const code = local.get('language')?.split('_').at(-1);
    const countries = this.countries.rows().filter(({ CountryCode }) => CountryCode === code);
    return sortArray(countries, 'Name')[0]?.C_Country_ID ?? null;
  }

  presetCountry(): void {
    if (this.presets() && this.values().country === null) this.form().set({ country: this.usualCountry() });
  }

  /** Returns the fields. Their ids begin with `prefix`. */
  fields(prefix: string, { needsCountry = false } = {}): Field<Address>[] {
    const cities = someOf(this.cities, (rows) => this.offered(rows));
    return [
      {
        kind: 'native',
        of: 'country',
        holdsNumber: true,
        id: `${prefix}-country`,
        label: `${ADDRESS}.COUNTRY`,
        options: this.countries,
        noEmptyEntry: needsCountry,
        changed: () => ({ region: null, ...this.dropCity() }),
      },
      {
        kind: 'native',
        of: 'region',
        holdsNumber: true,
        id: `${prefix}-state`,
        label: `${ADDRESS}.STATE`,
        options: this.regions,
        locked: ({ country }) => country === null,
        changed: () => this.dropCity(),
      },
      {
        kind: 'single',
        of: 'cityChoice',
        id: `${prefix}-city`,
        label: `${ADDRESS}.CITY`,
        options: cities,
        allowsNew: true,
        locked: ({ region }) => region === null,
        changed: () => this.takeCity(),
      },
      { kind: 'text', of: 'street', id: `${prefix}-street`, label: `${ADDRESS}.STREET` },
      { kind: 'text', of: 'number', id: `${prefix}-number`, label: `${ADDRESS}.NUMBER` },
      { kind: 'text', of: 'complement', id: `${prefix}-complement`, label: `${ADDRESS}.COMPLEMENT` },
      { kind: 'text', of: 'district', id: `${prefix}-district`, label: `${ADDRESS}.DISTRICT` },
      { kind: 'text', of: 'zipCode', id: `${prefix}-zipcode`, label: `${ADDRESS}.ZIPCODE` },
    ];
  }

  private values(): Address {
    return this.form().values();
  }

  /** Adds the address's own city to the options if the list lacks it or couldn't be loaded, so that its name is shown. */
  private offered(listed: readonly City[]): City[] {
    const { city, unlistedCity } = this.values();
    const missing = !!city.C_City_ID && !listed.some(({ C_City_ID }) => C_City_ID === city.C_City_ID);
    return [...listed, ...(unlistedCity ? [unlistedCity] : []), ...(missing ? [city] : [])];
  }

  /** Finds the chosen city in the list, also when that arrives after the choice. */
  private takeCity(): void {
    const { cityChoice } = this.values();
    this.form().set({ city: cityFor(cityChoice, this.offered(this.cities.rows())) });
  }

  /** Removes the city at once, as the list of another region may come late or not at all. */
  private dropCity() {
    this.form().set({ city: noCity });
    return { cityChoice: null };
  }

  private loadRegions(country: number | null): void {
    untracked(() => this.regions.loadFor(country));
  }

  private loadCities(country: number | null, region: number | null): void {
    untracked(() => (country === null || region === null ? this.cities.empty() : this.cities.load(country, region)));
  }
}
