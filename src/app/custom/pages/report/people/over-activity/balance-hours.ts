import { Mask } from '@shared/mask/mask';

/** "-12:30" is -750. Null for what is no such text. */
export function signedMinutes(hours: unknown): number | null {
  const [, sign, whole, minutes] = /^\s*([+-]?)(\d+):(\d\d)/.exec(String(hours)) ?? [];
  return whole === undefined ? null : (sign === '-' ? -1 : 1) * (Number(whole) * 60 + Number(minutes));
}

const digitsOf = (text: string): string => text.replace(/\D/g, '');

/** What the balance field makes of a typed text: its digits with a colon before the last two, and a leading minus. */
export function formatBalance(typed: string): string {
  const digits = digitsOf(typed).replace(/^(\d{1,4})(\d\d)$/, '$1:$2');
  return typed.startsWith('-') ? `-${digits}` : digits;
}

/** Where the caret belongs in the formatted text: behind as many digits as it stood while typing. */
export function caretInBalance(typed: string, caret: number): number {
  const formatted = formatBalance(typed);
  const before = digitsOf(typed.slice(0, caret)).length + Number(caret > 0 && typed.startsWith('-'));
  const colon = formatted.indexOf(':');
  return colon >= 0 && before > colon ? before + 1 : before;
}

/** Wrong already while it is typed. "1:30" isn't: it may be on its way to "13:05". */
export const goesWrong = (balance: string): boolean => balance.length > 3 && !/^-?\d{1,3}:[0-5]\d/.test(balance);

// A plus cannot be typed; it comes from the backend and may go back.
export const isBalance = (text: string): boolean => /^[+,-]?[1-9]?\d\d:[0-5]\d$/.test(text);
export const isOvertime = (text: string): boolean => /^[1-9]?\d\d:[0-5]\d$/.test(text);

/** Two digits of hours are typed. Three that the backend has sent stay while the text begins with them, also without their colon. */
export const overtimeMask: Mask = (text, before) => {
  const three = /^\d{3}:/.test(text) || (/^\d{3}(?!\d)/.test(before) && text.startsWith(before.slice(0, 3)));
  return [/\d/, /\d/, ...(three ? [/\d/] : []), ':', /[0-5]/, /\d/];
};
