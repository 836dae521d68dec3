/** A text's places in order: a character that always stands there, or the pattern of the one that may be typed. */
export type MaskParts = readonly (string | RegExp)[];
/**
 * Fixed, or chosen anew for what stands in the field, as when a longer number is grouped otherwise. `before` stood there before
 * the last key.
 */
export type Mask = MaskParts | ((text: string, before: string) => MaskParts);

export const partsFor = (mask: Mask, text: string, before = text): MaskParts =>
  typeof mask === 'function' ? mask(text, before) : mask;

/**
 * Brings a text into its form. What fits nowhere is dropped; fixed characters come with the typed one that follows them,
 * so that deleting never stops at them.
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

/** Whether the form has a place for every letter and digit of a text. */
export const fits = (text: string, parts: MaskParts): boolean => bare(conform(text, parts)) === bare(text);

/** Leaves a text as it stands. */
const asTyped = (text: string): MaskParts => Array(text.length).fill(/./);

const digit = /\d/;

const digits = (count: number): RegExp[] => Array(count).fill(digit);
const digitsIn = (text: string): number => text.replace(/\D/g, '').length;

/** A number with the code of its country would become another one in the form of the others. */
const national =
  (parts: MaskParts): Mask =>
  (text) =>
    text.includes('+') ? asTyped(text) : parts;

/** (11) 3456-7890 */
export const phoneMask = national(['(', /[1-9]/, digit, ')', ' ', ...digits(4), '-', ...digits(4)]);

/** (11) 93456-7890 */
export const cellPhoneMask = national(['(', /[1-9]/, digit, ')', ' ', ...digits(5), '-', ...digits(4)]);

/** A phone's form, and a cell phone's from eleven digits on. */
export const anyPhoneMask: Mask = (text) => partsFor(digitsIn(text) > 10 ? cellPhoneMask : phoneMask, text);

/**
 * Hours and minutes, with two or three places for the hours. From three digits on the colon stands before the last two. Every
 * digit is taken, since "1:63" may be on its way to "16:30": check the finished text with `isHours`.
 */
export const hoursMask =
  (places: 2 | 3 = 2): Mask =>
  (text) => {
    // "10,5" is half past ten, not 1:05, or on its way to "10,50".
    if (/^\d+[.,]\d?$/.test(text)) return asTyped(text);
    const hours = Math.min(places, digitsIn(text) - 2);
    return hours > 0 ? [...digits(hours), ':', ...digits(2)] : digits(2);
  };

/** Whether a text of `hoursMask` is finished and has no more than 59 minutes. */
export const isHours = (text: string): boolean => /^\d{1,3}:[0-5]\d$/.test(text);
