/*
 * Checks which files a list of accepted types lets through and which limits a selection breaks.
 * The first table sends its raw lists through `toRules` before `isAccepted`, so parsing and
 * matching are tested together. The other tests hand finished limits to `breaches`.
 */
import { expect, it } from 'vitest';
import { breaches, isAccepted, MEGABYTE, toRules } from './limits';

const file = (name: string, size = 1, type = '') => ({ name, size, type });
const limits = { maxFileSize: 5, maxTotalSize: 50, accepted: [] };

it.each([
  ['.xlsx,.xls', file('report.XLSX'), true],
  ['.xlsx', file('old.xls'), false],
  [['.xls', 'pdf'], file('a.b.pdf'), true],
  ['.txt', file('readme'), false],
  ['image/*', file('photo.jpg', 1, 'image/jpeg'), true],
  ['image/*', file('paper.pdf', 1, 'application/pdf'), false],
  ['image/*,.pdf', file('paper.pdf', 1, 'application/pdf'), true],
  ['image/png', file('photo.jpg', 1, 'image/jpeg'), false],
  [null, file('anything.exe'), true],
])('%o accepts %o: %s', (accepted, given, yes) =>
  expect(isAccepted(given, { ...limits, accepted: toRules(accepted) })).toBe(yes),
);

// Exactly 5 MB still passes, because the comparison is strict; one byte more is too large. Eleven
// files of 5 MB make 55, which breaks the total of 50 although no single file is too large.
it.each([
  [[file('a', 5 * MEGABYTE)], { size: false, total: false }],
  [[file('a', 5 * MEGABYTE + 1)], { size: true, total: false }],
  [[file('a', 30 * MEGABYTE), file('b', 30 * MEGABYTE)], { size: true, total: true }],
  [Array(11).fill(file('a', 5 * MEGABYTE)), { size: false, total: true }],
])('finds what breaks a limit in case %#', (files, broken) => expect(breaches(files, limits)).toEqual(broken));

it('names the extension that is refused now, not the first ever', () => {
  const only = { ...limits, accepted: ['.pdf'] };
  expect(breaches([file('a.pdf'), file('b.bat'), file('c.exe')], only).type).toBe('bat');
});
