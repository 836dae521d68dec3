const digits = (value: unknown): number[] =>
  String(value ?? '')
    .replace(/\D/g, '')
    .split('')
    .map(Number);
const weigh = (numbers: number[], weights: number[]): number =>
  weights.reduce((sum, weight, i) => sum + weight * numbers[i], 0);
/** Computes a check digit. Both kinds of number end in two of them. */
const check = (sum: number): number => (sum % 11 < 2 ? 0 : 11 - (sum % 11));
const allEqual = (numbers: number[]): boolean => numbers.every((digit) => digit === numbers[0]);
const from = (first: number, count: number): number[] => Array.from({ length: count }, (_, i) => first - i);

/** Whether this is a valid taxpayer number of a person (CPF), with or without dots and dash. */
export function validateCPF(value: unknown): boolean {
  const number = digits(value);
  if (number.length !== 11 || allEqual(number)) return false;
  return check(weigh(number, from(10, 9))) === number[9] && check(weigh(number, from(11, 10))) === number[10];
}

/** Whether this is a valid taxpayer number of a company (CNPJ), with or without punctuation. */
export function validateCNPJ(value: unknown): boolean {
  const number = digits(value);
  if (number.length !== 14 || allEqual(number)) return false;
  const first = [...from(5, 4), ...from(9, 8)];
  return check(weigh(number, first)) === number[12] && check(weigh(number, [6, ...first])) === number[13];
}
