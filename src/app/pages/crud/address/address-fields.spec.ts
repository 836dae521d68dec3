/*
 * Tests how the city follows its region in a form built from `AddressFields`: once with a stored
 * city and no list, once with a city chosen from a loaded list.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { injectScreen } from '@core/screen/screen';
import { Form } from '@forms/form';
import { Address, blankAddress } from './address';
import { AddressFields } from './address-fields';

const backend = fakeBackend();
const lima = { C_City_ID: 5, Name: 'Lima' };

const newForm = () =>
  backend.create((): Form<Address> => {
    // Fields and form need each other, so the fields get a function that reads `form` only after
    // it has been assigned. The last argument turns off the preset country.
    const fields = new AddressFields(
      injectScreen(),
      () => form,
      () => false,
    );
    const form: Form<Address> = new Form<Address>({ start: blankAddress, fields: fields.fields('home') });
    return form;
  });

it('a stored city goes with its state at once, and comes back with it', () => {
  const form = newForm();
  form.fill({ ...blankAddress, country: 1, region: 2, city: lima, cityChoice: '5' });
  form.enter('region', 3);
  expect(form.values()).toMatchObject({ city: { C_City_ID: null, Name: '' }, cityChoice: null });
  form.enter('region', 2);
  expect(form.values()).toMatchObject({ city: lima, cityChoice: '5' });
});

it('a chosen city comes back with its state before the cities are there again', async () => {
  const form = newForm();
  form.enter('country', 1);
  form.enter('region', 2);
  // Runs the effects that load regions and cities; without it there would be no request for cities
  // to answer.
  TestBed.tick();
  await backend.answer('Cities', { value: [lima] });
  form.enter('cityChoice', '5');
  form.enter('region', 3);
  TestBed.tick();
  // The cities of region 2 are requested again but not answered, so the expected city can't depend
  // on a new list.
  form.enter('region', 2);
  TestBed.tick();
  expect(form.values()).toMatchObject({ city: lima, cityChoice: '5' });
});
