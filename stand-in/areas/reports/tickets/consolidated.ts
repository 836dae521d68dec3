/*
 * Supplies the consolidated ticket report of the Brisvale desk in three steps: the ticket rows,
 * the texts that go around them, and a PDF. The PDF service doesn't look up tickets itself. It
 * gets the finished report as base64 JSON, which documentOf decodes and checks before linesOf
 * flattens it to lines for pdfFile. The three services and the menu entry share one list of roles,
 * but customers must also pass a check of the client they ask for.
 */
import {
  ADDRESS,
  type Area,
  breaksRule,
  customerRoles,
  dayFirst,
  from,
  ignored,
  isCustomer,
  noRight,
  type RoleName,
  type Row,
  spoken,
  t,
  type Texts,
  until,
} from '../../../area';
import { pdfFile } from '../../../files';
import { priorityLabels } from '../../../tickets';
import { deskAndLeaders, deskTickets, spread } from './brisvale';

const readers: readonly RoleName[] = [...customerRoles, ...deskAndLeaders];

// The consolidated report is in Portuguese, whatever the user's language.
const productLines = ['Brisvale', 'QXR', 'BRISVALE', 'Brisvale', 'Qxr', 'Brisvale', 'Legado'];
const types = [
  'Incidente',
  'Dúvida',
  'Evolução',
  'Incidente',
  'Problema',
  'Solicitação de serviço',
  'Parametrização',
  'Dúvida',
  'Atualização Brisvale',
  'Incidente',
  'Fora de escopo',
];

/**
 * A missing time, such as that of an unconfirmed ticket, becomes an empty text.
 */
const dayOf = (time: string | null) => (time ? dayFirst(time) : '');

/**
 * Writes hours as hh:mm:ss. They are rounded to whole seconds first, so that the three parts come
 * from the same number. 1.2575 hours are 4527 seconds: 4527 / 3600 gives 01, 75.45 % 60 gives 15
 * and 4527 % 60 gives 27, so 01:15:27. From 100 hours on, the first part simply gets longer.
 */
function duration(hours: number): string {
  const seconds = Math.round(hours * 3600);
  return [seconds / 3600, (seconds / 60) % 60, seconds % 60]
    .map((part) => String(Math.floor(part)).padStart(2, '0'))
    .join(':');
}

/**
 * Hours has four entries, for the statuses 1, 2, 3 and 5 in this order. So status 5 reads index 3,
 * not 4. Each status yields two fields, the plain number and, with the suffix Hours, its duration
 * as text.
 */
const reportRow = (ticket: Row): Row => ({
  objectID: ticket['Object_ID'],
  Client_ID: ticket['Cliente'],
  Changed_At: ticket['Changed_At'],
  cat01: spread(ticket, productLines),
  cat02: spread(ticket, types),
  ZDesc_Stat: spoken(ticket['User_Status_Description'], 'pt_BR'),
  priority: priorityLabels[ticket['Priority']],
  description: ticket['Description'],
  ticketCreated: dayOf(ticket['Created_At']),
  ticketConfirmationDate: dayOf(ticket['Confirmed_At']),
  ...Object.fromEntries(
    [1, 2, 3, 5].flatMap((status, at) => [
      [`zhrStatE000${status}`, ticket['Hours'][at]],
      [`zhrStatE000${status}Hours`, duration(ticket['Hours'][at])],
    ]),
  ),
});

/**
 * The order matters: a row's id is 1000001 plus its position, so an entry put in the middle shifts
 * the ids of those after it. The names in square brackets are sent as they stand, to be filled in
 * by whoever reads the texts.
 */
const texts: [type: string, text: Texts][] = [
  ['TI', t('1. Purpose', '1. Objetivo', '1. Objetivo')],
  [
    'TX',
    t(
      'This report sums up the support given to [client] from [initDate] to [endDate].',
      'Este relatório resume o suporte prestado a [client] de [initDate] a [endDate].',
      'Este informe resume el soporte prestado a [client] del [initDate] al [endDate].',
    ),
  ],
  ['TI', t('2. Scope', '2. Escopo', '2. Alcance')],
  [
    'TX',
    t(
      'It covers the tickets that [client] has confirmed.',
      'Ele abrange os chamados que [client] confirmou.',
      'Abarca los llamados que [client] confirmó.',
    ),
  ],
  ['TI', t('3. Service times', '3. Tempos de atendimento', '3. Tiempos de atención')],
  [
    'TX',
    t(
      'Developments, updates and service requests are not measured.',
      'Evoluções, atualizações e solicitações de serviço não são medidas.',
      'Los desarrollos, las actualizaciones y las solicitudes de servicio no se miden.',
    ),
  ],
  ['GT', t('Average hours by priority', 'Média de horas por prioridade', 'Promedio de horas por prioridad')],
  ['TI', t('4. Statuses', '4. Status', '4. Estados')],
  [
    'TX',
    t(
      'How long a ticket stayed in each status.',
      'Quanto tempo um chamado ficou em cada status.',
      'Cuánto tiempo estuvo un llamado en cada estado.',
    ),
  ],
  ['GT', t('Average hours by status', 'Média de horas por status', 'Promedio de horas por estado')],
  ['TI', t('5. Types', '5. Tipos', '5. Tipos')],
  [
    'TX',
    t(
      'What [client] asked for since [initDate].',
      'O que [client] solicitou desde [initDate].',
      'Lo que [client] solicitó desde el [initDate].',
    ),
  ],
  ['GT', t('Tickets by type', 'Chamados por tipo', 'Llamados por tipo')],
  ['TI', t('6. Tickets', '6. Chamados', '6. Llamados')],
  [
    'TX',
    t(
      'All tickets confirmed until [endDate].',
      'Todos os chamados confirmados até [endDate].',
      'Todos los llamados confirmados hasta el [endDate].',
    ),
  ],
];

/**
 * Everything that linesOf reads from a report. It calls array methods on each of these without
 * checking, so a section it starts to use must be added here too.
 */
const SECTIONS = [
  'report1',
  'report2',
  'report3',
  'textReport1',
  'textReport2',
  'textReport3',
  'textReport4',
  'tickets',
];

/**
 * Decodes the report that the caller sent, or throws one and the same error whatever is wrong with
 * it.
 */
function documentOf(base64: unknown): Record<string, Row[]> {
  try {
    // atob returns one character per byte. The bytes have to be decoded as UTF-8 afterwards, or
    // accented letters would come out as two characters.
    const bytes = Uint8Array.from(atob(String(base64)), (character) => character.charCodeAt(0));
    // With fatal, invalid UTF-8 throws instead of turning into replacement characters. A missing
    // data member throws as well, and a missing consolidatedReportData does so in the next line;
    // the catch covers both.
    const report = JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes)).data.consolidatedReportData;
    if (SECTIONS.every((name) => Array.isArray(report[name]))) return report;
  } catch {
    // Refused below, like a document that lacks a section.
  }
  // Reached both after a caught error and when a section isn't an array, since neither case
  // returns.
  throw breaksRule(t("The report can't be read.", 'Não foi possível ler o relatório.', 'No se pudo leer el informe.'));
}

function linesOf(report: Record<string, Row[]>): unknown[] {
  // Gives the titles and texts of a section, then the graph title, which is taken from its first
  // entry. An empty section yields undefined here, which the filter at the end removes.
  const words = (name: string) => [
    ...report[name].flatMap(({ title, text }) => [title, text]),
    report[name][0]?.['graphTitle'],
  ];
  const hours = (item: Row) => [1, 2, 3, 5].map((status) => item[`zhrStatE000${status}Hour`]).join('  ');
  return [
    ...words('textReport1'),
    ...report['report1'].map((item) => `${item['zhrStatCur']}: ${hours(item)}`),
    ...words('textReport2'),
    ...report['report2'].map(({ status, averageHours }) => `${status}: ${averageHours}`),
    ...words('textReport3'),
    ...report['report3'].map(({ status, quantity }) => `${status}: ${quantity}`),
    ...words('textReport4'),
    ...report['tickets'].map((item) => `${item['id']}  ${item['type']}  ${item['priority']}  ${hours(item)}`),
  ].filter(Boolean);
}

/** A client's tickets at the Brisvale desk, the texts around them, and the PDF of it all. */
export const area: Area = {
  zv: {
    ConsolidatedTicketsReportService: {
      read: readers,
      list: (_, call) => {
        // Without the filter, the list is empty and own is false. The length has to be checked
        // because every is true for an empty list, which would let a customer leave out the filter
        // and pass. If several clients are named, each must be the customer's own company.
        const asked = call.named['Filter_Client_ID'] ?? [];
        const own = asked.length > 0 && asked.every((client) => String(client) === String(call.user.partner));
        if (isCustomer(call.user) && !own) throw noRight("read another company's tickets");
        return deskTickets(call).map(reportRow);
      },
      params: {
        Filter_Change_At_From: from('Changed_At'),
        Filter_Change_At_To: until('Changed_At'),
        createOrChange: ignored,
      },
    },
    ZVX_ConsolidatedReport: {
      key: 'ZVX_ConsolidatedReport_ID',
      read: readers,
      rows: texts.map(([type, text], at) => ({
        ZVX_ConsolidatedReport_ID: 1000001 + at,
        ZVX_TitleType: type,
        ZVX_Text: text.pt_BR,
        ZVX_Text_en_us: text.en_US,
        ZVX_Text_es_co: text.es_CO,
      })),
    },
    ConsolidatedTicketsReportPdfService: {
      read: readers,
      create: {
        required: ['jsonBase64'],
        // The document is checked before pdfFile is called, so an unreadable one makes no file.
        run: ({ body }) => pdfFile('consolidated_report', linesOf(documentOf(body['jsonBase64']))),
      },
    },
  },
  menu: [
    {
      folder: 'Reports/Tickets',
      title: t('Consolidated tickets', 'Chamados consolidados', 'Llamados consolidados'),
      route: ADDRESS.consolidatedTickets,
      icon: 'fas fa-file-pdf',
      roles: readers,
      place: 2,
    },
  ],
};
