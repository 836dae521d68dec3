import { storedTwins } from '@core/values/stored-twins';
import { Address, addressOf, blankAddress, withAddress, withoutAddress } from '../address/address';
import { Partner } from '../data/partners';
import { PartnerLocation } from '../data/places';
import { CNPJ, CPF } from '../tax-number';

/**
 * A partner as its form holds it. The values of `Address` are the only address of a new partner, or the opened address of a
 * stored one. All addresses are values of the form, so Cancel resets them, and a repeated save sends the same data again.
 */
export interface PartnerForm extends Partner, Address {
  C_BPartner_Locations: PartnerLocation[];
  /** The opened address: its position in the list (after the last one if it is new), and its values when it was opened. */
  openAddress: { place: number; opened: Address } | null;
}

export const isPerson = ({ LBR_BPTypeBR }: Partner): boolean => LBR_BPTypeBR === 'PF';
export const isCompany = ({ LBR_BPTypeBR }: Partner): boolean => LBR_BPTypeBR === 'PJ';

const closed = { ...blankAddress, openAddress: null };

export const newPartner: PartnerForm = {
  AD_Org_ID: null,
  Value: '',
  Name: '',
  Name2: '',
  Description: '',
  IsCustomer: false,
  IsManufacturer: false,
  IsEmployee: false,
  IsActive: true,
  LBR_BPTypeBR: null,
  LBR_CPF: '',
  LBR_RG: '',
  LBR_CNPJ: '',
  LBR_TypeIE: null,
  LBR_IE: '',
  C_BPartner_Locations: [],
  ...closed,
};

/** Converts the tax number that the form shows. The other one is sent back unchanged. */
const taxNumber = (partner: Partner, form: 'shown' | 'sent'): Partial<Pick<Partner, 'LBR_CPF' | 'LBR_CNPJ'>> => ({
  ...(isPerson(partner) && { LBR_CPF: CPF[form](partner.LBR_CPF) }),
  ...(isCompany(partner) && { LBR_CNPJ: CNPJ[form](partner.LBR_CNPJ) }),
});

export const partnerForm = (partner: Partner): PartnerForm => ({
  ...partner,
  ...taxNumber(partner, 'shown'),
  // An address without a city must be sent back with an empty one.
  C_BPartner_Locations: (partner.C_BPartner_Locations ?? []).map((entry) =>
    entry.C_Location ? withAddress(entry, addressOf(entry)) : entry,
  ),
  ...closed,
});

/**
 * Opens the address at a position; the position after the last one creates a new address. If it has no country, `usualCountry`
 * is preselected.
 */
export function openAddress(form: PartnerForm, place: number, usualCountry: number | null): Partial<PartnerForm> {
  const address = addressOf(form.C_BPartner_Locations[place]);
  const opened = { ...address, country: address.country ?? usualCountry };
  return { ...opened, openAddress: { place, opened } };
}

export const closeAddress = (): Partial<PartnerForm> => closed;

/** Copies the opened address back to the list. */
export function keepAddress(form: PartnerForm): Pick<PartnerForm, 'C_BPartner_Locations'> {
  const locations = [...form.C_BPartner_Locations];
  if (form.openAddress) locations[form.openAddress.place] = withAddress(locations[form.openAddress.place], form);
  return { ...closed, C_BPartner_Locations: locations };
}

function body(form: PartnerForm, locations: PartnerLocation[]): object {
  return {
    ...withoutAddress(form),
    ...taxNumber(form, 'sent'),
    openAddress: undefined,
    C_BPartner_Locations: locations,
  };
}

/** A new partner is always sent with one address, even if it is empty. */
export const createdPartner = (form: PartnerForm): object => body(form, [withAddress(null, form)]);

/** The addresses to send. An opened one is included if the user has changed it. */
function sentLocations(form: PartnerForm): PartnerLocation[] {
  const sent = (address: Address) => JSON.stringify(withAddress(null, address));
  const touched = form.openAddress && sent(form) !== sent(form.openAddress.opened);
  return (touched ? keepAddress(form) : form).C_BPartner_Locations;
}

export const changedPartner = (form: PartnerForm): object => body(form, sentLocations(form));

export const keyOf = (entry: PartnerLocation) => entry.C_Location?.C_Location_ID;

/** The text of an address for comparing. The city counts by its name, because the backend may have given it another id. */
function wording({ C_Location }: PartnerLocation): string {
  const { C_Country_ID, C_Region_ID, C_City, ...at } = C_Location ?? ({} as NonNullable<typeof C_Location>);
  return [C_Country_ID, C_Region_ID, C_City?.Name, at.Address1, at.Address2, at.Address3, at.Address4, at.Postal]
    .map((part) => String(part ?? '').trim())
    .join('\n');
}

/**
 * For a save whose answer got lost: gives new addresses the keys under which the backend has stored them. Without the keys, the
 * next save would store them again, and duplicates can't be removed.
 */
export function recoveredPartner(form: PartnerForm, sent: PartnerForm, stored: PartnerForm): Partial<PartnerForm> {
  const [before, locations] = [sentLocations(sent), [...form.C_BPartner_Locations]];
  const twins = storedTwins(
    before,
    stored.C_BPartner_Locations,
    (entry, found) => !!keyOf(entry) && keyOf(entry) === keyOf(found),
    (entry, found) => !keyOf(entry) && wording(entry) === wording(found),
  );
  before.forEach((entry, place) => {
    const found = !keyOf(entry) && twins.get(entry);
    if (!found) return;
    // The user may have changed the address since it was sent.
    const location = { ...found.C_Location!, ...locations[place]?.C_Location, C_Location_ID: keyOf(found) };
    locations[place] = { ...found, C_Location: location };
  });
  return { C_BPartner_Locations: locations };
}
