import { validateCNPJ, validateCPF } from '@core/values/tax-numbers';
import { formatTaxNumber } from '@shared/format/formats';

/** Returns functions for showing, typing, checking and sending a kind of tax number. */
function taxNumber(kind: 'cpf' | 'cnpj', max: number, isValid: (text: string) => boolean) {
  // Only numbers that consist of digits get dots and dashes, so that one that is typed with them isn't changed.
  const shown = <T extends string | null>(text: T) =>
    text && /^\d+$/.test(text) ? formatTaxNumber(text, kind)! : text;
  return {
    shown,
    box: { kind: 'text' as const, max, mask: shown<string> },
    isWrong: (text: string | null) => !!text?.trim() && !isValid(text),
    sent: (text: string | null) => (text?.trim() ? text.replace(/\D/g, '') : text),
  };
}

/** The tax number of a person. */
export const CPF = taxNumber('cpf', 14, validateCPF);
/** The tax number of a company. */
export const CNPJ = taxNumber('cnpj', 18, validateCNPJ);
