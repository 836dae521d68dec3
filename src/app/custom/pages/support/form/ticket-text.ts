import { TextKey } from '@core/texts/dictionaries';
import { Details } from './demands';
import { Entry } from './entry';

/** The text of a new ticket: as the user typed it, or composed from the details in his language. */
export function ticketText(
  entry: Entry,
  details: Details,
  fill: (key: TextKey, ...values: unknown[]) => string,
): string {
  const { environment, transaction, steps, variant, knownSolution, keyUser, text } = entry;
  if (details === 'none') return text;
  if (details === 'short') return fill('SUPPORT.TEXT_DETAIL_ZREQM', steps, keyUser);
  return fill('SUPPORT.TEXT_DETAIL', environment, transaction, steps, variant, knownSolution, keyUser);
}
