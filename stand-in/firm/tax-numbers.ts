/**
 * Appends a check digit. The digits are weighted from the right: the last one by 2, the one before by 3 and so on up to
 * `highest`, after which the weights start at 2 again.
 */
function checked(digits: string, highest: number): string {
  const sum = [...digits].reverse().reduce((total, digit, at) => total + Number(digit) * (2 + (at % (highest - 1))), 0);
  return digits + (sum % 11 < 2 ? 0 : 11 - (sum % 11));
}

/** A company's tax number, with 14 digits and valid check digits. The branches of a company share its `root`. */
export const cnpj = (root: number, branch = 1): string =>
  checked(checked(String(root).padStart(8, '0') + String(branch).padStart(4, '0'), 9), 9);

/** A person's tax number, with 11 digits and valid check digits. */
export const cpf = (root: number): string => checked(checked(String(root).padStart(9, '3'), 11), 11);
