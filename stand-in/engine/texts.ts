export type Language = 'en_US' | 'pt_BR' | 'es_CO';

/** A text in the three languages; an answer carries the one that the caller's `Language` header names. */
export class Texts {
  constructor(
    readonly en_US: string,
    readonly pt_BR: string,
    readonly es_CO: string,
  ) {}

  /** Applies a change to the text of each language. */
  map(change: (text: string) => string): Texts {
    return new Texts(change(this.en_US), change(this.pt_BR), change(this.es_CO));
  }

  /** The English text, for places that hold a single language. */
  toString(): string {
    return this.en_US;
  }
}

export const t = (english: string, portuguese: string, spanish: string) => new Texts(english, portuguese, spanish);

const [yes, no] = [t('Yes', 'Sim', 'Sí'), t('No', 'Não', 'No')];
export const yesOrNo = (flag: boolean): Texts => (flag ? yes : no);

/** Joins texts, some of which may be in three languages, into one text in three languages: phrase`${subject()} – ${thanks}`. */
export function phrase(signs: TemplateStringsArray, ...parts: unknown[]): Texts {
  const said = (language: Language) => String.raw({ raw: signs }, ...parts.map((part) => spoken(part, language)));
  return t(said('en_US'), said('pt_BR'), said('es_CO'));
}

/** Returns a text in the given language. Other values are returned unchanged. */
export const spoken = (value: unknown, language: Language): unknown =>
  value instanceof Texts ? value[language] : value;

export const toJson = (value: unknown, language: Language): string =>
  JSON.stringify(value, (_, member) => spoken(member, language));

/** Reads the `Language` header. Without one, or with a language that the portal doesn't offer, it is English. */
export function languageOf(header: unknown): Language {
  return header === 'pt_BR' || header === 'es_CO' ? header : 'en_US';
}
