/*
 * Defines the list of meetings: its search form, its request, its columns and its detail view. The
 * values of the form go through `getProjectList` into the query, and the rows are taken from the
 * first element of the response. Year and period build on each other: once the years are loaded,
 * the current one is chosen if it is among them, and the periods are read for the id of a year.
 */
import { bare, filter, text } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { joined } from '@core/values/lists';
import { OptionList } from '@forms/option-list';
import { Define } from '@lists/list';
import { getPeriods, QUARTERS, untilNow, Year, yearAndPeriodFields, yearOptions } from '@lookups/calendars';
import { ownContracts } from '@lookups/ticket-lists';
import { codeColumn } from '../../code-column';
import { contractField, contractManagers, meetingStatuses, statusField } from '../contract-lists';

type Meeting = Record<
  | 'reference'
  | 'contrato'
  | 'nomeDM'
  | 'periodo'
  | 'dataHoraPlanejada'
  | 'status'
  | 'dataHoraRealizada'
  | 'assunto'
  | 'observacoes'
  | 'ataReuniao'
  | 'Contract_ID',
  string | null
>;
type Meetings = { meetingDmList: Meeting[] | null }[];

/**
 * The type of this object is also the type of the form. Without the casts, each field would accept
 * nothing but null.
 */
export const start = {
  year: null as string | null,
  period: null as string | null,
  manager: null as string | null,
  contract: null as string | null,
  status: null as string | null,
};

export const getProjectList = (form: typeof start): Read<Meetings> => ({
  entity: 'MeetingDM',
  query: filter(
    // "N" asks for the meetings; "Y" would ask for the managers' indicators.
    text('indicador', 'N'),
    bare('periodo', form.period),
    bare('dmId', form.manager),
    text('reference', form.contract),
    text('status', form.status),
  ),
});

export const getQuarters = (year: string) => getPeriods(year, 'PeriodNo asc', 'C_Period_ID,Name,PeriodNo');

const MEETING = 'REPORT.OUTSOURCING.MEETING';

export const meetings: Define<typeof start, Meeting, Meetings> = (list) => {
  const { screen } = list;
  // Compares the years as numbers, so a `FiscalYear` of "2025" matches 2025. The id is chosen as
  // text because the form holds text. If no row matches, nothing is chosen here.
  const years: OptionList<Year> = yearOptions(screen, QUARTERS, 0, (rows) => {
    const current = rows.find(({ FiscalYear }) => Number(FiscalYear) === new Date().getFullYear());
    if (current) list.form.choose('year', String(current.C_Year_ID));
  });
  // The form knows a year only by its id, so `years.find` looks up the `FiscalYear` that
  // `untilNow` gets. An id that isn't among the loaded years passes undefined.
  const periods = new OptionList(
    screen,
    (year: string) => mapRead(getQuarters(year), (rows) => untilNow(rows, years.find(year)?.FiscalYear)),
    { id: 'C_Period_ID', text: 'Name' },
  );
  // The statuses serve both the search field and the status column, so the two work with the same
  // options.
  const [contracts, managers, statuses] = [ownContracts(screen), contractManagers(screen), meetingStatuses(screen)];
  // Asks for the opened meeting on each call, so the caption belongs to the one that is open at
  // that time.
  const heading = () => {
    const meeting = list.opened() as Meeting | null;
    return joined(' - ', meeting?.assunto, meeting?.periodo);
  };
  return {
    panel: 'open',
    start,
    // Year and period must come after `start`, whose nulls would otherwise overwrite them.
    // Clearing thus empties only manager, contract and status.
    cleared: ({ year, period }) => ({ ...start, year, period }),
    fields: [
      ...yearAndPeriodFields(years, periods),
      { kind: 'native', of: 'manager', id: 'select-dm', label: `${MEETING}.DELIVERY_MANAGER`, options: managers },
      { ...contractField(contracts), label: `${MEETING}.CONTRACT`, clearsOnlyEntry: true },
      statusField(statuses),
    ],
    // Manager, contract and status may stay empty.
    ready: ({ year, period }) => !!year && !!period,
    searchWhileLoading: true,
    runs: 'on search',
    request: getProjectList,
    // An empty response gives undefined here instead of an error.
    rows: ([first]) => first?.meetingDmList,
    none: `${MEETING}.NO_RECORDS`,
    columns: [
      { caption: `${MEETING}.REFERENCE`, field: 'reference' },
      { caption: `${MEETING}.CONTRACT`, field: 'contrato' },
      { caption: `${MEETING}.NAMEDM`, field: 'nomeDM' },
      { caption: 'REPORT.PERIOD', field: 'periodo' },
      { caption: `${MEETING}.PLANNED_DATE_TIME`, field: 'dataHoraPlanejada', type: 'dateTime', relative: true },
      codeColumn('APP.STATUS', 'status', statuses),
      { caption: `${MEETING}.REALIZED_DATE_TIME`, field: 'dataHoraRealizada', type: 'dateTime', relative: true },
      { caption: `${MEETING}.SUBJECT`, field: 'assunto' },
      { caption: `${MEETING}.OBSERVATIONS`, field: 'observacoes' },
    ],
    facets: ['nomeDM', 'contrato', 'assunto', 'dataHoraPlanejada', 'dataHoraRealizada', 'status'],
    pages: { hits: 100 },
    file: { name: 'meetings' },
    detail: {
      title: 'Contract_ID',
      groups: [
        {
          caption: heading,
          fields: [
            'contrato',
            { caption: `${MEETING}.DELIVERY_MANAGER`, field: 'nomeDM' },
            'periodo',
            'dataHoraPlanejada',
            'status',
            'dataHoraRealizada',
            'assunto',
            { caption: `${MEETING}.OBSERVATIONS`, field: 'observacoes', lines: 5 },
            { caption: `${MEETING}.MINUTES_MEETING`, field: 'ataReuniao', lines: 5 },
          ],
        },
      ],
    },
  };
};
