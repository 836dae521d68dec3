import { local } from '../storage/storage';

/** What another system passes on when it opens a screen of the portal for its user. */
export interface Entry {
  Token: string;
  RoleID: string;
  URL: string;
  SourceApplication: string;
  TokenType: string;
  /** With "1", the screen's title is shown. */
  ShowTitle: string;
}

/** The parts of the text, in their order. All but the first begin with "&", which only the last value may contain. */
const markers: [part: keyof Entry, marker: string][] = [
  ['Token', 'Token='],
  ['RoleID', '&RoleID='],
  ['URL', '&URL='],
  ['SourceApplication', '&SourceApplication='],
  ['TokenType', '&TokenType='],
  ['ShowTitle', '&ShowTitle='],
];

/**
 * Reads the `Transaction` parameter of the sign-in address. Returns the entry, or the first part that is empty, or null if the
 * parameter is something else.
 */
export function readEntry(query: string): Entry | { missing: keyof Entry } | null {
  const text = decode(query);
  if (text === null) return null;
  const values = markers.map(([part, marker]) => [part, valueAfter(text, marker)] as const);
  if (values.some(([part, value]) => value === null && part !== 'ShowTitle')) return null;
  const empty = values.find(([, value]) => !value);
  return empty ? { missing: empty[0] } : (Object.fromEntries(values) as unknown as Entry);
}

/** Whether the stored session has the token and the role of an entry. */
export const isStored = (entry: ReturnType<typeof readEntry>): boolean =>
  !!entry && 'Token' in entry && entry.Token === local.get('access_token') && entry.RoleID === local.get('roleID');

function valueAfter(text: string, marker: string): string | null {
  const at = text.indexOf(marker);
  if (at < 0) return null;
  const rest = text.slice(at + marker.length);
  return marker === '&ShowTitle=' ? rest : rest.split('&')[0];
}

function decode(query: string): string | null {
  try {
    // Angular's router converts "+" in an address to a blank.
    return atob(query.replace(/ /g, '+'));
  } catch {
    return null;
  }
}
