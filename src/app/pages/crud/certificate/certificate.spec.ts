/*
 * Checks, without rendering or sending anything, the query that the certificate filters produce
 * and the password and name in a saved record's body.
 */
import { expect, it } from 'vitest';
import { bodyOf, CertificateValues, registered, start as empty } from './certificate-form';
import { CertificateFilter, getList, start } from './certificate-list';

/**
 * Its id 0 is falsy but must still become a condition, as the third case below expects.
 */
const all = { AD_Org_ID: 0, tradingName: '*', identificationCode: '' };

// Months count from 0, so (2024, 2, 9) is 9 March; the end date covers its whole day.
it.each<[Partial<CertificateFilter>, string]>([
  [{}, ''],
  [{ to: new Date(2024, 2, 9) }, ' and ExpirationTo eq 2024-03-09T23:59:59Z'],
  [
    { organization: all, hasPassword: 'false', from: new Date(2024, 0, 2) },
    ' and AD_Org_ID eq 0 and HasPassword eq false and ExpirationFrom eq 2024-01-02T00:00:00Z',
  ],
])('certificates for %o', (chosen, conditions) =>
  expect(getList({ ...start, ...chosen }).query?.[0]).toBe(`$filter=IsActive eq true${conditions}`),
);

// Blanks alone count as no entry, but blanks around a real password are kept. A new password wins
// over the file's, and removal wins over both.
it.each<[Partial<CertificateValues>, string | null]>([
  [{}, null],
  [{ password: '  ' }, null],
  [{ password: ' new ' }, ' new '],
  [{ filePassword: 'file' }, 'file'],
  [{ filePassword: 'file', password: 'new' }, 'new'],
  [{ filePassword: 'file', password: 'new', removePassword: true }, ''],
])('with %o the password goes out as %o', (values, sent) =>
  expect(bodyOf({ ...empty, ...values }).Password).toBe(sent),
);

it('sends the name of a listed certificate, but not of a new one', () => {
  const read = { LBR_DigitalCertificate_ID: 1, Name: 'a.pfx', HasPassword: false };
  expect(bodyOf({ ...empty, ...read })).toMatchObject(read);
  expect(bodyOf(registered(read, ''))).toMatchObject({ Name: undefined, HasPassword: true, Password: null });
});
