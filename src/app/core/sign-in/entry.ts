/** What another system hands over when it opens a screen of the portal for its user. */
export interface Entry {
  Token: string;
  RoleID: string;
  URL: string;
  SourceApplication: string;
  TokenType: string;
  /** "1" shows the title of the screen. */
  ShowTitle: string;
}

/** In the order of the text. All markers but the first begin with "&", which no value but the last may hold. */
const markers: [part: keyof Entry, marker: string][] = [
  ['Token', 'Token='],
  ['RoleID', '&RoleID='],
  ['URL', '&URL='],
  ['SourceApplication', '&SourceApplication='],
  ['TokenType', '&TokenType='],
  ['ShowTitle', '&ShowTitle='],
];

/** Reads the `Transaction` query of the sign-in route: the entry, the first part that is empty, or null for anything else. */
export function readEntry(query: string): Entry | { missing: keyof Entry } | null {
  const text = decode(query);
  if (text === null) return null;
  const values = markers.map(([part, marker]) => [part, valueAfter(text, marker)] as const);
  if (values.some(([part, value]) => value === null && part !== 'ShowTitle')) return null;
  const empty = values.find(([, value]) => !value);
  return empty ? { missing: empty[0] } : (Object.fromEntries(values) as unknown as Entry);
}

function valueAfter(text: string, marker: string): string | null {
  const at = text.indexOf(marker);
  if (at < 0) return null;
  const rest = text.slice(at + marker.length);
  return marker === '&ShowTitle=' ? rest : rest.split('&')[0];
}

function decode(query: string): string | null {
  try {
    // The router reads a "+" of the address as a blank.
    return atob(query.replace(/ /g, '+'));
  } catch {
    return null;
  }
}
