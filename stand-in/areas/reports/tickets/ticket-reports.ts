/*
 * Turns tickets into the rows of the aging report and of the support ratings, with the filters for
 * both. Each list starts from the tickets of the call and maps them to flat rows, and the
 * parameters then test fields of those rows. So a field that a filter names has to be kept in the
 * row, even if it seems to be there only for display. The rating row and its filters are exported,
 * because the Brisvale desk builds its own report on them.
 */
import {
  ADDRESS,
  type Area,
  asked,
  type Call,
  contracts,
  employeeById,
  type Entity,
  ignored,
  managerOf,
  type Parameter,
  personById,
  type Row,
  staff,
  sum,
  t,
} from '../../../area';
import { csvFile } from '../../../files';
import { categoryPath, processTypes } from '../../../ticket-types';
import { contractReference, ticketsFor } from '../../../tickets';
import { periodMembers, ticketsOfPeriod } from '../../dashboards/support-period';

/**
 * Gives a day as eight digits that can be compared as text: 2031-05-07T10:00:00 becomes 20310507.
 * No date becomes '0', which sorts before every day. A text already in this form stays the same,
 * so the filters work on raw times and on converted fields alike.
 */
const day = (text: unknown) =>
  String(text ?? '0')
    .slice(0, 10)
    .replaceAll('-', '');
const hour = (text: unknown) => (text ? String(text).slice(11, 19) : null);
const withoutZeros = (text: unknown) => String(text).replace(/^0+/, '');
/**
 * Both sides are cut to the day, so the asked day itself is included whatever the time. A row
 * without a date is '0' and fails here, but passes before.
 */
const after =
  (field: string): Parameter =>
  (row, value) =>
    day(row[field]) >= day(value);
const before =
  (field: string): Parameter =>
  (row, value) =>
    day(row[field]) <= day(value);

/**
 * Contracts are matched by their reference, not their id. Both row functions read the result at
 * once, so a ticket whose contract isn't in the list would make them throw.
 */
const contractOf = ({ Contract_ID }: Row) => contracts.find(({ id }) => contractReference(id) === Contract_ID)!;

/**
 * The processor has to be a known employee, as the row reads its fields directly. A missing
 * manager is allowed and gives null in idDM and nameDM.
 */
function agingRow(ticket: Row): Row {
  const contract = contractOf(ticket);
  const processor = employeeById(ticket['Processor_ID'])!;
  const manager = managerOf(processor.id);
  const path = categoryPath(ticket['Category_ID']);
  // The time in the statuses E0001, E0002, E0003 and E0005, in this order. With 2, 10, 30 and 6
  // hours, zhrLiq is 12, zhrLiqNet 36, zhrTot 48 and zTotalDias 2.
  const hours: number[] = ticket['Hours'];
  const total = sum(hours);
  return {
    objectID: ticket['Object_ID'],
    description: ticket['Description'],
    processType: ticket['Process_Type_Description'],
    typeCode: ticket['Process_Type'],
    icon: processTypes.find(({ Type }) => Type === ticket['Process_Type'])?.icon ?? 0,
    priority: ticket['Priority_Description'],
    status: ticket['User_Status'],
    ZDesc_Stat: ticket['User_Status_Description'],
    notificador: ticket['Created_By'].Name,
    processador: processor.name,
    processorName1: processor.name,
    processorName2: null,
    sUser: processor.code,
    idDM: manager?.id ?? null,
    nameDM: manager?.name ?? null,
    correlation: null,
    ticketCreated: day(ticket['Created_At']),
    ticketCreatedHr: hour(ticket['Created_At']),
    ticketChanged: day(ticket['Changed_At']),
    ticketConfirmationDate: day(ticket['Confirmed_At']),
    ticketConfirmationHr: hour(ticket['Confirmed_At']),
    confirmAt: ticket['Confirmed_At'] && day(ticket['Confirmed_At']),
    confirmHr: hour(ticket['Confirmed_At']),
    ...Object.fromEntries(Array.from({ length: 7 }, (_, i) => [`cat0${i + 1}`, path[i]?.Category_Description ?? null])),
    categoryIds: path.map(({ Category_ID }) => Category_ID),
    zhrStatE0001: hours[0],
    zhrStatE0002: hours[1],
    zhrStatE0003: hours[2],
    zhrStatE0005: hours[3],
    percSLA: `${ticket['Sla_Percent']} %`,
    hrsConvertidas: hours[1],
    zhrLiq: hours[0] + hours[1],
    zhrLiqNet: hours[2] + hours[3],
    zhrTot: total,
    zTotalDias: total / 24,
    ticketCustomer: null,
    hasDoc: ticket['Attachment_No'] ? 'X' : '',
    mes: day(ticket['Created_At']).slice(4, 6),
    expSLA: '',
    expMotivo: '',
    destaque: '',
    destaqueMotivo: '',
    idContrato: ticket['Contract_ID'],
    tituloContrato: contract.name,
    tipoContrato: 'AMS',
    category: ticket['Proactive'] ? 'Z02' : 'Z01',
  };
}

/**
 * Looks at the whole path, so Cat1, Cat2 and Cat3 each match a category at any level.
 */
const inCategory: Parameter = (row, value) => row['categoryIds'].includes(value);

/**
 * Serves both ends of the range and reads both from the call, whichever parameter it runs for.
 * Start 2 and end 4 keep the grades 2 to 4. An end alone counts from 0. A start alone falls back
 * to its own value as the end, so 4 keeps just the fours. Unrated rows fail in each case.
 */
const grade: Parameter = (row, value, _, { named }) =>
  row['Rating'] !== null &&
  row['Rating'] >= Number(named['Filter_Rating_Start']?.[0] ?? 0) &&
  row['Rating'] <= Number(named['Filter_Rating_End']?.[0] ?? value);

export const ratings: Entity['params'] = {
  Filter_Contract_ID: 'Contract_ID',
  Filter_Date_From: after('Created_At'),
  Filter_Date_To: before('Created_At'),
  Filter_Document_No: 'Document_No',
  Filter_Rating_Start: grade,
  Filter_Rating_End: grade,
  // 1 asks for rated tickets, any other value for unrated ones. This relies on null for a missing
  // rating, so a report that uses another mark must replace this filter.
  Filter_Rating_Or_Not: (row, value) => (row['Rating'] !== null) === (Number(value) === 1),
  // The generic desk's report sends the number of a type, the Brisvale desk's its code.
  Filter_Type: (row, value) => row['icon'] === value || row['typeCode'] === value,
};

/**
 * Only tickets in status E0008 enter the rating reports, whether they have a rating or not.
 */
const ratingRows = (_: Row[], call: Call) =>
  ticketsFor(call)
    .filter(({ User_Status }) => User_Status === 'E0008')
    .map(ratingRow);

/**
 * Rating stays null without a grade, which the filters above depend on. typeCode and icon are
 * needed by Filter_Type.
 */
export function ratingRow(ticket: Row): Row {
  const contract = contractOf(ticket);
  return {
    Client: contract.partner.name,
    Document_No: ticket['Object_ID'],
    Contract_ID: ticket['Contract_ID'],
    Contract_Name: contract.name,
    Correlation: null,
    Category: ticket['Category_Description'],
    User_Created_Name: ticket['Created_By'].Name,
    BU_Name: contract.unit.name,
    Processor_Name: personById(ticket['Processor_ID'])?.name,
    Process_Type: ticket['Process_Type_Description'],
    Date_Doc: ticket['Confirmed_At'],
    Rating: ticket['Rating'],
    Comments: ticket['Rating_Comment'],
    Created_At: ticket['Created_At'],
    typeCode: ticket['Process_Type'],
    icon: processTypes.find(({ Type }) => Type === ticket['Process_Type'])?.icon ?? 0,
  };
}

/** What the reports tell about the tickets of the desks. */
export const area: Area = {
  zv: {
    ReportAgingService: {
      // A period selects its tickets here and adds its own members to each row, which is why
      // Filter_Period_ID is ignored as a filter below. The other parameters still apply to the
      // result.
      list: (_, call) =>
        call.named['Filter_Period_ID']
          ? ticketsOfPeriod(call, !!asked(call, 'createOrChange')).map((ticket) => ({
              ...agingRow(ticket),
              ...periodMembers(ticket),
            }))
          : ticketsFor(call).map(agingRow),
      usualOrder: 'objectID',
      params: {
        Filter_Period_ID: ignored,
        createOrChange: ignored,
        Filter_RSC: ignored,
        Filter_Type_S_User: ignored,
        Filter_Object_ID: 'objectID',
        // Leading zeros are dropped on both sides, so 0000042 and 42 mean the same contract.
        Filter_Contract_ID: (row, value) => withoutZeros(row['idContrato']) === withoutZeros(value),
        // The code of a manager finds the tickets of the whole team, that of a consultant just
        // their own.
        Filter_S_User_ID: (row, value) => row['sUser'] === value || employeeById(row['idDM'])?.code === value,
        Filter_Supervisor_ID: 'idDM',
        Filter_Created_At_From: after('ticketCreated'),
        Filter_Created_At_To: before('ticketCreated'),
        Filter_Change_At_From: after('ticketChanged'),
        Filter_Change_At_To: before('ticketChanged'),
        // Several statuses come in one text, joined by hyphens: E0002-E0005 keeps both.
        Filter_Status_List: (row, value) => String(value).split('-').includes(row['status']),
        Tipo_Processo: 'typeCode',
        Cat1: inCategory,
        Cat2: inCategory,
        Cat3: inCategory,
        ExternPro: 'category',
      },
    },
    SupportRatingReport: {
      list: ratingRows,
      params: ratings,
      usualOrder: 'Client desc',
      value: ({ rows, all }) => [{ Itens: rows, Total_Records: all.length }],
    },
    SupportRatingDownload: {
      list: ratingRows,
      params: ratings,
      usualOrder: 'Client desc',
      // The file is made from all and not from rows, so it doesn't stop at the page that the
      // report shows.
      value: ({ all }, { language }) => [csvFile('ratings', all, language)],
    },
  },
  menu: [
    {
      folder: 'Reports/Tickets',
      title: t('Aging report', 'Tempo dos chamados', 'Antigüedad de llamados'),
      route: ADDRESS.aging,
      icon: 'fas fa-hourglass-half',
      favourite: true,
      help: t(
        'How long the tickets of a contract stayed with us and with you.',
        'Quanto tempo os chamados de um contrato ficaram conosco e com você.',
        'Cuánto tiempo estuvieron los llamados de un contrato con nosotros y con usted.',
      ),
    },
    {
      folder: 'Reports/Tickets',
      title: t('Support ratings', 'Avaliações do suporte', 'Evaluaciones del soporte'),
      route: ADDRESS.ratings,
      icon: 'fas fa-star',
      favourite: true,
    },
    {
      folder: 'Reports/Tickets',
      title: t('Tickets status', 'Status dos chamados', 'Estado de los llamados'),
      route: ADDRESS.ticketsStatus,
      icon: 'fas fa-tasks',
      roles: staff,
    },
  ],
};
