import {
  type Call,
  clock,
  contact,
  makeHelpers,
  people,
  type Person,
  personById,
  phrase,
  type Row,
  t,
  type Texts,
  timeText,
} from '../../area';

/**
 * What a ticket has beside the row that lists show. It is created when somebody first opens the ticket, and changed by all who
 * work on it.
 */
export interface Life {
  /** The texts of the ticket's history, oldest first. */
  texts: Row[];
  files: Row[];
  /** Tickets that this one is linked to, by their number. */
  references: { number: string; level: number }[];
  processors: Person[];
  /**
   * The hours that the work will take. "D" means that the author still has to decide about them, "F" that he has approved them.
   */
  estimate: { hours: number; state: 'D' | 'F' } | null;
  /** Whether the author has approved the proposed solution. */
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
  t(
    'It still happens, today at 9:40 in branch #7.\nPlease call me when you look at it.',
    'Ainda acontece, hoje às 9:40 na filial #7.\nPor favor, me ligue quando for analisar.',
    'Todavía ocurre, hoy a las 9:40 en la sucursal #7.\nPor favor, llámeme cuando lo revise.',
  ),
  t('Can you tell when it will be solved?', 'Vocês têm previsão de solução?', '¿Saben cuándo estará resuelto?'),
  t(
    'Attached is what I see.\r\n\r\nSteps:\r\n1. Open the order\r\n2. Press "Print"\r\n3. Nothing happens & no message appears',
    'Em anexo, o que eu vejo.\r\n\r\nPassos:\r\n1. Abrir o pedido\r\n2. Clicar em "Imprimir"\r\n3. Nada acontece & nenhuma mensagem aparece',
    'Adjunto lo que veo.\r\n\r\nPasos:\r\n1. Abrir el pedido\r\n2. Hacer clic en "Imprimir"\r\n3. No pasa nada & no aparece ningún mensaje',
  ),
  t(
    'Thank you – it works on two of three machines.',
    'Obrigado – funciona em duas das três máquinas.',
    'Gracias – funciona en dos de las tres máquinas.',
  ),
];
const answers = [
  t(
    'Thank you. We can reproduce it and are looking for the cause.',
    'Obrigado. Conseguimos reproduzir o erro e estamos procurando a causa.',
    'Gracias. Logramos reproducir el error y estamos buscando la causa.',
  ),
  t(
    'The correction runs in <b>Quality Assurance</b>. Please test it there:<ul><li>order 4711</li><li>an order with more than 1.000 items</li></ul>',
    'A correção está em <b>Homologação</b>. Por favor, teste:<ul><li>o pedido 4711</li><li>um pedido com mais de 1.000 itens</li></ul>',
    'La corrección está en <b>Pruebas</b>. Por favor, pruebe:<ul><li>el pedido 4711</li><li>un pedido con más de 1.000 ítems</li></ul>',
  ),
  t(
    'Which user saw this, and at what time?',
    'Qual usuário viu isso, e a que horas?',
    '¿Qué usuario lo vio, y a qué hora?',
  ),
  t(
    'We moved the nightly run to 22:00.<script>alert("no")</script> The figures are complete again.',
    'Mudamos a execução noturna para as 22:00.<script>alert("no")</script> Os números estão completos de novo.',
    'Pasamos la ejecución nocturna a las 22:00.<script>alert("no")</script> Las cifras están completas de nuevo.',
  ),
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

/** Creates the history of a ticket that is there from the start. */
function begin(ticket: Row, store: Call['store']): Life {
  const number: string = ticket['Object_ID'];
  const { chance, int, many, money, pick, subject } = makeHelpers(`life of ${number}`, store.today);
  const processor = personById(ticket['Processor_ID'])!;
  const others = people.filter(({ roles, id }) => roles.includes('consultant') && id !== processor.id);
  const waits = ticket['User_Status'] === 'E0003';
  const approved = ['E0002', 'E0005', 'E0008'].includes(ticket['User_Status']) && chance(0.3);
  // Whoever sees this ticket may also open the linked ones, because they have the same contract.
  const related = store
    .rows('Supports')
    .filter((other) => other['Contract_ID'] === ticket['Contract_ID'] && other !== ticket);
  const life: Life = {
    texts: [],
    files: [],
    references: many(chance(0.4) ? int(1, 14) : 0, (i) => ({
      number: related[(Number(number) + i) % related.length]['Object_ID'],
      level: int(1, 2),
    })),
    processors: [processor, ...others.slice(0, int(0, 2))],
    estimate: waits || approved ? { hours: pick([12.5, 40, 1234.5]), state: waits ? 'D' : 'F' } : null,
    accepted: false,
    consumed: money(0, 60),
  };
  const [from, to] = [ticket['Created_At'], ticket['Changed_At']].map((text) => new Date(text).getTime());
  const count = ticket['User_Status'] === 'E0001' ? 1 : int(2, 14);
  const at = (i: number) => timeText(from + ((to - from) * i) / Math.max(1, count - 1));
  many(count, (i) => {
    const asks = i % 2 === 0;
    const body = i ? pick(asks ? posts : answers) : phrase`${subject()}.\n\n${pick(posts)}`;
    const by = asks ? ticket['Created_By'] : toRow(pick(life.processors));
    say(life, by, i ? (asks ? 'ZT01' : 'ZT02') : 'SU99', body, at(i));
  });
  // One entry was written by a system, so it has only a name.
  if (count > 4)
    Object.assign(life.texts[3], {
      TD_ID: 'SUSD',
      User_Information: null,
      TDFUser: t('Nightly interface', 'Interface noturna', 'Interfaz nocturna'),
    });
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

/** Adds a text to the history. The portal sorts texts by their time, so no two get the same. */
export function say(life: Life, by: Row, kind: string, text: string | Texts, at = clock()): void {
  const last = life.texts.at(-1)?.['TDFCreated_At'];
  const next = last && at <= last ? timeText(Date.parse(last) + 1000) : at;
  life.texts.push({
    TD_ID: kind,
    Description: kinds[kind],
    TDFCreated_At: next,
    TDFUser: by['Name'],
    User_Information: contact(by),
    Text: text,
  });
}

/** Adds a file, whose content is in hexadecimal. Without one, as for sample files, a text is made up. */
export function attach(life: Life, by: Row, name: string, content: string | null, at = clock()): void {
  life.files.push({
    File_Name: name,
    Guid: `file-${life.files.length + 1}-${at}`,
    Created_By: { AD_User_ID: by['AD_User_ID'], Name: by['Name'] },
    Created_At: at,
    File_Content: content ?? Buffer.from(`${name}\nAll is well – até já!\n`).toString('hex').toUpperCase(),
  });
}
