/*
 * Serves the rating report and the dashboard figures of the Brisvale desk, and lends its ticket
 * selection to the consolidated report. Every ticket list here starts from deskTickets, which
 * narrows the caller's tickets to those of the desk. The dashboard tiles are entities built by one
 * factory: the parameters filter the tickets, then a function folds what is left into counts. The
 * rating report instead maps confirmed tickets to rows first, so its filters see the mapped fields
 * and not those of the ticket.
 */
import {
  ADDRESS,
  type Area,
  type Call,
  consultants,
  employeeById,
  type Entity,
  from,
  leaders,
  partners,
  type RoleName,
  type Row,
  t,
  until,
} from '../../../area';
import { categoryPath } from '../../../ticket-types';
import { ticketsFor } from '../../../tickets';
import { ratingRow, ratings } from './ticket-reports';

export const deskAndLeaders: readonly RoleName[] = ['brisvale', ...leaders];

/**
 * A ticket belongs to the desk if it has a Cliente; those where it is null or empty drop out.
 */
export const deskTickets = (call: Call): Row[] => ticketsFor(call).filter(({ Cliente }) => Cliente);

/**
 * Picks an entry of a list for a ticket, so that the desk's tickets use all of them evenly. The desk has every third ticket,
 * hence the division by 3.
 */
export const spread = <T>({ Object_ID }: Row, list: readonly T[]): T =>
  list[Math.floor(Number(Object_ID) / 3) % list.length];

/**
 * byFrequency below takes these by position, so their order sets the weights. The first four
 * appear three times, the next three twice and the last five once, which makes 23 entries.
 */
const obligations = [
  'SPED Fiscal',
  'SPED Contábil',
  'EFD Contribuições',
  'ECF',
  'eSocial',
  'EFD-Reinf',
  'DCTF',
  'GIA',
  'DIRF',
  'NF-e',
  'CT-e',
  'Bloco K',
];
/** The obligations that tickets are about. The first ones are repeated, because customers ask about them more often. */
const byFrequency = [...obligations, ...obligations.slice(0, 7), ...obligations.slice(0, 4)];

/**
 * The rows stay plain tickets until value runs, so the parameters can use ticket fields. The given
 * function gets the filtered tickets and returns the rows of the answer.
 */
const tile = (value: (tickets: Row[]) => Row[]): Entity => ({
  read: deskAndLeaders,
  list: (_, call) => deskTickets(call),
  params: {
    Filter_Start: from('Created_At'),
    Filter_End: until('Created_At'),
    // The filter carries an employee's code while the ticket holds an id, hence the lookup. A
    // ticket whose processor isn't found matches no code.
    Filter_User: (row, code) => employeeById(row['Processor_ID'])?.code === code,
  },
  value: ({ all }) => value(all),
});

const byStatus = (types: string[]) =>
  tile((tickets) => {
    // Only the given process types count, and a ticket in a status other than the three below adds
    // to none of the figures.
    const count = (status: string) =>
      tickets.filter((each) => types.includes(each['Process_Type']) && each['User_Status'] === status).length;
    return [{ E_PROCESSAMENTO: count('E0002'), E_CONFIRMADO: count('E0008'), E_PROPOSTA: count('E0005') }];
  });

/** Creates a tile that counts the tickets with each name. The backend sends these counts as texts. */
const counted = (name: string, nameOf: (ticket: Row) => unknown) =>
  tile((tickets) => {
    const names = tickets.map(nameOf);
    // The set yields each name once, in the order of first appearance. The names A, B, A give A
    // with '2' and B with '1'.
    return [...new Set(names)].map((one) => ({
      [name]: one,
      COUNT: String(names.filter((each) => each === one).length),
    }));
  });

/**
 * Extends the general rating row with what the desk's report needs. An unrated ticket gets 0
 * instead of null, so that it falls under Rating0. The spread gives a second processor to one in
 * three of the desk's tickets.
 */
const deskRating = (ticket: Row): Row => ({
  ...ratingRow(ticket),
  Rating: ticket['Rating'] ?? 0,
  Processor2_Name: spread(ticket, [null, null, consultants[0].name]),
  Processor3_Name: null,
  Processor4_Name: null,
  Processor5_Name: null,
  Changed_At: ticket['Changed_At'],
  Priority: Number(ticket['Priority']),
  Partner: ticket['Processor_ID'],
  categoryIds: categoryPath(ticket['Category_ID']).map(({ Category_ID }) => Category_ID),
});

/**
 * Builds Filter_Cat01 to Filter_Cat07, which compare positions 0 to 6 of the category path. A path
 * shorter than the asked level has undefined there and doesn't match an id.
 */
const categoryParams: Entity['params'] = Object.fromEntries(
  [0, 1, 2, 3, 4, 5, 6].map((at) => [`Filter_Cat0${at + 1}`, (row: Row, id: unknown) => row['categoryIds'][at] === id]),
);

/** The ratings and the figures of the Brisvale desk. */
export const area: Area = {
  zv: {
    SupportRatingReportBrisvale: {
      read: deskAndLeaders,
      list: (_, call) =>
        deskTickets(call)
          .filter(({ User_Status }) => User_Status === 'E0008')
          .map(deskRating),
      usualOrder: 'Client desc',
      params: {
        ...ratings,
        ...categoryParams,
        // Must come after the spread of ratings, whose filter of the same name it replaces. That
        // one tests for null, but unrated rows have 0 here. With rated 1, a row with Rating 4
        // gives true === true and stays, while one with 0 gives false === true and goes.
        Filter_Rating_Or_Not: (row, rated) => row['Rating'] > 0 === (rated === 1),
        Filter_Changed_From: from('Changed_At'),
        Filter_Changed_To: until('Changed_At'),
      },
      value: ({ rows, all }) => {
        // Counted over all, not rows, so that the figures don't depend on how many items are sent.
        const counts = [5, 4, 3, 2, 1, 0].map((stars) => [
          `Rating${stars}`,
          all.filter(({ Rating }) => Number(Rating) === stars).length,
        ]);
        return [{ Itens: rows, Total_Records: all.length, ...Object.fromEntries(counts) }];
      },
    },
    DashTeamService: {
      read: deskAndLeaders,
      rows: consultants.map(({ id, code, name, active, manager }) => ({
        PARTNER: String(id),
        SUSER_RESPONSAVEL: code,
        NOME: name,
        ATIVO: active ? 'X' : '',
        GESTOR: String(manager),
      })),
    },
    DashTicketDevService: byStatus(['ZU01', 'ZR01']),
    DashCountChamadosService: byStatus(['ZI01', 'ZT01', 'ZN01']),
    DashObrigacaoService: counted('CAT', (ticket) => spread(ticket, byFrequency)),
    DashChamadosCliService: counted(
      'SOLD_TO_PART_LIS',
      ({ Cliente }) => partners.find(({ id }) => String(id) === Cliente)?.name,
    ),
  },
  menu: [
    {
      folder: 'Reports/Tickets',
      title: t('Brisvale ratings', 'Avaliações Brisvale', 'Evaluaciones Brisvale'),
      route: ADDRESS.brisvaleRatings,
      icon: 'fas fa-star-half-alt',
      roles: deskAndLeaders,
      place: 2,
    },
    {
      folder: 'Reports/Tickets',
      title: t('Brisvale KPIs', 'Indicadores Brisvale', 'Indicadores Brisvale'),
      route: ADDRESS.brisvaleKpis,
      icon: 'fas fa-chart-pie',
      roles: deskAndLeaders,
      place: 2,
    },
  ],
};
