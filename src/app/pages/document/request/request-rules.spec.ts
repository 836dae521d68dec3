/*
 * Tests the rules for a new request without a form or backend: what is sent, what is missing,
 * which ids are accepted and which types have a fixed description.
 */
import { expect, it } from 'vitest';
import { RequestType } from './request-records';
import { missingFields, presetOf, toRequest, wholeId } from './request-rules';

/**
 * A null id stands for a type without documents. A request of that type has neither AD_Table_ID
 * nor Record_ID.
 */
const type = (id: number | null, table: string | null): RequestType => ({
  Id: 5,
  name: 'Access',
  related: { id, table },
});
/**
 * A complete entry. The tests replace single parts of it.
 */
const entry = {
  group: { R_Group_ID: 100, Name: 'IT', AD_Role_ID: 7 },
  type: type(null, null),
  priority: { Value: '5', Name: 'High' },
  description: 'Need a badge',
  files: [{ File_Name: 'a.txt', File_Content: 'QQ==' }],
};

it('sends files with the request, unless the document has taken them', () => {
  const request = { R_Group_ID: 100, AD_Role_ID: 7, R_RequestType_ID: 5, Priority: '5', Summary: 'Need a badge' };
  const files = { Files: entry.files };
  const supplier = { ...entry, type: type(8, 'ZVX_ThirdPartyService') };
  const document = { AD_Table_ID: 8, Record_ID: 77 };
  expect(toRequest(entry, null)).toEqual({ ...request, ...files });
  expect(toRequest(supplier, { id: 77, hasFiles: false })).toEqual({ ...request, ...document, ...files });
  expect(toRequest(supplier, { id: 77, hasFiles: true })).toEqual({ ...request, ...document });
  // Without a document, the table is still sent, with null as the record's id.
  expect(toRequest(supplier, null)).toEqual({ ...request, AD_Table_ID: 8, Record_ID: null, ...files });
});

it('names what is missing from top to bottom', () => {
  // A description of spaces counts as missing. The file is missing only because the second
  // argument requires one.
  expect(missingFields({ description: ' ' }, true)).toEqual([
    'group-select',
    'type-select',
    'priority-select',
    'description-textarea',
    'attachments',
  ]);
  expect(missingFields({ ...entry, files: [] }, false)).toEqual([]);
  // The limit is 2000 characters, so 2001 is the shortest text that is too long.
  expect(missingFields({ ...entry, description: 'x'.repeat(2001) }, false)).toEqual(['description-textarea']);
});

// An id from the address can become part of a filter, so anything other than digits gives null.
it.each([
  ['101', 101],
  ['1 or 1 eq 1', null],
  ['', null],
  ['-1', null],
])('takes %o from an address as %s', (value, id) =>
  expect(wholeId({ value, readonly: false, displayed: true })).toBe(id),
);

it('knows the types whose requests always say the same', () => {
  expect(presetOf(type(1, 'ZVX_Vacation'))).toBe('REQUEST.INNER.VACATION.TITLE');
  expect(presetOf(type(1, 'ZVX_ThirdPartyService'))).toBeUndefined();
});
