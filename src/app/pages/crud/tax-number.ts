import { validateCNPJ, validateCPF } from '@core/values/tax-numbers';
import { formatTaxNumber } from '@shared/format/formats';
import { Mask } from '@shared/mask/mask';

/** How a tax number is shown in its box, typed, checked and sent. */
function taxNumber(kind: 'cpf' | 'cnpj', max: number, isValid: (text: string) => boolean) {
  // Only digits get their dots, so that a number that is typed with them stays as it is.
  const shown = (text: string | null) => (text && /^\d+$/.test(text) ? formatTaxNumber(text, kind) : text);
  const mask: Mask = (text) => {
    const form = shown(text)!;
    return [...form].map((character) => (form === text || /\d/.test(character) ? /./ : character));
  };
  return {
    shown,
    box: { kind: 'text' as const, max, mask },
    isWrong: (text: string | null) => !!text?.trim() && !isValid(text),
    sent: (text: string | null) => (text?.trim() ? text.replace(/\D/g, '') : text),
  };
}

/** A person's. */
export const CPF = taxNumber('cpf', 14, validateCPF);
/** A company's. */
export const CNPJ = taxNumber('cnpj', 18, validateCNPJ);
