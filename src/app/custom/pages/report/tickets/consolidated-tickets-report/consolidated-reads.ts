import { bare, filter, orderBy, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Language } from '@core/texts/dictionaries';
import { formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { Client } from '@lookups/desk-clients';
import { AgingTicket, HourField } from '../aging-report/aging-reads';

export const start = { from: null as Date | null, to: null as Date | null, client: null as Client | null };
export type Filter = typeof start;

/** In these tickets, `cat01` is the product line and `cat02` the type. */
export type ConsolidatedTicketRow = Partial<AgingTicket & Record<`${HourField}Hours`, string | null>>;

const PATIENCE = 120_000;

export const getListConsolidatedTicketsReport = ({
  client,
  from,
  to,
}: Filter): Read<ConsolidatedTicketRow[] | null> => ({
  entity: 'ConsolidatedTicketsReportService',
  timeout: PATIENCE,
  query: filter(
    text('Filter_Client_ID', client?.BP),
    bare('Filter_Change_At_From', formatDateFilterDayBegin(from)),
    bare('Filter_Change_At_To', formatDateFilterDayEnd(to)),
    'createOrChange eq false',
  ),
});

const TEXT_FIELDS = { pt_BR: 'ZVX_Text', en_US: 'ZVX_Text_en_us', es_CO: 'ZVX_Text_es_co' } as const;

interface TextRow extends Partial<Record<(typeof TEXT_FIELDS)[Language], string | null>> {
  /** "TI" for the title of a section, "TX" for its text, "GT" for the title of a chart. */
  ZVX_TitleType: string;
}

export const getTexts = (): Read<TextRow[] | null> => ({
  entity: 'ZVX_ConsolidatedReport',
  timeout: PATIENCE,
  query: [
    '$select=ZVX_ConsolidatedReport_ID,ZVX_Text,ZVX_Text_es_co,ZVX_Text_en_us,ZVX_TitleType',
    ...orderBy('ZVX_ConsolidatedReport_ID'),
  ],
});

export type ReportTexts = Record<'titles' | 'texts' | 'titlesGraphs', (string | undefined)[]>;

/** The report's texts in one language. Of each placeholder only the first occurrence is replaced. */
export function reportTexts(rows: readonly TextRow[], language: Language, { from, to, client }: Filter): ReportTexts {
  const ofType = (type: string) =>
    rows.filter(({ ZVX_TitleType }) => ZVX_TitleType === type).map((row) => row[TEXT_FIELDS[language]] ?? undefined);
  // The replacements are functions, because in a replacement string a client's name that contains "$&" would be misread.
  const filled = (text?: string) =>
    text
      ?.replace('[initDate]', () => from?.toLocaleDateString() ?? '')
      .replace('[endDate]', () => to?.toLocaleDateString() ?? '')
      .replace('[client]', () => client?.descr ?? '');
  return { titles: ofType('TI'), texts: ofType('TX').map(filled), titlesGraphs: ofType('GT') };
}
