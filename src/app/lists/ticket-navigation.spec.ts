/*
 * Checks that a list's search survives session storage: it is written as records of one key each,
 * sent through JSON and read back, while stored values of another shape give null.
 */
import { expect, it } from 'vitest';
import { dayBegin, dayEnd, filterList } from './ticket-navigation';

const start = { contract: null as string | null, from: null as Date | null, to: null as Date | null };
const kept = filterList(start, { CONTRACT_ID: 'contract', S_User_ID: null, From: dayBegin('from'), To: dayEnd('to') });
/**
 * JSON drops undefined, so the entry that is null leaves `{}`, yet keeps its place in the array.
 */
const stored = (form: typeof start) => JSON.parse(JSON.stringify(kept.write(form)));
const day = new Date(2024, 0, 31);

it('keeps a search as a list of records, and reads it again', () => {
  const asked = { contract: '001', from: day, to: day };
  expect(stored(asked)).toEqual([
    { CONTRACT_ID: '001' },
    {},
    { From: '2024-01-31T00:00:00Z' },
    { To: '2024-01-31T23:59:59Z' },
  ]);
  expect(kept.read(stored(asked))).toEqual({ ...asked, to: new Date(2024, 0, 31, 23, 59, 59) });
  expect(kept.read(stored(start))).toEqual(start);
});

it.each([[[{ CUSTOMER: '001' }, {}, {}, {}]], [[{ CONTRACT_ID: '001' }]], [{ CONTRACT_ID: '001' }], ['text']])(
  "takes no other list's search for its own: %o",
  (other) => expect(kept.read(other)).toBeNull(),
);
