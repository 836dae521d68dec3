/*
 * Checks how the Base64 text of an entry is split into its parts, and which gaps give null or the
 * name of the missing part.
 */
import { describe, expect, it } from 'vitest';
import { readEntry } from './entry';

/**
 * The "~" matters: "ab~" is encoded as "YWJ+", so the text contains a "+" that arrives as a blank.
 */
const sound = 'Token=ab~&RoleID=5&URL=6e1962e3?Mode=A&SourceApplication=Desk&TokenType=Bearer&ShowTitle=1';

describe('an entry from another system', () => {
  it.each<[string, string, unknown]>([
    ['all parts', sound, { Token: 'ab~', RoleID: '5', URL: '6e1962e3?Mode=A', ShowTitle: '1', TokenType: 'Bearer' }],
    ['one part more', `${sound}&More=x`, { ShowTitle: '1&More=x' }],
    ['an address with two parameters', sound.replace('Mode=A', 'Mode=A&Id=1'), { URL: '6e1962e3?Mode=A' }],
    ['no address', sound.replace(/&URL=[^&]*/, ''), null],
    ['an empty address', sound.replace(/URL=[^&]*/, 'URL='), { missing: 'URL' }],
    ['no title flag', sound.replace('&ShowTitle=1', ''), { missing: 'ShowTitle' }],
  ])('with %s', (_, text, expected) => {
    // The router passes the text on with a blank for each "+".
    const read = readEntry(btoa(text).replaceAll('+', ' '));
    if (expected) expect(read).toMatchObject(expected as object);
    else expect(read).toBeNull();
  });

  // Base64 allows "=" only at the end.
  it('that is no Base64 text is refused', () => expect(readEntry('Token=abc')).toBeNull());
});
