import { Mask } from '@shared/mask/mask';

/** Converts hours to minutes: "-12:30" becomes -750. Null if the text isn't written like that. */
export function signedMinutes(hours: unknown): number | null {
  const [, sign, whole, minutes] = /^\s*([+-]?)(\d+):(\d\d)/.exec(String(hours)) ?? [];
  return whole === undefined ? null : (sign === '-' ? -1 : 1) * (Number(whole) * 60 + Number(minutes));
}

const digitsOf = (text: string): string => text.replace(/\D/g, '');

/** Pasted texts may begin with a blank, or with the typographic minus. */
const isNegative = (text: string): boolean => /^\s*[-\u2212]/.test(text);

/**
 * Formats what is typed into the balance field: the digits with a colon before the last two, and a leading minus if there is
 * one.
 */
export function formatBalance(typed: string): string {
  const digits = digitsOf(typed).replace(/^(\d{1,4})(\d\d)$/, '$1:$2');
  return isNegative(typed) ? `-${digits}` : digits;
}

/** The caret's position in the formatted text: after as many digits as before. */
export function caretInBalance(typed: string, caret: number): number {
  const formatted = formatBalance(typed);
  const before = digitsOf(typed.slice(0, caret)).length + Number(caret > 0 && isNegative(typed));
  const colon = formatted.indexOf(':');
  return colon >= 0 && before > colon ? before + 1 : before;
}

/** True if typing on can't make the balance right any more. "1:30" isn't wrong yet: it may become "13:05". */
export const goesWrong = (balance: string): boolean => balance.length > 3 && !/^-?\d{1,3}:[0-5]\d/.test(balance);

// A plus can't be typed, but the backend may send one, and it may be sent back.
export const isBalance = (text: string): boolean => /^[+,-]?[1-9]?\d\d:[0-5]\d$/.test(text);
export const isOvertime = (text: string): boolean => /^[1-9]?\d\d:[0-5]\d$/.test(text);

/**
 * The mask for overtime, with two digits for the hours. There are three if the backend has sent three, as long as the text begins
 * with them, and if somebody types a colon behind the third digit or a fifth digit.
 */
export const overtimeMask: Mask = (text, before) => {
  const sent = /^\d{3}(?!\d)/.test(before) && text.startsWith(before.slice(0, 3));
  const three = sent || /^(\d{3}:|\d\d:\d:|[1-9]\d:\d{3}$)/.test(text);
  return [/\d/, /\d/, ...(three ? [/\d/] : []), ':', /[0-5]/, /\d/];
};
