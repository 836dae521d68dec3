export type Language = 'en_US' | 'pt_BR' | 'es_CO';

/** A text in the three languages; an answer carries the one that the caller's `Language` header names. */
export class Texts {
  constructor(
    readonly en_US: string,
    readonly pt_BR: string,
    readonly es_CO: string,
  ) {}
}

export const t = (english: string, portuguese: string, spanish: string) => new Texts(english, portuguese, spanish);

/** The value as the caller sees it. */
export const spoken = (value: unknown, language: Language): unknown =>
  value instanceof Texts ? value[language] : value;

export const toJson = (value: unknown, language: Language): string =>
  JSON.stringify(value, (_, member) => spoken(member, language));

/** The languages that the portal offers; any other header gets English, as an absent one does. */
export function languageOf(header: unknown): Language {
  return header === 'pt_BR' || header === 'es_CO' ? header : 'en_US';
}
