/** The positions of a format: a fixed character, or a pattern for the character that may be typed there. */
export type MaskParts = readonly (string | RegExp)[];
/**
 * A fixed format, or a function that chooses it by the text in the field, for example because longer numbers are grouped
 * differently. `before` is the text before the last key press.
 */
export type Mask = MaskParts | ((text: string, before: string) => MaskParts);

export const partsFor = (mask: Mask, text: string, before = text): MaskParts =>
  typeof mask === 'function' ? mask(text, before) : mask;

/**
 * Formats a text. Characters that don't fit are dropped. Fixed characters are only added together with the next typed one, so
 * that the user can delete past them.
 */
export function conform(text: string, parts: MaskParts): string {
  let [rest, fixed, result] = [text, '', ''];
  for (const part of parts) {
    if (typeof part === 'string') {
      fixed += part;
      if (rest.startsWith(part)) rest = rest.slice(part.length);
      continue;
    }
    const at = [...rest].findIndex((character) => part.test(character));
    if (at < 0) break;
    result += fixed + rest[at];
    [rest, fixed] = [rest.slice(at + 1), ''];
  }
  return result;
}

const bare = (text: string): string => text.replace(/[^\p{L}\p{N}]/gu, '');

/** Whether the format has a place for every letter and digit of a text. */
export const fits = (text: string, parts: MaskParts): boolean => bare(conform(text, parts)) === bare(text);

/** A format that leaves the text unchanged. */
const asTyped = (text: string): MaskParts => Array(text.length).fill(/./);

const digit = /\d/;

const digits = (count: number): RegExp[] => Array(count).fill(digit);
const digitsIn = (text: string): number => text.replace(/\D/g, '').length;

const placesIn = (parts: MaskParts): number => parts.filter((part) => typeof part !== 'string').length;

/**
 * Leaves numbers with a country code or with too many digits unchanged, because the local format would turn them into another
 * number. If the last digit was typed into a formatted number, its format is removed.
 */
const national =
  (parts: MaskParts): Mask =>
  (text) => {
    if (!text.includes('+') && digitsIn(text) <= placesIn(parts)) return parts;
    return /^(\(\d+\) \d+-)?\d+$/.test(text) ? digits(digitsIn(text)) : asTyped(text);
  };

/** Format of a landline number: (11) 3456-7890 */
export const phoneMask = national(['(', /[1-9]/, digit, ')', ' ', ...digits(4), '-', ...digits(4)]);

/** Format of a mobile number: (11) 93456-7890 */
export const cellPhoneMask = national(['(', /[1-9]/, digit, ')', ' ', ...digits(5), '-', ...digits(4)]);

/** Format of any phone number: a mobile one if it has more than ten digits. */
export const anyPhoneMask: Mask = (text) => partsFor(digitsIn(text) > 10 ? cellPhoneMask : phoneMask, text);

/**
 * Format for hours and minutes, with up to two or three digits for the hours. From three digits on, there is a colon before the
 * last two. All digits are accepted, because "1:63" may be on its way to "16:30"; check the finished text with `isHours`.
 */
export const hoursMask =
  (places: 2 | 3 = 2): Mask =>
  (text) => {
    // "10,5" means half past ten, not 1:05, or may become "10,50". So texts with a decimal sign stay unchanged.
    if (/^\d+[.,]\d?$/.test(text)) return asTyped(text);
    const hours = Math.min(places, digitsIn(text) - 2);
    return hours > 0 ? [...digits(hours), ':', ...digits(2)] : digits(2);
  };

/** Whether a text formatted by `hoursMask` is complete, with at most 59 minutes. */
export const isHours = (text: string): boolean => /^\d{1,3}:[0-5]\d$/.test(text);
