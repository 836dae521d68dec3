/*
 * Describes what can be read and written about tickets, as entries that pair rows with functions
 * that filter, shape or store them. The entries for files, decisions and ratings find their
 * tickets through `ticketsFor`, so they reach none that it leaves out for the call. Attachments
 * come from the `Life` kept beside the ticket row, decisions about an estimate go on to `decide`,
 * and a rating is written to the row itself.
 */
import {
  answer,
  type Area,
  asked,
  breaksRule,
  type Call,
  isCustomer,
  notFound,
  partners,
  people,
  type Row,
  t,
} from '../../area';
import { categories, processTypes } from '../../ticket-types';
import { contractReference, contractsOf, mayOpen, priorities, ticketRows, ticketsFor } from '../../tickets';
import { brisvale, generic, ticketsOf } from './desk';
import { lifeOf } from './life';
import { menu } from './menu';
import { decide } from './steps';

/**
 * A ticket that `ticketsFor` leaves out for this call gives the same "not found" error as a number
 * that does not exist. Both sides are compared as text, so 4711 and '4711' find the same ticket.
 */
function ticketOf(call: Call, number: unknown): Row {
  const ticket = ticketsFor(call).find(({ Object_ID }) => Object_ID === String(number));
  if (!ticket) throw notFound(t(`Ticket ${number}`, `O chamado ${number}`, `El llamado ${number}`));
  return ticket;
}

/**
 * The people who can be named as notifier for a client: those who have opened a ticket for it, and the sample users who belong
 * to it.
 */
function clientUsers(client: number, { store }: Call): Row[] {
  const authors = store.rows('Supports').filter(({ Cliente }) => Cliente === String(client));
  // Keyed by user ID, so somebody who opened several tickets, or who is both an author and a
  // sample user, is listed once. The name from `people` wins in that case, because it is set last.
  const users = new Map([
    ...authors.map(({ Created_By: { AD_User_ID, Name } }): [number, string] => [AD_User_ID, Name]),
    ...people.filter((each) => each.partner === client).map(({ id, name }): [number, string] => [id, name]),
  ]);
  // IDs are filled up with zeros to ten digits: 1000201 becomes '0001000201'.
  return [...users].map(([id, name]) => ({ BP: String(id).padStart(10, '0'), FULL_NAME: name }));
}

/** The two ticket desks, and the lists that they and the ticket reports choose from. */
export const area: Area = {
  system: {
    Supports: { ...ticketsOf(generic), rows: ticketRows },
    SupportsBrisvale: ticketsOf(brisvale),
    SupportAuthorizationChecks: {
      key: 'Type',
      rows: processTypes.map(({ icon: _, ...type }): Row => type),
      params: { Filter_ACTVT: (row, _value, _operator, { user }) => mayOpen(row, user) },
    },
    SupportCategories: { key: 'Type', rows: categories, params: { Transaction: () => true } },
    SupportPriorities: {
      key: 'Type',
      rows: processTypes.flatMap(({ Type }) =>
        Object.entries(priorities).map(([Priority, text]) => ({ Type, Priority, Priority_Description: text })),
      ),
    },
    SupportFiles: {
      key: ['File_Name', 'Guid'],
      // Tickets without attachments are skipped before `lifeOf`, which would otherwise create a
      // history for each of them. This relies on `Attachment_No` agreeing with the number of
      // files, which `addFiles` sees to after each change.
      list: (_, call) =>
        ticketsFor(call).flatMap((ticket) => (ticket['Attachment_No'] ? lifeOf(ticket, call).files : [])),
    },
  },
  zv: {
    ReportContracts: {
      // A user without active contracts still gets one row, whose `Lt_Contracts` is empty.
      value: (_, { user }) => {
        const own = contractsOf(user).filter(({ active }) => active);
        return [{ Lt_Contracts: own.map(({ id, name }) => ({ Contract_ID: contractReference(id), Title: name })) }];
      },
    },
    PCAdmin: {
      params: { Filter_Ticket_Number: () => true, Filter_Tipo_OP: () => true },
      // Reading this list is what carries out the decision, and the empty result only tells that
      // nothing was thrown. `ticketOf` runs first, so an unknown number fails before anything
      // changes.
      list: (_, call) => {
        const {
          Filter_Ticket_Number: [number],
          Filter_Tipo_OP: [decision],
        } = call.named;
        const ticket = ticketOf(call, number);
        decide(ticket, call, decision);
        return [];
      },
    },
    ZV_SupportRating: {
      key: 'ZV_SupportRating_ID',
      create: {
        required: ['DocumentNo', 'ZV_ExternalGuid'],
        run: (call, save) => {
          const ticket = ticketOf(call, call.body['DocumentNo']);
          // Only null counts as unrated, so a ticket row has to hold null here until its first
          // rating.
          if (ticket['Rating'] !== null) {
            throw breaksRule(
              t('This ticket is rated already.', 'Este chamado já foi avaliado.', 'Este llamado ya fue evaluado.'),
            );
          }
          // The row gets the rating too, not just the record that `save` makes, because the check
          // above reads the row.
          Object.assign(ticket, { Rating: call.body['ZV_TicketRating'], Rating_Comment: call.body['Help'] ?? null });
          return answer(
            save(),
            t('Thank you for your rating.', 'Obrigado pela avaliação.', 'Gracias por su evaluación.'),
          );
        },
      },
    },
    NotifyTicketEvaluation: { key: 'ZV_Evaluation_ID', create: { required: ['Ticket_ID', 'Ticket_Rating'] } },
    ClientsBrisvaleService: {
      rows: partners.map(({ id, name }) => ({ BP: String(id), descr: name })),
      // Customers open tickets only for their own company.
      list: (rows, { user }) => (isCustomer(user) ? rows.filter(({ BP }) => BP === String(user.partner)) : rows),
    },
    ClientUsersBrisvaleService: {
      params: { Filter_Client_Id: () => true },
      // The parameter itself lets every row pass: its value is used here to build the list, not to
      // narrow one.
      list: (_, call) => clientUsers(Number(asked(call, 'Filter_Client_Id')), call),
      value: ({ rows }) =>
        answer(
          rows,
          rows.length
            ? undefined
            : t('This client has no users.', 'Este cliente não tem usuários.', 'Este cliente no tiene usuarios.'),
          'I',
        ),
    },
    ZVX_StandardTexts: {
      key: 'ZVX_StandardTexts_ID',
      rows: [
        {
          ZVX_StandardTexts_ID: 1000001,
          ZVX_Text: 'Olá! Recebemos sua mensagem e já estamos analisando.\nObrigado.',
          ZVX_Text_es_co: '¡Hola! Recibimos su mensaje y ya lo estamos analizando.\nGracias.',
          ZVX_Text_en_us: 'Hello! We received your message and are looking into it.\nThank you.',
          Description: t('Received', 'Recebido', 'Recibido'),
          CreatedBy: 100,
        },
        {
          ZVX_StandardTexts_ID: 1000002,
          ZVX_Text: 'Por favor, envie uma captura de tela.',
          ZVX_Text_es_co: 'Por favor, envíe una captura de pantalla.',
          ZVX_Text_en_us: 'Please send a screenshot.',
          Description: t('Ask for a screenshot', 'Pedir uma captura de tela', 'Pedir una captura de pantalla'),
          CreatedBy: 100,
        },
      ],
      create: {
        required: ['Description', 'ZVX_Text', 'ZVX_Text_es_co', 'ZVX_Text_en_us'],
        run: ({ user }, save) =>
          answer(save({ CreatedBy: user.id }), t('Text saved.', 'Texto salvo.', 'Texto guardado.')),
      },
    },
  },
  menu,
};
