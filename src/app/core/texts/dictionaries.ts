import enApp from '@i18n/en_US.json';
import enCore from '@i18n/en_US_core.json';
import esApp from '@i18n/es_CO.json';
import esCore from '@i18n/es_CO_core.json';
import ptApp from '@i18n/pt_BR.json';
import ptCore from '@i18n/pt_BR_core.json';

export type Language = 'en_US' | 'pt_BR' | 'es_CO';

/** The type of a dictionary in another language: the same keys, but any texts. */
type Texts<T> = { [K in keyof T]: T[K] extends string ? string : Texts<T[K]> };
type Leaves<T> = { [K in keyof T & string]: T[K] extends string ? K : `${K}.${Leaves<T[K]>}` }[keyof T & string];

/** All keys of the built-in dictionaries. A misspelt key doesn't compile. */
export type TextKey = Leaves<typeof enCore> | Leaves<typeof enApp>;

export type Dictionary = { [name: string]: string | Dictionary };

// If a language lacks a key, this doesn't compile.
const core: Record<Language, Texts<typeof enCore>> = { en_US: enCore, pt_BR: ptCore, es_CO: esCore };
const app: Record<Language, Texts<typeof enApp>> = { en_US: enApp, pt_BR: ptApp, es_CO: esApp };

export const builtIn = (language: Language): Dictionary[] => [core[language], app[language]];

/** Chooses the portal's language for a language code, whether it comes from the configuration, storage or the browser. */
export function languageOf(code: string | null | undefined): Language {
  if (code?.includes('pt')) return 'pt_BR';
  return code?.includes('es') ? 'es_CO' : 'en_US';
}
