/*
 * Builds the ticket entity for either of two desks, which share one store and differ by whether a
 * ticket has a Cliente. Reading goes through ticketsFor, then to listRow for lists or to detail
 * for one ticket. What happens to a ticket is not kept in its row but in the life that lifeOf
 * returns, and detail merges the two. Creating runs open, which fills that life through begin
 * before the ticket enters the store; updating checks the caller's right and hands over to change.
 */
import {
  answer,
  breaksRule,
  type Call,
  clock,
  contact,
  contracts,
  type Entity,
  hoursAfter,
  noRight,
  notFound,
  personById,
  type RoleName,
  type Row,
  t,
  userId,
} from '../../area';
import { categories, categoryPath, processTypes } from '../../ticket-types';
import { contractReference, mayOpen, priorities, statuses, ticketsFor } from '../../tickets';
import { type Life, lifeOf, say } from './life';
import { addFiles, change, isOver } from './steps';

/**
 * What sets one desk apart: brisvale tells which tickets it lists and which fields a new ticket
 * requires.
 */
export interface Desk {
  brisvale: boolean;
  /** The roles that may work on everybody's tickets. */
  editors: readonly RoleName[];
}

export const generic: Desk = { brisvale: false, editors: ['consultant', 'coordinator'] };
export const brisvale: Desk = { brisvale: true, editors: ['brisvale', 'admin'] };

/**
 * A null or empty Cliente counts as the generic desk, so each ticket is listed at exactly one of
 * the two.
 */
const ofDesk = ({ brisvale }: Desk, rows: Row[]) => rows.filter((row) => !!row['Cliente'] === brisvale);

/**
 * Leaves out the hours and the rating. Tickets with a Cliente also get names and five category
 * columns: a path of three levels fills Cat01 to Cat03 and leaves Cat04 and Cat05 as empty
 * strings.
 */
function listRow(ticket: Row): Row {
  const { Hours: _, Rating: _r, Rating_Comment: _c, ...row } = ticket;
  if (!ticket['Cliente']) return row;
  const path = categoryPath(ticket['Category_ID']).slice(0, 5);
  return {
    ...row,
    Assigned_To: personById(ticket['Processor_ID'])?.name ?? null,
    Client: contractOf(ticket).partner.name,
    Notificator: ticket['Created_By'].Name,
    ...Object.fromEntries([0, 1, 2, 3, 4].map((i) => [`Cat0${i + 1}`, path[i]?.Category_Description ?? ''])),
  };
}

/**
 * The ! relies on each such ticket carrying a reference made by contractReference from a listed
 * contract, as open does. With any other, reading the partner would throw.
 */
const contractOf = ({ Contract_ID }: Row) => contracts.find(({ id }) => contractReference(id) === Contract_ID)!;

/** Returns which buttons the portal shows for a ticket, and which of them can be pressed. */
function flags(ticket: Row, life: Life): Row {
  const [over, proposed] = [isOver(ticket), ticket['User_Status'] === 'E0005'];
  // enabled starts as a copy of this, so each button gets both flags. A button can be visible and
  // still not be pressed, as Close is for a new ticket.
  const shown = { Update: !over, Close: !over, Approve: proposed, Disapprove: proposed, Ref: true };
  // A ticket can't be closed before the desk has looked at it, and a solution can't be approved twice.
  const enabled = { ...shown, Close: ticket['User_Status'] !== 'E0001', Approve: !life.accepted };
  // Turns each name into a field: 'Visible' and Close give Visible_Close.
  const named = (prefix: string, all: object) => Object.entries(all).map(([name, on]) => [`${prefix}_${name}`, on]);
  return Object.fromEntries([...named('Visible', shown), ...named('Enable', enabled)]);
}

/**
 * Spreads the list row first, so that later fields such as Created_By replace its shorter
 * versions. Files go without their content. The planned end is 24 hours per priority step:
 * priority 3 ends 72 hours after creation. An estimate of 99 hours sets Baseline, one of 100
 * doesn't.
 */
function detail(ticket: Row, call: Call): Row {
  const life = lifeOf(ticket, call);
  const [processor] = life.processors;
  const linked = life.references.flatMap(({ number, level }) => {
    const other = call.store.rows('Supports').find(({ Object_ID }) => Object_ID === number);
    // A reference to a ticket that isn't in the store is skipped.
    if (!other) return [];
    const { Guid, Object_ID, Description, User_Status_Description } = other;
    return [{ Guid, Object_ID, Description, User_Status_Description, Icon: icons[level - 1], Level: level }];
  });
  const estimated = life.estimate?.hours ?? null;
  return {
    ...listRow(ticket),
    ...flags(ticket, life),
    Substatus_Description: '',
    Created_By: contact(ticket['Created_By']),
    Processor_Detail:
      ticket['User_Status'] === 'E0001' ? null : withUnit(contact({ AD_User_ID: processor.id, Name: processor.name })),
    Processadores: life.processors.map(({ id, name }) => ({
      User_Information: contact({ AD_User_ID: id, Name: name }),
    })),
    Texts: life.texts,
    Attachments: life.files.map(({ File_Content: _, ...file }) => file),
    Document_Flows: linked,
    Date_Start_Plan: hoursAfter(ticket['Created_At'], 4),
    Date_End_Plan: hoursAfter(ticket['Created_At'], 24 * Number(ticket['Priority'])),
    Ev_Is_Pc: life.estimate ? 'X' : '',
    Ev_Pc_Stat_Desc: life.estimate?.state ?? '',
    Tot_Hr_Chamado: life.consumed,
    Tot_Hr_PC: estimated,
    Tot_Hr_Aprovada_PC: life.estimate?.state === 'F' ? estimated : null,
    Baseline: life.estimate && life.estimate.hours < 100 ? 'X' : '',
  };
}

/**
 * Indexed by level - 1: the first marks the ticket that was referred to, the second the one that
 * refers to it. A further level would need a further icon.
 */
const icons = ['fas fa-link', 'far fa-file-alt'];
const withUnit = (person: Row) => ({ ...person, BusinessUnit_ID: 1000301 });

function open(call: Call, desk: Desk): Row {
  const { body, store, user } = call;
  // An unknown process type leaves type undefined despite the !, hence the ?. in the next line; no
  // category matches then.
  const type = processTypes.find(({ Type }) => Type === body['Process_Type'])!;
  const category = categories.find((each) => each.Type === type?.Type && each.Category_ID === body['Category']);
  const priority = priorities[body['Priority']];
  if (!mayOpen(type, user) || !category || !priority) {
    throw breaksRule(
      t(
        'Type, category and priority do not belong together.',
        'Tipo, categoria e prioridade não combinam.',
        'El tipo, la categoría y la prioridad no corresponden.',
      ),
    );
  }
  // Takes the partner from the body or else the user's own. If that partner has no active
  // contract, the ticket is booked on the first contract of the whole list.
  const own = contracts.filter(
    ({ partner, active }) => active && partner.id === Number(body['Bu_Partner'] ?? user.partner),
  );
  const rows = store.rows('Supports');
  // Counts on from the highest number of both desks. The numbers are strings, so they are
  // converted first: '9' and '10' give '11'. The store must hold at least one ticket, because
  // Math.max of nothing is -Infinity.
  const number = String(Math.max(...rows.map(({ Object_ID }) => Number(Object_ID))) + 1);
  const at = clock();
  const ticket: Row = {
    Guid: `ticket-${number}`,
    Object_ID: number,
    Description: body['Description'],
    Process_Type: type.Type,
    Process_Type_Description: type.Description,
    Category_ID: category.Category_ID,
    Category_Description: category.Category_Description,
    Priority: body['Priority'],
    Priority_Description: priority,
    User_Status: 'E0001',
    User_Status_Description: statuses['E0001'],
    Sla: '1',
    Created_By: { AD_User_ID: user.id, Name: user.name },
    Created_At: at,
    Changed_At: at,
    Date_report: at,
    Attachment_No: 0,
    Contract_ID: contractReference((own[0] ?? contracts[0]).id),
    Processor_ID: userId('nuno'),
    Confirmed_At: null,
    Sla_Percent: 0,
    Hours: [0, 0, 0, 0],
    Proactive: false,
    Rating: null,
    Rating_Comment: null,
    Cliente: desk.brisvale ? String(body['Bu_Partner']) : null,
    Notificador: desk.brisvale ? String(body['User']) : null,
  };
  // Runs before the ticket is stored, so a failure here leaves no half-made ticket in the list and
  // a reference can't find the ticket itself.
  begin(ticket, call);
  // Puts the new ticket at the front of the stored array.
  rows.unshift(ticket);
  return ticket;
}

/**
 * Empties whatever life lifeOf gives the ticket and starts it with the caller's text and files.
 * This lasts only if lifeOf returns the same object on later calls. The processors are kept.
 */
function begin(ticket: Row, call: Call): void {
  const { body, store, user } = call;
  const life = lifeOf(ticket, call);
  Object.assign(life, { texts: [], files: [], references: [], estimate: null, consumed: 0 });
  // The desks name the text differently: one requires Texto, the other Text.
  say(life, { AD_User_ID: user.id, Name: user.name }, 'SU99', body['Texto'] ?? body['Text'], ticket['Created_At']);
  addFiles(ticket, life, ticket['Created_By'], body['File']);
  const other = store.rows('Supports').find(({ Guid }) => Guid === body['Reference']);
  if (!other) return;
  // The link is written on both sides, so each ticket shows the other: level 1 here, level 2
  // there.
  life.references.push({ number: other['Object_ID'], level: 1 });
  lifeOf(other, call).references.push({ number: ticket['Object_ID'], level: 2 });
}

const told = (number: string) =>
  t(`Ticket ${number} was saved.`, `O chamado ${number} foi salvo.`, `El llamado ${number} fue guardado.`);

/**
 * Creates the entity with one desk's tickets. Its list has only these. A single ticket is found whichever desk it was opened
 * at: by its key, or by its number, which is all that reports know.
 */
export const ticketsOf = (desk: Desk): Entity => ({
  key: 'Guid',
  alsoFoundBy: 'Object_ID',
  // With a key, the desk no longer matters, but ticketsFor still limits what the caller can find.
  list: (_, call) => (call.key['Guid'] ? ticketsFor(call) : ofDesk(desk, ticketsFor(call))),
  value: ({ rows, all }, call) => (call.key['Guid'] ? detail(all[0], call) : rows.map(listRow)),
  params: {
    User_Status: (row, _value, _operator, { named }) =>
      named['User_Status'].some((status) => status === 'TODOS' || status === row['User_Status']),
    Filter_Process_Type: 'Process_Type',
    Ticket_Number: 'Object_ID',
    ...Object.fromEntries(
      [0, 1, 2, 3, 4, 5, 6].map((i) => [
        `Cat0${i + 1}`,
        (row: Row, value: unknown) => categoryPath(row['Category_ID'])[i]?.Category_ID === value,
      ]),
    ),
  },
  create: {
    required: [
      'Description',
      'Priority',
      'Process_Type',
      ...(desk.brisvale ? ['Bu_Partner', 'User', 'Texto'] : ['Text']),
    ],
    run: (call) => {
      const ticket = open(call, desk);
      return answer(null, told(ticket['Object_ID']));
    },
  },
  update: {
    run: (call) => {
      // Searches only what ticketsFor gives the caller, so a ticket outside of it is reported as
      // not found, not as forbidden.
      const ticket = ticketsFor(call).find(({ Guid }) => Guid === call.key['Guid']);
      if (!ticket) throw notFound(t('This ticket', 'Este chamado', 'Este llamado'));
      const privileged = desk.editors.includes(call.role.name);
      // Whoever opened a ticket may change it without an editor's role. change is told which of
      // the two applies.
      if (!privileged && ticket['Created_By'].AD_User_ID !== call.user.id) throw noRight('change this ticket');
      change(ticket, call, privileged);
      return answer(null, told(ticket['Object_ID']));
    },
  },
});
