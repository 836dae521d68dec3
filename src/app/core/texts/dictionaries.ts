import enApp from '@i18n/en_US.json';
import enCore from '@i18n/en_US_core.json';
import esApp from '@i18n/es_CO.json';
import esCore from '@i18n/es_CO_core.json';
import ptApp from '@i18n/pt_BR.json';
import ptCore from '@i18n/pt_BR_core.json';

export type Language = 'en_US' | 'pt_BR' | 'es_CO';

/** A dictionary of another language: the same keys, with other texts. */
type Texts<T> = { [K in keyof T]: T[K] extends string ? string : Texts<T[K]> };
type Leaves<T> = { [K in keyof T & string]: T[K] extends string ? K : `${K}.${Leaves<T[K]>}` }[keyof T & string];

/** Every key that the built-in dictionaries hold: a misspelt key does not compile. */
export type TextKey = Leaves<typeof enCore> | Leaves<typeof enApp>;

export type Dictionary = { [name: string]: string | Dictionary };

// A key that is missing in one language does not compile either.
const core: Record<Language, Texts<typeof enCore>> = { en_US: enCore, pt_BR: ptCore, es_CO: esCore };
const app: Record<Language, Texts<typeof enApp>> = { en_US: enApp, pt_BR: ptApp, es_CO: esApp };

export const builtIn = (language: Language): Dictionary[] => [core[language], app[language]];

/** The language that a configured, stored or browser's language text stands for. */
export function languageOf(code: string | null | undefined): Language {
  if (code?.includes('pt')) return 'pt_BR';
  return code?.includes('es') ? 'es_CO' : 'en_US';
}
