/*
 * Checks the form's two values, builds the request for the hours and interprets the answer.
 * `getMetric` relies on an entry that `hintsFor` has accepted, since it merely swaps the first
 * comma for a point.
 */
import { bare, filter, given, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { TextKey } from '@core/texts/dictionaries';

export const METRIC = 'REPORT.OUTSOURCING.METRIC';

export const start = { ticket: '', entry: '' };
export type Inputs = typeof start;
export type Hints = Partial<Record<keyof Inputs, TextKey>>;

interface Metric {
  /** "Sucesso" with hours in `Saida`, or "Exceção" with the reason in `Mensagem_Retorno`. */
  Tipo_Mensagem_Retorno: string;
  Saida?: number | null;
  Mensagem_Retorno?: string | null;
}

/** Finds out what is wrong with each field. */
export function hintsFor({ ticket, entry }: Inputs): Hints {
  const hints: Hints = {};
  if (!ticket) hints.ticket = 'APP.FIELD_REQUIRED';
  // An entry is made of digits, with an optional comma and one or two more digits: "12" and "12,5"
  // pass, "12.5" and "12," don't.
  if (!entry) hints.entry = 'APP.FIELD_REQUIRED';
  else if (!/^\d+(,\d\d?)?$/.test(entry)) hints.entry = `${METRIC}.FORMAT_ERROR`;
  return hints;
}

export const getMetric = (user: number, { ticket, entry }: Inputs): Read<Metric[] | null> => ({
  entity: 'MetricColaborator',
  query: filter(bare('Usuario', user), text('Num_Chamado', ticket, given), text('Entrada', entry.replace(',', '.'))),
});

export function outcomeOf(row: Metric | undefined): { hours?: number; message?: string } | null {
  const { Tipo_Mensagem_Retorno: outcome, Saida: hours, Mensagem_Retorno: message } = row ?? {};
  // Hours of 0 are a valid result, so they are compared with null and undefined instead of being
  // tested for truth.
  if (outcome === 'Sucesso' && hours !== null && hours !== undefined) return { hours };
  return outcome === 'Exceção' && message ? { message } : null;
}
