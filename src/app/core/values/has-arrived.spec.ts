/*
 * Compares a record before and after a post whose answer was lost. The text decides if it has
 * letters, then the files, and the status only if there are neither.
 */
import { expect, it } from 'vitest';
import { hasArrived, Posts } from './has-arrived';

const before: Posts = { texts: ['Any news?', null], files: 1, status: 'open' };

// `now` lists just what differs from `before`, so `{}` is an unchanged record.
it.each<[what: string, sent: { text: string; files?: object[] }, now: Partial<Posts>, arrived: boolean]>([
  ['a text that stands there once more', { text: 'Any  news?\n' }, { texts: ['Any news?', 'Any\r\nnews?'] }, true],
  ['a text that only stood there before', { text: 'Any news?' }, { status: 'closed', files: 2 }, false],
  ['a file without a text', { text: ' ', files: [{}] }, { files: 2 }, true],
  ['a file that is missing although the status has changed', { text: '', files: [{}] }, { status: 'closed' }, false],
  ['a new status', { text: '' }, { status: 'closed' }, true],
  ['nothing new', { text: '' }, {}, false],
])('looks for %s', (_, { text, files = [] }, now, arrived) =>
  expect(hasArrived({ text, files }, before, { ...before, ...now })).toBe(arrived),
);
