/** Appends the check digit: weights rise from 2 at the right and begin anew after `highest`. */
function checked(digits: string, highest: number): string {
  const sum = [...digits].reverse().reduce((total, digit, at) => total + Number(digit) * (2 + (at % (highest - 1))), 0);
  return digits + (sum % 11 < 2 ? 0 : 11 - (sum % 11));
}

/** A company's valid tax number, 14 digits; its branches share the root. */
export const cnpj = (root: number, branch = 1): string =>
  checked(checked(String(root).padStart(8, '0') + String(branch).padStart(4, '0'), 9), 9);

/** A person's valid tax number, 11 digits. */
export const cpf = (root: number): string => checked(checked(String(root).padStart(9, '3'), 11), 11);
