/** Without case and accents, so that "joao" finds "João". */
export const plainLetters = (text: string): string => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

/** Words in quotation marks match as a phrase, others each by itself, in any order. */
export function matchWords(query: string): (text: unknown) => boolean {
  const words = [...plainLetters(query).matchAll(/"([^"]*)"?|'([^']*)'|[^\s"]+/g)]
    .map(([word, double, single]) => (double ?? single ?? word).trim())
    .filter(Boolean);
  return (text) => {
    const plain = plainLetters(String(text ?? ''));
    return words.length > 0 && words.every((word) => plain.includes(word));
  };
}
