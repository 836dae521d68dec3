/*
 * Runs the partner screen against a fake backend: the component is created anew before each test,
 * and requests are answered by hand in the order in which the screen makes them. Three tests begin
 * with a stored partner from `openStored`, the last one with a new partner. They type through the
 * register's form and open, keep or cancel addresses through the component.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { local } from '@core/storage/storage';
import { PartnerLocation } from '../data/places';
import { newPartner } from './partner-record';
import { BusinessPartnerComponent } from './business-partner.component';
import { Partners } from './business-partner';

const backend = fakeBackend();
/**
 * Names the members that the tests use. The cast below goes through `unknown`, so the compiler
 * doesn't compare this type with the component, and a renamed member shows up only when the tests
 * run.
 */
let screen: { register: Partners; open: (place: number) => void; keep: () => void; cancel: () => void };

beforeEach(() => {
  local.set('language', 'pt_BR');
  screen = backend.create(() => new BusinessPartnerComponent()) as unknown as typeof screen;
});

/**
 * The row can be opened only after the list has been answered, so the order of the two answers
 * matters. The record has registration type '1' with number 77, and no addresses.
 */
async function openStored(): Promise<void> {
  const { register } = screen;
  await backend.answer('BusinessPartners', { value: [{ C_BPartner_ID: 3 }] });
  register.list.open(register.list.found()!.rows[0]);
  const record = { ...newPartner, C_BPartner_ID: 3, LBR_TypeIE: '1', LBR_IE: '77', C_BPartner_Locations: [] };
  await backend.answer('BusinessPartners(3)', { value: record });
}

it('an address that was put into the list counts as unsent until the partner is saved', async () => {
  await openStored();
  const { register } = screen;
  screen.open(0);
  register.form.enter('street', 'Rua Nova');
  screen.keep();
  expect([register.form.values().C_BPartner_Locations.length, register.form.unsent()]).toEqual([1, true]);
  register.cancel();
  expect(register.form.unsent()).toBe(false);
});

it('an address never gets the city of the one that was open before', async () => {
  await openStored();
  const { form } = screen.register;
  const address = (C_Region_ID: number, C_City_ID: number) => ({
    C_Location: { C_Country_ID: 1, C_Region_ID, C_City: { C_City_ID, Name: `City ${C_City_ID}` } },
  });
  // Address 0 has region 2 with city 20, address 1 has region 3 with city 30. Each is then given
  // the other's region, so a city remembered from the first address would show up in the second.
  form.set({ C_BPartner_Locations: [address(2, 20), address(3, 30)] as PartnerLocation[] });
  screen.open(0);
  form.enter('region', 3);
  screen.cancel();
  screen.open(1);
  form.enter('region', 2);
  expect(form.values()).toMatchObject({ region: 2, cityChoice: null, city: { C_City_ID: null } });
});

// The handler of the type only empties the number and returns nothing for '1', so the form itself
// must bring 77 back.
it('a partner who becomes exempt loses his registration number, and gets it back with his type', async () => {
  await openStored();
  const { form } = screen.register;
  form.enter('LBR_TypeIE', '2');
  expect(form.values().LBR_IE).toBe('');
  form.enter('LBR_TypeIE', '1');
  expect(form.values().LBR_IE).toBe('77');
});

it('a new partner’s country is chosen again after Cancel', async () => {
  const { register } = screen;
  register.create();
  // Runs the pending effects before the countries are answered.
  TestBed.tick();
  await backend.answer('Countries', { value: [{ C_Country_ID: 31, Name: 'Brasil', CountryCode: 'BR' }] });
  register.form.enter('street', 'Rua Nova');
  register.cancel();
  expect(register.form.values()).toMatchObject({ country: 31, street: '' });
});
