import { Address, addressOf, blankAddress, withAddress, withoutAddress } from '../address/address';
import { Partner } from '../data/partners';
import { PartnerLocation } from '../data/places';
import { CNPJ, CPF } from '../tax-number';

/**
 * A partner in its form. The values of `Address` are a new partner's only address, or the one of a stored partner that is open.
 * Since the addresses are values like all others, Cancel takes them back and a repeated Save sends the same again.
 */
export interface PartnerForm extends Partner, Address {
  C_BPartner_Locations: PartnerLocation[];
  /** The open address: its place in the list, which for a new one is behind the last, and how it was when it opened. */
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

/** Only the number that has a box changes its form; the other goes back as it came. */
const taxNumber = (partner: Partner, form: 'shown' | 'sent'): Partial<Pick<Partner, 'LBR_CPF' | 'LBR_CNPJ'>> => ({
  ...(isPerson(partner) && { LBR_CPF: CPF[form](partner.LBR_CPF) }),
  ...(isCompany(partner) && { LBR_CNPJ: CNPJ[form](partner.LBR_CNPJ) }),
});

export const partnerForm = (partner: Partner): PartnerForm => ({
  ...partner,
  ...taxNumber(partner, 'shown'),
  // An address without a city goes back with an empty one.
  C_BPartner_Locations: (partner.C_BPartner_Locations ?? []).map((entry) =>
    entry.C_Location ? withAddress(entry, addressOf(entry)) : entry,
  ),
  ...closed,
});

/** Opens the address at that place, or a new one behind the last. One without a country gets the usual one. */
export function openAddress(form: PartnerForm, place: number, usualCountry: number | null): Partial<PartnerForm> {
  const address = addressOf(form.C_BPartner_Locations[place]);
  const opened = { ...address, country: address.country ?? usualCountry };
  return { ...opened, openAddress: { place, opened } };
}

export const closeAddress = (): Partial<PartnerForm> => closed;

/** Puts the open address into the list. */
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

/** It has its one address also when nobody has touched it. */
export const createdPartner = (form: PartnerForm): object => body(form, [withAddress(null, form)]);

/** An open address goes along if the user has changed it. */
function sentLocations(form: PartnerForm): PartnerLocation[] {
  const sent = (address: Address) => JSON.stringify(withAddress(null, address));
  const touched = form.openAddress && sent(form) !== sent(form.openAddress.opened);
  return (touched ? keepAddress(form) : form).C_BPartner_Locations;
}

export const changedPartner = (form: PartnerForm): object => body(form, sentLocations(form));

const keyOf = (entry: PartnerLocation) => entry.C_Location?.C_Location_ID;

/** What an address says, whatever key its city has got. */
const wording = ({ C_Location: at }: PartnerLocation): string =>
  [
    at?.C_Country_ID,
    at?.C_Region_ID,
    at?.C_City?.Name,
    at?.Address1,
    at?.Address2,
    at?.Address3,
    at?.Address4,
    at?.Postal,
  ]
    .map((part) => String(part ?? '').trim())
    .join('\n');

/** New addresses that were stored get their keys. Sent without them, they would be stored once more, and none can be removed. */
export function recoveredPartner(form: PartnerForm, sent: PartnerForm, stored: PartnerForm): Partial<PartnerForm> {
  const [before, locations] = [sentLocations(sent), [...form.C_BPartner_Locations]];
  const fresh = stored.C_BPartner_Locations.filter((entry) => !before.some((known) => keyOf(known) === keyOf(entry)));
  before.forEach((entry, place) => {
    const at = keyOf(entry) ? -1 : fresh.findIndex((found) => wording(found) === wording(entry));
    if (at < 0) return;
    const [found] = fresh.splice(at, 1);
    // It may have been changed since.
    const location = { ...found.C_Location!, ...locations[place]?.C_Location, C_Location_ID: keyOf(found) };
    locations[place] = { ...found, C_Location: location };
  });
  return { C_BPartner_Locations: locations };
}
