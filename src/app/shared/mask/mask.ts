/** Writes a text in a certain form, such as "1630" as "16:30". A text that it can't read stays as it is. */
export type Mask = (text: string) => string;

/**
 * What a masked field shows after its text was changed from `before` to `text`. Only digits that were typed at the end of a
 * formatted text are formatted with it. After any other edit the text stays as typed, because more edits may follow. A typed
 * colon or dash takes the place of the one before it: who types "120:00" reaches his own when the field shows "1:20".
 */
export function whileTyping(mask: Mask, before: string, text: string): string {
  const digits = before.replace(/(?!^-)\D/g, '');
  // Whoever has deleted the last digit of "(1" means an empty field, not "(".
  if (!text.startsWith(before)) return mask(text) && text;
  if (mask(digits) !== before) return text;
  const added = text.slice(before.length);
  return /^\d+$/.test(added) ? mask(digits + added) : text.replace(/([:-])(\d+)\1$/, '$2$1');
}

/**
 * The first form that has room for all digits; each "#" stands for one. Numbers with a country code or with too many digits stay
 * as they are, because a local form would turn them into another number. So do those without an area code, such as "3456-7890".
 */
const phone =
  (...forms: string[]): Mask =>
  (text) => {
    const digits = text.replace(/[\s().-]/g, '');
    if (!digits) return '';
    const signs = forms.map((form) => form.split('#')).find(({ length }) => length > digits.length);
    const isReadable = /^[1-9]\d*$/.test(digits) && (text === digits || signs?.length === digits.length + 1);
    return signs && isReadable ? [...digits].map((digit, at) => signs[at] + digit).join('') : text;
  };

const [landline, mobile] = ['(##) ####-####', '(##) #####-####'];

export const phoneMask = phone(landline);
export const cellPhoneMask = phone(mobile);
export const anyPhoneMask = phone(landline, mobile);

/**
 * Puts a colon before the minutes. "10:5" may mean five minutes or fifty, and "10,50" ten hours and a half, so both stay as they
 * are. All minutes are accepted, because "1:63" may be on its way to "16:30"; check the finished text with `isHours`.
 */
export const hoursMask: Mask = (text) => text.replace(/^(-?(?:\d{1,2}|[1-9]\d\d))(\d\d)$/, '$1:$2');

/** Whether a text consists of hours and at most 59 minutes. */
export const isHours = (text: string): boolean => /^\d{1,3}:[0-5]\d$/.test(text);
