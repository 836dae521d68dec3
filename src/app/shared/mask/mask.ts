/** A text's places in order: a character that always stands there, or the pattern of the one that may be typed. */
export type MaskParts = readonly (string | RegExp)[];
/** Fixed, or chosen anew for what stands in the field, as when a longer number is grouped otherwise. */
export type Mask = MaskParts | ((text: string) => MaskParts);

export const partsFor = (mask: Mask, text: string): MaskParts => (typeof mask === 'function' ? mask(text) : mask);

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
export const fits = (text: string, mask: Mask): boolean => bare(conform(text, partsFor(mask, text))) === bare(text);

const digit = /\d/;

/** (11) 3456-7890, and (11) 93456-7890 from eleven digits on. */
export const phoneMask = (text: string): MaskParts => {
  const first = Array(text.replace(/\D/g, '').length > 10 ? 5 : 4).fill(digit);
  return ['(', /[1-9]/, digit, ')', ' ', ...first, '-', digit, digit, digit, digit];
};

/** Hours and minutes, 9:30 to 99:59; with three places for the hours up to 999:59. */
export const hoursMask =
  (places: 2 | 3 = 2) =>
  (text: string): MaskParts => {
    const hours = Math.min(places, Math.max(1, text.replace(/\D/g, '').length - 2));
    return [...Array(hours).fill(digit), ':', /[0-5]/, digit];
  };
