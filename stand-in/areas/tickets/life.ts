import { type Call, clock, contact, people, type Person, personById, type Row, t, type Texts } from '../../area';
import { makeHelpers } from '../../engine/make';

/** What a ticket carries beside the row that lists show: made when somebody first opens it, and changed by all who work on it. */
export interface Life {
  /** Oldest first. */
  texts: Row[];
  files: Row[];
  /** Tickets that this one is linked to, by their number. */
  references: { number: string; level: number }[];
  processors: Person[];
  /** "D" waits for the author's decision, "F" is approved. */
  estimate: { hours: number; state: 'D' | 'F' } | null;
  /** The author has approved the proposed solution. */
  accepted: boolean;
  consumed: number;
}

const kinds: Record<string, Texts> = {
  SU99: t('Description', 'Descrição', 'Descripción'),
  ZT01: t('Post of the customer', 'Mensagem do cliente', 'Mensaje del cliente'),
  ZT02: t('Answer', 'Resposta', 'Respuesta'),
  ZT03: t('Solution', 'Solução', 'Solución'),
  ZT05: t('Estimate', 'Estimativa', 'Estimación'),
  SUSD: t('Internal change', 'Alteração interna', 'Cambio interno'),
};

const posts = [
  'It still happens, today at 9:40 in branch #7.\nPlease call me when you look at it.',
  'Can you tell when it will be solved?',
  'Attached is what I see.\r\n\r\nSteps:\r\n1. Open the order\r\n2. Press "Print"\r\n3. Nothing happens & no message appears',
  'Thank you – it works on two of three machines.',
];
const answers = [
  'Thank you. We can reproduce it and are looking for the cause.',
  'The correction runs in <b>Quality Assurance</b>. Please test it there:<ul><li>order 4711</li><li>an order with more than 1.000 items</li></ul>',
  'Which user saw this, and at what time?',
  'We moved the nightly run to 22:00.<script>alert("no")</script> The figures are complete again.',
];

const lives = new WeakMap<Row, Life>();

const toRow = ({ id, name }: Person): Row => ({ AD_User_ID: id, Name: name });

export function lifeOf(ticket: Row, { store }: Pick<Call, 'store'>): Life {
  let life = lives.get(ticket);
  if (!life) {
    life = begin(ticket, store);
    lives.set(ticket, life);
  }
  return life;
}

/** The life so far of one of the tickets that are there from the start. */
function begin(ticket: Row, store: Call['store']): Life {
  const number: string = ticket['Object_ID'];
  const { chance, int, many, money, pick, subject } = makeHelpers(`life of ${number}`, () => [], store.today);
  const processor = personById(ticket['Processor_ID'])!;
  const others = people.filter(({ roles, id }) => roles.includes('consultant') && id !== processor.id);
  const waits = ticket['User_Status'] === 'E0003';
  const approved = ['E0002', 'E0005', 'E0008'].includes(ticket['User_Status']) && chance(0.3);
  const life: Life = {
    texts: [],
    files: [],
    references: many(chance(0.4) ? int(1, 14) : 0, (i) => ({
      number: String(Number(number) - 3 * (i + 1)),
      level: int(1, 2),
    })),
    processors: [processor, ...others.slice(0, int(0, 2))],
    estimate: waits || approved ? { hours: pick([12.5, 40, 1234.5]), state: waits ? 'D' : 'F' } : null,
    accepted: false,
    consumed: money(0, 60),
  };
  const [from, to] = [ticket['Created_At'], ticket['Changed_At']].map((text) => new Date(text).getTime());
  const count = ticket['User_Status'] === 'E0001' ? 1 : int(2, 14);
  const at = (i: number) =>
    new Date(from + ((to - from) * i) / Math.max(1, count - 1)).toISOString().slice(0, 19) + 'Z';
  many(count, (i) => {
    const asks = i % 2 === 0;
    const body = i ? pick(asks ? posts : answers) : `${subject()}.\n\n${pick(posts)}`;
    const by = asks ? ticket['Created_By'] : toRow(pick(life.processors));
    say(life, by, i ? (asks ? 'ZT01' : 'ZT02') : 'SU99', body, at(i));
  });
  // What a system wrote carries a name only.
  if (count > 4) Object.assign(life.texts[3], { TD_ID: 'SUSD', User_Information: null, TDFUser: 'Nightly interface' });
  many(ticket['Attachment_No'], (i) =>
    attach(
      life,
      ticket['Created_By'],
      `${pick(['Screenshot #', 'Log 100% of run ', "Order's list "])}${i + 1}.txt`,
      null,
      at(0),
    ),
  );
  return life;
}

/** Adds a text; no two carry the same time, by which the portal sorts them. */
export function say(life: Life, by: Row, kind: string, text: string, at = clock()): void {
  const last = life.texts.at(-1)?.['TDFCreated_At'];
  const next = last && at <= last ? `${new Date(new Date(last).getTime() + 1000).toISOString().slice(0, 19)}Z` : at;
  life.texts.push({
    TD_ID: kind,
    Description: kinds[kind],
    TDFCreated_At: next,
    TDFUser: by['Name'],
    User_Information: contact(by),
    Text: text,
  });
}

/** Files travel in hexadecimal. One that came with the sample data has a text of its own. */
export function attach(life: Life, by: Row, name: string, content: string | null, at = clock()): void {
  life.files.push({
    File_Name: name,
    Guid: `file-${life.files.length + 1}-${at}`,
    Created_By: { AD_User_ID: by['AD_User_ID'], Name: by['Name'] },
    Created_At: at,
    File_Content: content ?? Buffer.from(`${name}\nAll is well – até já!\n`).toString('hex').toUpperCase(),
  });
}
