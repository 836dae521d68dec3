/*
 * Checks how a partner is converted between the backend's record and the form, without a screen or
 * a backend. The constants build one stored company with one address, and `opened` and `addresses`
 * imitate a user who opens an address, types and saves. The main concern is that nothing gets lost
 * or doubled: unknown properties come back, untouched addresses stay as they were, and new ones
 * get their keys. The last two tables check the choice of a city and the masks of the tax numbers.
 */
import { expect, it } from 'vitest';
import { whileTyping } from '@shared/mask/mask';
import { cityFor } from '../address/address';
import { Partner } from '../data/partners';
import { PartnerLocation } from '../data/places';
import { CNPJ, CPF } from '../tax-number';
import {
  changedPartner,
  createdPartner,
  keepAddress,
  newPartner,
  openAddress,
  partnerForm,
  PartnerForm,
  recoveredPartner,
} from './partner-record';

/**
 * Turns a body into what would arrive as JSON. Properties that are undefined, such as
 * `openAddress`, disappear on the way.
 */
const sent = (body: object) => JSON.parse(JSON.stringify(body));
const noCity = { C_City_ID: null, Name: '' };
const blank = { C_Region_ID: null, Address1: '', Address2: '', Address3: '', Address4: '', Postal: '', C_City: noCity };
/**
 * The null and the unknown property are there on purpose: both must come back unchanged, null not
 * as an empty text.
 */
const location = { ...blank, C_Location_ID: 7, C_Country_ID: 1, Address3: null, Unknown: 'inner' };
/**
 * A city id of 0 must count as an id and not as a missing one.
 */
const first = { IsBillTo: true, C_Location: { ...location, C_City: { C_City_ID: 0, Name: 'Itu' } } };
/**
 * The company also has a CPF that isn't a number. It must be sent back as it is, because only the
 * number of the present type is converted.
 */
const stored: Partner = {
  ...sent(createdPartner(newPartner)),
  C_BPartner_ID: 3,
  Unknown: 'outer',
  LBR_BPTypeBR: 'PJ',
  LBR_CNPJ: '11222333000181',
  LBR_CPF: 'of old',
  C_BPartner_Locations: [first],
};
/**
 * Place 0 is the stored address and place 1, after the last one, a new one with 55 as the usual
 * country. The typed values come last, so they differ from those that `openAddress` remembers,
 * which makes the address count as changed.
 */
const opened = (place: number, typed: Partial<PartnerForm> = {}, form = partnerForm(stored)): PartnerForm => ({
  ...form,
  ...openAddress(form, place, 55),
  ...typed,
});
const addresses = (form: PartnerForm) => sent(changedPartner(form)).C_BPartner_Locations;

// The CPF is typed with its punctuation and sent as digits only.
it('sends a new partner with its one address and nothing of the screen', () => {
  expect(sent(createdPartner({ ...newPartner, country: 55, LBR_BPTypeBR: 'PF', LBR_CPF: '111.444.777-35' }))).toEqual({
    ...{ AD_Org_ID: null, Value: '', Name: '', Name2: '', Description: '', IsActive: true },
    ...{ IsCustomer: false, IsManufacturer: false, IsEmployee: false, LBR_TypeIE: null, LBR_IE: '' },
    ...{ LBR_BPTypeBR: 'PF', LBR_CPF: '11144477735', LBR_RG: '', LBR_CNPJ: '' },
    C_BPartner_Locations: [{ C_Location: { ...blank, C_Country_ID: 55 } }],
  });
});

it('sends a stored partner back as it came, an address without a city with an empty one', () => {
  expect(partnerForm(stored).LBR_CNPJ).toBe('11.222.333/0001-81');
  expect(sent(changedPartner(partnerForm(stored)))).toEqual(stored);
  // The null city comes back as an object with a null id and an empty name, which `location` has
  // from `blank`.
  const cityless = partnerForm({ ...stored, C_BPartner_Locations: [{ C_Location: { ...location, C_City: null } }] });
  expect(addresses(cityless)).toEqual([{ C_Location: location }]);
});

it('takes an open address along only when it was changed, and a new one once', () => {
  const added = { C_Location: { ...blank, C_Country_ID: 55, Address1: 'Second' } };
  // The preselected country alone is no change: it is already part of the remembered values, so
  // the untouched new address isn't sent.
  expect(addresses(opened(1))).toEqual([first]);
  expect(addresses(opened(0, { zipCode: '1' }))).toEqual([
    { ...first, C_Location: { ...first.C_Location, Postal: '1' } },
  ]);
  // The new address is kept at place 1, then opened there again and changed. It must replace
  // itself, so two addresses are sent and not three.
  const typed = opened(1, { street: 'First' });
  expect(addresses(opened(1, { street: 'Second' }, { ...typed, ...keepAddress(typed) }))).toEqual([first, added]);
});

it('gives a new address that was stored unnoticed its key, also when it was changed since, and no other one', () => {
  const form = opened(1, { street: 'Second' });
  const stranger = { C_Location: { ...location, C_Location_ID: 8, Address1: 'Stranger' } };
  // What the backend would have stored for the new address: the same wording under key 9. Its city
  // is null, which must still match the empty city that was sent.
  const second = { C_Location: { ...sent(form).C_BPartner_Locations[0].C_Location, ...blank, C_Location_ID: 9 } };
  Object.assign(second.C_Location, { C_Country_ID: 55, Address1: 'Second', C_City: null });
  const after = (...more: object[]) => partnerForm({ ...stored, C_BPartner_Locations: [first, ...more] as never });
  // `now` is the form at present, `form` is what was sent, and `read` is what the backend has
  // afterwards. The result lists key and street of the addresses that the next save would send.
  const keys = (now: PartnerForm, read: PartnerForm) =>
    addresses({ ...now, ...recoveredPartner(now, form, read) }).map(({ C_Location: at }: PartnerLocation) => [
      at?.C_Location_ID,
      at?.Address1,
    ]);
  // The stranger with key 8 comes first in the answer, but its wording differs, so the new address
  // gets key 9.
  expect(keys(form, after(stranger, second))).toEqual([
    [7, ''],
    [9, 'Second'],
  ]);
  // The twin is found by the sent street 'Second', not by the present one. Key 9 is put at place
  // 1, and the next save writes '2nd' over the stored street.
  expect(keys({ ...form, street: '2nd' }, after(second))).toEqual([
    [7, ''],
    [9, '2nd'],
  ]);
  // Here the address is already in the list without a key, and only the key is added to it.
  expect(keys({ ...form, ...keepAddress(form) }, after(second))).toEqual([
    [7, ''],
    [9, 'Second'],
  ]);
  // Without a twin the address stays without a key, so it is still sent as a new one.
  expect(keys(form, after(stranger))).toEqual([
    [7, ''],
    [undefined, 'Second'],
  ]);
});

// '25 de Mayo' begins with the id of an offered city but must be taken as a name. '0' must find
// the city with id 0.
it.each([
  ['25', { C_City_ID: 25, Name: 'Cali' }],
  ['0', { C_City_ID: 0, Name: 'Itu' }],
  ['25 de Mayo', { C_City_ID: null, Name: '25 de Mayo' }],
  [null, noCity],
])('takes the choice %s for a city', (choice, city) => {
  const offered = [
    { C_City_ID: 25, Name: 'Cali' },
    { C_City_ID: 0, Name: 'Itu' },
  ];
  expect(cityFor(choice, offered)).toEqual(city);
});

it.each([
  ['11144477735', '111.444.777-35', CPF],
  ['111.444.777-35', '111.444.777-35', CPF],
  ['111 444 777', '111 444 777', CPF],
  ['11222333000181', '11.222.333/0001-81', CNPJ],
  ['11.222.333/0001-81', '11.222.333/0001-81', CNPJ],
])('shows %s, typed key by key, as %s', (keys, shown, { box }) => {
  // Passes the text before and after each key to the mask, as typing would, so punctuation added
  // by the mask meets punctuation typed by the user.
  expect([...keys].reduce((text, key) => whileTyping(box.mask, text, text + key), '')).toBe(shown);
});
