/*
 * Checks the bodies that `externalSystem` builds for a new and for a changed record. Neither may
 * contain the record's id, since `toEqual` would report the extra field.
 */
import { expect, it } from 'vitest';
import { externalSystem } from './external-system';

it('sends all that the form shows, and the code only when it is given', () => {
  const { created, changed } = externalSystem;
  const texts = { Name: 'Shop', Description: 'Sells', Help: 'Ask Ana' };
  const record = { ZV_ExternalSystem_ID: 7, Value: 'SHOP', ...texts };
  expect([created?.(record), changed(record)]).toEqual([{ ...texts, Value: 'SHOP' }, texts]);
});
