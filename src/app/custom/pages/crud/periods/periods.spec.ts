/*
 * Checks that setting one flag in the form makes exactly one field of the request body true, under
 * the name that the backend uses.
 */
import { expect, it } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { periodRegister } from './periods';

const backend = fakeBackend();

it.each([
  ['Active', 'Active'],
  ['OpenManagers', 'IsPeriodOpenToManagers'],
  ['OpenRM', 'IsOpenRM'],
  ['ClosureBH', 'ClosureBH'],
] as const)('the flag %s is stored as %s alone', async (flag, name) => {
  const { definition } = backend.create(() => periodRegister(1));
  // The start values have all flags false, so a second true could only come from a mix-up.
  const body = definition.changed({ ...definition.start, [flag]: true } as never);
  expect(Object.entries(body).flatMap(([field, value]) => (value === true ? [field] : []))).toEqual([name]);
});
