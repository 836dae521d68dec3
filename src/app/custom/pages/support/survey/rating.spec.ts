/*
 * Builds the record for one fixed ticket, user and time, and compares it after a round trip
 * through JSON. With stars alone, `Help` is undefined and disappears there.
 */
import { expect, it } from 'vitest';
import { ratingRecord } from './rating';

/**
 * "null" is a text here; `ratingRecord` must parse it to null, not NaN.
 */
const ticket = {
  number: '4711',
  guid: 'G1',
  category: 'Printing',
  type: 'ZI01',
  processors: ['7', '8', 'null', 'null', 'null'],
  businessUnit: 'null',
};
/**
 * The milliseconds and the "Z" are cut off in `DateDoc`.
 */
const now = new Date('2024-03-09T07:05:31.123Z');

it.each([
  ['stars and a comment', { stars: 4, comment: 'Fine' }, { ZV_TicketRating: 4, Help: 'Fine' }],
  ['stars alone', { stars: 1 }, { ZV_TicketRating: 1 }],
  ['no rating', { stars: null, comment: 'Fine' }, { ZV_TicketRating: 0, Help: 'Não avaliado' }],
])('keeps %s', (_, rating, expected) =>
  expect(JSON.parse(JSON.stringify(ratingRecord(ticket, rating, '5', now)))).toEqual({
    DocumentNo: '4711',
    ZV_ExternalGuid: 'G1',
    ...expected,
    AD_User_ID: 5,
    DateDoc: '2024-03-09T07:05:31',
    ZV_DocumentCategory: 'Printing',
    ZVX_ProcessType: 'ZI01',
    ZVX_Processor_ID: 7,
    ZV_BusinessUnit_ID: null,
    ZVX_Processor2_ID: 8,
    ZVX_Processor3_ID: null,
    ZVX_Processor4_ID: null,
    ZVX_Processor5_ID: null,
  }),
);
