import {
  type Call,
  consultants,
  contracts,
  daysFrom,
  type Make,
  managerOf,
  managers,
  people,
  type Person,
  phrase,
  type Row,
  t,
  type Texts,
} from './area';
import { categories, processTypes } from './ticket-types';

/** The support tickets of the sample firm: one set of rows for the ticket desks and for all ticket reports. */

export const statuses: Record<string, Texts> = {
  E0001: t('New', 'Novo', 'Nuevo'),
  E0002: t('Processing', 'Em processamento', 'En proceso'),
  E0003: t('Author action', 'Ação do autor', 'Acción del autor'),
  E0005: t('Solution proposal', 'Proposta de solução', 'Propuesta de solución'),
  E0008: t('Confirmed', 'Confirmado', 'Confirmado'),
  E0021: t('Canceled', 'Cancelado', 'Cancelado'),
};

export const priorities: Record<string, Texts> = {
  '1': t('Very high', 'Muito alta', 'Muy alta'),
  '2': t('High', 'Alta', 'Alta'),
  '3': t('Medium', 'Média', 'Media'),
  '4': t('Low', 'Baixa', 'Baja'),
};

/** The priorities as the ticket system writes them, whatever the user's language. */
export const priorityLabels: Record<string, string> = {
  1: '1: Muito Alta',
  2: '2: Alta',
  3: '3: Médio',
  4: '4: Baixo',
};

/** The id of a contract as the ticket system writes it, with leading zeros. */
export const contractReference = (id: number) => `00${id}`;

/** The contracts that a user sees: customers see those of their company, employees see all. */
export const contractsOf = ({ partner }: Person) => {
  const own = contracts.filter((contract) => contract.partner.id === partner);
  return own.length ? own : contracts;
};

/**
 * The tickets that the caller sees. Customers see those of their company's contracts, and those that they opened themselves.
 */
export function ticketsFor({ store, user }: Call): Row[] {
  const own = new Set(contractsOf(user).map(({ id }) => contractReference(id)));
  return store
    .rows('Supports')
    .filter(({ Contract_ID, Created_By }) => own.has(Contract_ID) || Created_By.AD_User_ID === user.id);
}

/** Whether a user may open tickets of this type. Customers with a single contract may only open incidents. */
export const mayOpen = (type: Row | undefined, user: Person): boolean =>
  !!type && (contractsOf(user).length > 1 || type['Type'] === 'ZI01');

/** Half of the tickets go to Helena's team, so that the sample users have their hands full. */
const processors = [...consultants, ...managers[0].consultants.flatMap((each) => [each, each, each])];
/** Nobody has rated the team of the last manager yet. */
const unrated = managers.at(-1)!.consultants;
/** For each manager, how many of ten poor ratings his team turns into good ones. */
const recoveries = [6, 10, 1, 9, 6, 0];
function stars(drawn: number, processor: number, index: number): number {
  const recovered = index % 10 < recoveries[managers.indexOf(managerOf(processor)!)];
  return recovered && (drawn === 1 || drawn === 2) ? drawn + 3 : drawn;
}
const count = 4000;
const running = contracts.filter(({ active }) => active);
const afterthoughts = [
  t('thanks!', 'obrigado!', '¡gracias!'),
  t('solved on the "2nd" try', 'resolvido na "2ª" tentativa', 'resuelto al "2º" intento'),
  t('still <i>open</i>', 'ainda <i>em aberto</i>', 'todavía <i>abierto</i>'),
];

/** Creates the tickets, newest first. Beside what the ticket desks list, each row has fields that only the reports show. */
export function ticketRows({ many, pick, int, chance, money, personName, subject, daysAgo, happened }: Make): Row[] {
  const notifiers = new Map<number, Row[]>(
    contracts.map(({ partner }) => [
      partner.id,
      many(5, (i) => ({ AD_User_ID: partner.id * 10 + i, Name: personName() })),
    ]),
  );
  const authors = (partner: number) => [
    ...people.filter((each) => each.partner === partner).map(({ id, name }) => ({ AD_User_ID: id, Name: name })),
    ...notifiers.get(partner)!,
  ];
  const archiveEnd = daysFrom('2023-06-25', daysAgo(0));
  return many(count + archived, (i) => {
    // Ten tickets a day, so that each report's usual range of dates has hundreds.
    const age = i < count ? Math.floor(i / 10) : archiveEnd + (i - count) * 7;
    const changed = int(0, Math.min(age, 30));
    const type = pick(processTypes.filter(({ Type }) => !isQat(i) || Type === 'ZN04'));
    const category = pick(
      categories.filter((each) => (isQat(i) ? each.Category_ID === 'QAT' : each.Type === type.Type)),
    );
    const anyContract = pick(contracts);
    // The first tickets, which are today's, go to one running contract each. So no contract's month is empty on its first day.
    const contract = running[i] ?? anyContract;
    const status = age > 30 ? pick(['E0008', 'E0008', 'E0021']) : pick(Object.keys(statuses));
    const closed = status === 'E0008';
    const answered = closed && chance(0.6);
    const processor = pick(processors);
    const rated = answered && !unrated.includes(processor);
    const priority = pick(Object.keys(priorities));
    const author = pick(authors(contract.partner.id));
    // Every third ticket came in at the Brisvale desk.
    const brisvale = i % 3 === 2 && !isQat(i);
    const ticket = {
      Guid: `ticket-${8_000_000 - i}`,
      Object_ID: String(8_000_000 - i),
      Description: subject(),
      Process_Type: type.Type,
      Process_Type_Description: type.Description,
      Category_ID: category.Category_ID,
      Category_Description: category.Category_Description,
      Priority: priority,
      Priority_Description: priorities[priority],
      User_Status: status,
      User_Status_Description: statuses[status],
      Sla: pick(['1', '1', '1', '2', '3']),
      Created_By: author,
      Created_At: happened(age, int(7, 19)),
      Changed_At: happened(age > 30 ? age - changed : changed, int(7, 19)),
      Date_report: happened(age, 12),
      Attachment_No: int(0, 3),
      Contract_ID: contractReference(contract.id),
      Processor_ID: processor.id,
      // A ticket is confirmed within a month of its opening, so that every month has confirmed tickets.
      Confirmed_At: closed ? happened(age > 30 ? age - changed : changed, 19) : null,
      Sla_Percent: money(5, 140),
      /** Hours spent in the states new, processing, author action and solution proposal, in this order. */
      Hours: [money(0, 8), money(1, 60), money(0, 90), money(0, 12)],
      Proactive: chance(0.1),
      Rating: rated ? stars(int(0, 5), processor.id, i) : null,
      Rating_Comment: rated && chance(0.5) ? phrase`${subject()} – ${pick(afterthoughts)}` : null,
      Cliente: brisvale ? String(contract.partner.id) : null,
      Notificador: brisvale ? String(author['AD_User_ID']) : null,
    };
    const { Created_At, Changed_At } = ticket;
    const Confirmed_At = happened(changed, 19);
    return { ...ticket, Changed_At: Changed_At < Created_At ? Created_At : Changed_At, ...graded(i, Confirmed_At) };
  });
}

/** Number of QAT tickets from the first half of 2023, one a week. They come after all others. */
const archived = 24;
const isQat = (i: number) => i >= count || (i > 60 && i % 21 === 18);

/**
 * Gives some of the Brisvale desk's recent tickets a fixed rating. Chance alone could leave its last month without some of the
 * grades.
 */
function graded(i: number, Confirmed_At: string): Row {
  if (i < 100 || i > 250 || i % 12 !== 2) return {};
  const [turn, team] = [Math.floor(i / 12), managers[0].consultants];
  return {
    User_Status: 'E0008',
    User_Status_Description: statuses['E0008'],
    Confirmed_At,
    Processor_ID: team[turn % team.length].id,
    Rating: turn % 6 || null,
    Rating_Comment: turn % 6 ? afterthoughts[turn % 3] : null,
  };
}
