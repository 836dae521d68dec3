import { local } from '../storage/storage';

/** The parts of the text, in their order. With "1" as `ShowTitle`, the screen's title is shown. */
const parts = ['Token', 'RoleID', 'URL', 'SourceApplication', 'TokenType', 'ShowTitle'] as const;

/** What another system passes on when it opens a screen of the portal for its user. */
export type Entry = Record<(typeof parts)[number], string>;

/**
 * Reads the `Transaction` parameter of the sign-in address. Returns the entry, or the first part that is empty, or null if the
 * parameter is something else.
 */
export function readEntry(query: string): Entry | { missing: keyof Entry } | null {
  const text = decode(query);
  if (text === null) return null;
  const values = parts.map((part) => [part, valueOf(part, text)] as const);
  if (values.some(([part, value]) => value === null && part !== 'ShowTitle')) return null;
  const empty = values.find(([, value]) => !value);
  return empty ? { missing: empty[0] } : (Object.fromEntries(values) as unknown as Entry);
}

/** Whether the stored session has the token and the role of an entry. */
export const isStored = (entry: ReturnType<typeof readEntry>): boolean =>
  !!entry && 'Token' in entry && entry.Token === local.get('access_token') && entry.RoleID === local.get('roleID');

/** All parts but the first begin with "&", which only the last value may contain. */
function valueOf(part: keyof Entry, text: string): string | null {
  const marker = part === 'Token' ? 'Token=' : `&${part}=`;
  const at = text.indexOf(marker);
  if (at < 0) return null;
  const rest = text.slice(at + marker.length);
  return part === 'ShowTitle' ? rest : rest.split('&')[0];
}

function decode(query: string): string | null {
  try {
    // Angular's router converts "+" in an address to a blank.
    return atob(query.replace(/ /g, '+'));
  } catch {
    return null;
  }
}
