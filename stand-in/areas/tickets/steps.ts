/*
 * Moves tickets from status to status and writes the matching entries into their history. `change`
 * takes posts and buttons, `decide` takes the verdict on an estimate, and both work in place on
 * the ticket row and on the `Life` that `lifeOf` keeps for it. The desk's replies go through
 * `deskSays`, which sets the status and adds the text together. A refused step throws before the
 * row or its history is altered.
 */
import { breaksRule, type Call, clock, type Person, type Row, t, type Texts } from '../../area';
import { categories } from '../../ticket-types';
import { priorities, statuses } from '../../tickets';
import { attach, type Life, lifeOf, say } from './life';

/**
 * What happens to a ticket. The desk answers each step of its author at once, so that a ticket's whole life can be tried alone.
 */

function turn(ticket: Row, status: string): void {
  // Only E0008 stamps `Confirmed_At`; any other status keeps the value that is there. Calling this
  // with the current status is a way to renew `Changed_At` alone.
  const closed = status === 'E0008';
  Object.assign(ticket, {
    User_Status: status,
    User_Status_Description: statuses[status],
    Changed_At: clock(),
    Confirmed_At: closed ? clock() : ticket['Confirmed_At'],
  });
}

/**
 * Speaks as the first processor, so `processors` must never be empty. A reply in the same second
 * as the post before it is no problem, since `say` moves it one second past the last text.
 */
function deskSays(ticket: Row, life: Life, status: string, kind: string, text: Texts): void {
  turn(ticket, status);
  const { id, name } = life.processors[0];
  say(life, { AD_User_ID: id, Name: name }, kind, text);
}

/** Answers a post of the author in the desk's place. */
function answerPost(ticket: Row, life: Life): void {
  // The estimate decides how E0002 goes on. A new ticket goes from E0001 to E0002 with the first
  // post and to E0003 with the second, which brings the estimate. Once that is approved, a post in
  // E0005 leads back to E0002, and the next one reaches the last branch and E0005 again, without a
  // second estimate.
  const status = ticket['User_Status'];
  if (status === 'E0001')
    deskSays(
      ticket,
      life,
      'E0002',
      'ZT02',
      t('Thank you. We are looking into it.', 'Obrigado. Estamos analisando.', 'Gracias. Lo estamos analizando.'),
    );
  else if (status === 'E0002' && life.estimate?.state !== 'F') {
    // State "D" is what `decide` insists on, so without it the author could neither approve nor
    // disapprove.
    life.estimate = { hours: 12.5, state: 'D' };
    deskSays(
      ticket,
      life,
      'E0003',
      'ZT05',
      t(
        'It takes 12.5 hours. Please approve the estimate, or disapprove it.',
        'São necessárias 12,5 horas. Por favor, aprove ou reprove a estimativa.',
        'Se necesitan 12,5 horas. Por favor, apruebe o rechace la estimación.',
      ),
    );
  } else if (status === 'E0003' && life.estimate?.state === 'D')
    deskSays(
      ticket,
      life,
      'E0003',
      'ZT02',
      t(
        'We begin once you have decided about the estimate.',
        'Começamos assim que você decidir sobre a estimativa.',
        'Comenzamos cuando usted decida sobre la estimación.',
      ),
    );
  else if (status === 'E0005')
    deskSays(
      ticket,
      life,
      'E0002',
      'ZT02',
      t('We look at it again.', 'Vamos analisar novamente.', 'Lo revisaremos de nuevo.'),
    );
  else
    deskSays(
      ticket,
      life,
      'E0005',
      'ZT03',
      t(
        'It is solved. Please test it and close the ticket.',
        'Está resolvido. Por favor, teste e feche o chamado.',
        'Está resuelto. Por favor, pruébelo y cierre el llamado.',
      ),
    );
}

const closedAlready = t(
  'The ticket is closed. Open a new one that refers to it.',
  'O chamado está encerrado. Abra um novo com referência a ele.',
  'El llamado está cerrado. Abra uno nuevo con referencia a él.',
);

export const isOver = ({ User_Status }: Row): boolean => ['E0008', 'E0021'].includes(User_Status);

/** Carries out a post, or one of the buttons that close, approve and disapprove. All of these can bring a text and files. */
export function change(ticket: Row, call: Call, privileged: boolean): void {
  const { body, user } = call;
  const life = lifeOf(ticket, call);
  // This comes before `reclassify`, so that a refused post leaves priority, category and history
  // as they were.
  if (isOver(ticket) && !privileged) throw breaksRule(closedAlready);
  reclassify(ticket, body);
  const by = { AD_User_ID: user.id, Name: user.name };
  // The desks send their text under different names. `Texto` wins unless it is null or undefined,
  // so an empty `Texto` hides `Text`, and no entry is written.
  const text = body['Texto'] ?? body['Text'];
  const authors = ticket['Created_By'].AD_User_ID === user.id;
  // The post has to be stored before the desk replies below, or the history would show the answer
  // ahead of the question.
  if (text) say(life, by, authors ? 'ZT01' : 'ZT02', text);
  addFiles(ticket, life, by, body['File']);
  turn(ticket, ticket['User_Status']);

  // The buttons arrive as a status, but only E0008 is stored as one. E0099 just sets `accepted`,
  // E0098 sends the ticket back to E0002, and other values are treated as a plain post.
  const status = body['User_Status'];
  if (status === 'E0008') turn(ticket, 'E0008');
  else if (status === 'E0099') life.accepted = true;
  else if (status === 'E0098')
    deskSays(
      ticket,
      life,
      'E0002',
      'ZT02',
      t(
        'We are sorry. We look at it again.',
        'Sentimos muito. Vamos analisar novamente.',
        'Lo sentimos. Lo revisaremos de nuevo.',
      ),
    );
  else if (authors && !isOver(ticket)) answerPost(ticket, life);
  else if (ticket['User_Status'] === 'E0001') takeOn(ticket, life, user);
}

/** Makes the first person of the desk who answers a new ticket its processor. */
function takeOn(ticket: Row, life: Life, processor: Person): void {
  turn(ticket, 'E0002');
  ticket['Processor_ID'] = processor.id;
  // Replaces the whole list, so that its first entry, in whose name `deskSays` writes, is the
  // person in `Processor_ID`.
  life.processors = [processor];
}

/** Takes over priority and category from a post. At the Brisvale desk each post has them, whether or not they were changed. */
function reclassify(ticket: Row, { Priority, Category }: Row): void {
  if (priorities[Priority]) Object.assign(ticket, { Priority, Priority_Description: priorities[Priority] });
  // The category must belong to the ticket's own process type. An unknown one, like an unknown
  // priority above, leaves the row unchanged.
  const category = categories.find((each) => each.Type === ticket['Process_Type'] && each.Category_ID === Category);
  if (category) Object.assign(ticket, { Category_ID: Category, Category_Description: category.Category_Description });
}

export function addFiles(ticket: Row, life: Life, by: Row, files: Row[] = []): void {
  files.forEach(({ File_Name, File_Content }) => attach(life, by, File_Name, File_Content));
  // Taken from the list instead of added up, so the count is right even when the post brought no
  // files.
  ticket['Attachment_No'] = life.files.length;
}

/** Carries out the author's decision about the estimate: 2 approves it, 3 disapproves it. */
export function decide(ticket: Row, call: Call, decision: unknown): void {
  const life = lifeOf(ticket, call);
  // Text and number both work, so '2' approves like 2. A second decision is refused, because by
  // then the state is "F" or the estimate is gone.
  if (life.estimate?.state !== 'D' || ![2, 3].includes(Number(decision))) {
    throw breaksRule(
      t('There is no estimate to decide about.', 'Não há estimativa a decidir.', 'No hay estimación por decidir.'),
    );
  }
  // Approval keeps the hours: 12.5 in state "D" becomes 12.5 in state "F". Disapproval clears the
  // estimate, so the author's next post in E0002 makes `answerPost` propose one again.
  life.estimate = Number(decision) === 2 ? { ...life.estimate, state: 'F' } : null;
  if (life.estimate)
    deskSays(
      ticket,
      life,
      'E0005',
      'ZT03',
      t(
        'Thank you. It is done: please test it and close the ticket.',
        'Obrigado. Está pronto: por favor, teste e feche o chamado.',
        'Gracias. Está listo: por favor, pruébelo y cierre el llamado.',
      ),
    );
  else
    deskSays(
      ticket,
      life,
      'E0002',
      'ZT02',
      t('We will send another estimate.', 'Enviaremos outra estimativa.', 'Enviaremos otra estimación.'),
    );
}
