/** Converts hours to minutes: "-12:30" becomes -750. Null if the text isn't written like that. */
export function signedMinutes(hours: unknown): number | null {
  const [, sign, whole, minutes] = /^\s*([+-]?)(\d+):(\d\d)/.exec(String(hours)) ?? [];
  return whole === undefined ? null : (sign === '-' ? -1 : 1) * (Number(whole) * 60 + Number(minutes));
}

/** True if typing on can't make the balance right any more. "1:30" isn't wrong yet: it may become "13:05". */
export const goesWrong = (balance: string): boolean => balance.length > 3 && !/^-?\d{1,3}:[0-5]\d/.test(balance);

// The backend may send a plus or a comma, and it may be sent back.
export const isBalance = (text: string): boolean => /^[+,-]?([1-9]?\d)?\d:[0-5]\d$/.test(text);
export const isOvertime = (text: string): boolean => /^([1-9]?\d)?\d:[0-5]\d$/.test(text);

/** Writes "8:45" as "08:45", because the backend expects at least two digits of hours. */
export const withTwoDigits = (hours: string): string => hours.replace(/(?<!\d)\d:/, '0$&');
