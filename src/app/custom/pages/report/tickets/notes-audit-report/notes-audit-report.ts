/*
 * Defines a list of consultants' hours per month, searched by a range of periods, a required
 * manager and a consultant. `FIGURES` is the single source for the hour fields: the type `Audit`,
 * the columns on screen and those of the file are all derived from it.
 */
import { chosen, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Define } from '@lists/list';
import { noTeam, teamFields } from '@lookups/people';
import { noRange, periodRange } from '@lookups/period-range';
import { toNumber } from '@shared/format/numbers';
import { Column } from '@shared/table/table-column';

const AUDIT = 'REPORT.OUTSOURCING.NOTES_AUDIT';

/**
 * Each pair holds a field of the answer and the last part of its caption's key. `as const` keeps
 * the names as literals, which `Audit` needs for its keys. A new pair adds a column to both the
 * table and the file, in this order.
 */
const FIGURES = [
  ['hrsEstimado', 'ESTIMATED_HOURS'],
  ['tallyonInterno', 'TALLYON_INTERNAL'],
  ['tallyonFat', 'TALLYON_BILLED'],
  ['totalTallyon', 'TALLYON_TOTAL'],
  ['ponto', 'POINT'],
  ['billability', 'BILLABILITY'],
  ['ociosidade', 'IDLENESS'],
  ['processo', 'PROCESS'],
  ['gestao', 'MANAGEMENT'],
  ['treinamento', 'TRAINING'],
  ['preVendas', 'PRE_SALES'],
] as const;

/** The hours of a consultant in one month. */
interface Audit extends Record<(typeof FIGURES)[number][0], number | null> {
  idColaborador: string;
  ano: string;
  mes: string;
  sUser: string;
  /** Partner numbers come with leading zeros. */
  bp: string | null;
  nome: string;
  sUserDM: string;
  bpDM: string | null;
  nomeDM: string;
}

export const start = { ...noRange, ...noTeam };
type Filter = typeof start;

/**
 * The consultant replaces the manager instead of narrowing the search further: with manager S7 and
 * consultant S9 the query has `eSuser eq 'S9'`, and without a consultant `eSuserHigh eq 'S7'`.
 */
export const getListNotesAudit = ({ periodFrom, periodTo, manager, consultant }: Filter): Read<Audit[]> => ({
  entity: 'ReportNotesAudit',
  timeout: 180_000,
  query: filter(
    text('sMonthyear', periodFrom),
    text('sMonthyearHigh', periodTo),
    chosen(consultant?.S_User_ID) ? text('eSuser', consultant?.S_User_ID) : text('eSuserHigh', manager?.S_User_ID),
  ),
});

const figures = FIGURES.map(([field, caption]): Column<Audit> => ({
  caption: `${AUDIT}.${caption}`,
  field,
  type: 'amount',
  class: 'numeric-cell',
}));

/**
 * In the file's columns, a bare name such as `mes` is a field that the table shows too. The codes
 * and partner numbers are given in full because only the file has them.
 */
export const notesAudit: Define<Filter, Audit> = ({ screen }) => {
  const range = periodRange(screen, AUDIT);
  const team = teamFields(screen, 'REPORT.OUTSOURCING.TICKET_STATUS');
  return {
    panel: 'open',
    start,
    fields: [...range.fields, { ...team.manager, required: true }, team.consultant],
    rules: range.rules,
    searchWhileLoading: true,
    runs: 'on search',
    request: getListNotesAudit,
    columns: [
      { caption: `${AUDIT}.MONTH`, field: 'mes' },
      { caption: `${AUDIT}.YEAR`, field: 'ano' },
      { caption: `${AUDIT}.NAME`, field: 'nome' },
      { caption: `${AUDIT}.DELIVERY_MANAGER`, field: 'nomeDM' },
      ...figures,
    ],
    facets: ['nome', 'nomeDM'],
    sort: { field: 'nome', order: 'asc' },
    file: {
      name: 'notes_audit_report',
      columns: [
        { caption: `${AUDIT}.CODE_COLLABORATOR`, field: 'idColaborador' },
        'mes',
        'ano',
        { caption: `${AUDIT}.SUSER`, field: 'sUser' },
        { caption: `${AUDIT}.BUSINESS_PARTNER`, value: ({ bp }) => toNumber(bp) },
        'nome',
        { caption: `${AUDIT}.SUSER_DM`, field: 'sUserDM' },
        { caption: `${AUDIT}.BUSINESS_PARTNER_DM`, value: ({ bpDM }) => toNumber(bpDM) },
        'nomeDM',
        ...figures,
      ],
    },
  };
};
