/**
 * Formats a Brazilian phone number and removes its country code: "(11) 98765-4321". Texts that contain more than digits stay as
 * they are.
 */
export function formatPhone(stored: string | null | undefined): string {
  if (!stored || !/^\+?\d+$/.test(stored)) return stored ?? '';
  const digits = stored.length > 11 ? stored.replace(/^\+\d\d/, '').replace(/^00/, '') : stored;
  return digits.replace(/^(\d{4})(\d{4})$/, '$1-$2').replace(/^(\d\d)(\d{4,5})(\d{4})$/, '($1) $2-$3');
}
