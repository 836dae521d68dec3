/**
 * Removes accents and ignores case, so that "joao" finds "João". Blanks don't count either, except one between words: phones add
 * one behind a suggested word, and pasted texts often end with one.
 */
export const plainLetters = (text: string): string =>
  text.normalize('NFD').replace(/\p{M}/gu, '').replace(/\s+/g, ' ').trim().toLowerCase();

/**
 * Returns a function that tells whether a text contains all words of a query, in any order. Words in quotation marks must occur
 * as a phrase.
 */
export function matchWords(query: string): (text: unknown) => boolean {
  const words = [...plainLetters(query).matchAll(/"([^"]*)"?|'([^']*)'|[^\s"]+/g)]
    .map(([word, double, single]) => (double ?? single ?? word).trim())
    .filter(Boolean);
  return (text) => {
    const plain = plainLetters(String(text ?? ''));
    return words.length > 0 && words.every((word) => plain.includes(word));
  };
}
