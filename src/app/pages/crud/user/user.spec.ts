/*
 * Checks how a stored user becomes form values and a request body again, and how state and city
 * react to a change of country. The conversion tests need no backend and share the sample data
 * below. The last test drives a register and answers its requests one after the other.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { InternalUser } from '../data/users';
import { internalUserRegister, newUser, userBody, userForm, UserForm } from './user';

const backend = fakeBackend();

/**
 * The trip through JSON drops undefined properties, so the tests compare what would really be
 * sent.
 */
const sent = (form: UserForm) => JSON.parse(JSON.stringify(userBody(form)));
const lines = { Address1: '', Address2: '', Address3: '', Address4: '', Postal: '' };
const inBrazil = { ...lines, C_Country_ID: 1, C_Region_ID: null, C_City: null };
const account = { AD_Org_ID: 0, C_Greeting_ID: 99, Description: 'Ana Lima', EMail: 'a@b.co', LDAPUser: 'ana' };
/**
 * The two `Unknown` fields stand for data that the form has no field for, at two levels. They must
 * survive the round trip.
 */
const stored = {
  ...account,
  AD_User_ID: 4,
  Phone: '+57 300 1234567',
  Phone2: '(21) 9',
  Birthday: '2018-02-18T23:59:59Z',
  IsActive: false,
  Unknown: 'outer',
  C_BPartner: { C_BPartner_ID: 8, LBR_CPF: '11144477735' },
  C_BPartner_Location: {
    IsBillTo: true,
    C_Location: { ...inBrazil, Unknown: 1, C_City: { C_City_ID: 0, Name: 'Itu' } },
  },
};

// `stored` has no Name, so the body must lack the property altogether; a null would fail the
// comparison.
it('sends a stored user back as he came, but for the name', () => {
  expect(sent(userForm({ ...stored, Name: 'Ana' }))).toEqual(stored);
});

// Each row gives changes to the stored record, changes typed in the form, and the expected part of
// the body. In the second row, 23:00 at -03:00 is already 19 February in UTC, yet the 18th must be
// sent: the day counts as it is written.
it.each<[Partial<InternalUser>, Partial<UserForm>, object]>([
  [{ Birthday: '2018-02-18T00:00:00Z' }, {}, { Birthday: '2018-02-18T23:59:59Z' }],
  [{ Birthday: '2018-02-18T23:00:00-03:00' }, {}, { Birthday: '2018-02-18T23:59:59Z' }],
  [{}, { birthday: null }, { Birthday: null }],
  [{ C_BPartner: null }, { cpf: '' }, { C_BPartner: null }],
  [{ C_BPartner: null }, { cpf: '111.444.777-35' }, { C_BPartner: { LBR_CPF: '11144477735' } }],
  [{ C_BPartner: { LBR_CPF: null } }, {}, { C_BPartner: { LBR_CPF: null } }],
])('sends %o with %o as %o', (read, typed, body) => {
  expect(sent({ ...userForm({ ...stored, ...read }), ...typed })).toMatchObject(body);
});

// Blanks alone don't make an address, but a street ' A ' is sent with its blanks. Trimming only
// serves the check.
it.each<[Partial<UserForm>, object | null]>([
  [{}, null],
  [{ street: ' ', district: null, city: { C_City_ID: null, Name: ' ' } }, null],
  [{ street: ' A ' }, { C_Location: { ...inBrazil, Address1: ' A ' } }],
  [
    { region: 2, city: { C_City_ID: null, Name: 'Itu' } },
    { C_Location: { ...inBrazil, C_Region_ID: 2, C_City: { C_City_ID: null, Name: 'Itu' } } },
  ],
])('sends the address %o as %o', (typed, address) => {
  expect(sent({ ...newUser, country: 1, ...typed }).C_BPartner_Location).toEqual(address);
});

it('state and city are as before when another country was tried', async () => {
  const register = backend.create(internalUserRegister);
  const { form } = register;
  // The tick comes first, so that pending effects can make their request before it is answered.
  const list = async (entity: string, value: object[]) => (TestBed.tick(), await backend.answer(entity, { value }));
  register.create();
  const choose = async (country: number, region?: number) => {
    form.enter('country', country);
    await list('Regions', [{ C_Region_ID: 2, Description: 'Paraná' }]);
    if (region) form.enter('region', region);
    // Asks the form, not the argument: on the way back to country 1 no region is passed, but the
    // form has restored region 2 and needs its cities.
    if (form.values().region) await list('Cities', [{ C_City_ID: 3, Name: 'Londrina' }]);
  };
  await choose(1, 2);
  form.enter('cityChoice', '3');
  await choose(9);
  expect(form.values()).toMatchObject({ region: null, cityChoice: null, city: { C_City_ID: null } });
  await choose(1);
  expect(form.values()).toMatchObject({ region: 2, cityChoice: '3', city: { C_City_ID: 3, Name: 'Londrina' } });
});
