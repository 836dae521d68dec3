import { cents } from './amounts';
import type { Row } from './entity';
import { phrase, t } from './texts';
import { DAY, HOUR, timeText } from './times';

/**
 * Creates a random generator that always gives the same numbers for the same text. Each entity has its own, so its rows are the
 * same in whichever order entities are first used.
 */
function randomFrom(text: string): () => number {
  let state = 2166136261;
  for (const char of text) state = Math.imul(state ^ char.charCodeAt(0), 16777619);
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}

const firstNames =
  'Ana,Bruno,Carla,Diego,Elisa,Fábio,Gabriela,Heitor,Inês,João,Karina,Luís,Márcia,Nuno,Olívia,Paulo,Renata,Sérgio,Tereza,Vítor'.split(
    ',',
  );
const lastNames =
  "Almeida,Barros,Castañeda,D'Ávila,Esteves,Figueiredo,Gonçalves,Hübner,Iglesias,Junqueira,Lacerda,Montenegro,Núñez,O'Farrell,Pacheco,Quintana,Rezende,Sampaio,Tavares,Zanetti".split(
    ',',
  );
/** People outside the firm have first names of their own, so that none of them passes for an employee. */
const outsidersFirstNames =
  'Adriana,Bento,Cecília,Davi,Estela,Felipe,Glória,Hugo,Irene,Jorge,Laura,Mateo,Natália,Otávio,Pilar,Rafael,Sofia,Tomás,Úrsula,Wagner'.split(
    ',',
  );
const subjects = [
  t('Invoice', 'A fatura', 'La factura'),
  t('Payroll run', 'A folha de pagamento', 'La nómina'),
  t('Purchase order', 'O pedido de compra', 'La orden de compra'),
  t('Customer master data', 'O cadastro de clientes', 'El maestro de clientes'),
  t('Nightly backup', 'O backup noturno', 'La copia nocturna'),
  t('Sales report', 'O relatório de vendas', 'El informe de ventas'),
  t('Web store checkout', 'O caixa da loja virtual', 'La caja de la tienda virtual'),
  t('Warehouse scanner', 'O leitor do depósito', 'El lector de la bodega'),
  t('Approval e-mail', 'O e-mail de aprovação', 'El correo de aprobación'),
  t('Tax calculation', 'O cálculo de impostos', 'El cálculo de impuestos'),
];
const usualTroubles = [
  t('stops at 99 %', 'para em 99 %', 'se detiene en 99 %'),
  t('shows yesterday’s figures', 'mostra os números de ontem', 'muestra las cifras de ayer'),
  t(
    'fails for orders with more than 1.000 items',
    'falha em pedidos com mais de 1.000 itens',
    'falla en pedidos con más de 1.000 ítems',
  ),
  t(
    'needs access for the new colleague',
    'precisa de acesso para o novo colega',
    'necesita acceso para el nuevo colega',
  ),
  t('takes too long in the morning', 'demora demais pela manhã', 'tarda demasiado en la mañana'),
  t(
    'asks for a cost centre #4711 that was closed',
    'pede o centro de custo #4711, que foi fechado',
    'pide el centro de costos #4711, que fue cerrado',
  ),
  t('ends with a time-out', 'termina com tempo esgotado', 'termina por tiempo de espera'),
];
/** Troubles with quotes and markup, to show whether a screen displays them unchanged. */
const oddTroubles = [
  t('is "pending" since Monday', 'está "pendente" desde segunda-feira', 'está "pendiente" desde el lunes'),
  t(
    'prints <b>markup</b> instead of bold text',
    'imprime <b>marcação</b> em vez de negrito',
    'imprime <b>etiquetas</b> en vez de negrita',
  ),
  t('loses the "&" in company names', 'perde o "&" nos nomes das empresas', 'pierde el "&" en los nombres de empresas'),
  t(
    'should also be available in Español & Português',
    'deveria existir também em Español & English',
    'debería existir también en English & Português',
  ),
];
// The usual troubles are repeated, so that only one subject in twenty is odd.
const troubles = [...Array.from({ length: 11 }, () => usualTroubles).flat(), ...oddTroubles];

export type Make = ReturnType<typeof makeHelpers>;

/** The helpers for functions that create sample rows: random values that repeat with the seed, and dates counted from today. */
export function makeHelpers(seed: string, today = new Date(), rows: (entity: string) => Row[] = () => []) {
  const random = randomFrom(seed);
  const midnight = Date.UTC(today.getFullYear(), today.getMonth(), today.getDate());
  const int = (from: number, to: number) => from + Math.floor(random() * (to - from + 1));
  const pick = <T>(list: readonly T[]): T => list[int(0, list.length - 1)];
  const fullName = (first: readonly string[]) =>
    `${pick(first)} ${pick(lastNames)}${random() < 0.3 ? ` ${pick(lastNames)}` : ''}`;
  /** A date text n days before today at the given hour. */
  const daysAgo = (n: number, hour = 0) => timeText(midnight - Math.round(n) * DAY + hour * HOUR);
  const hoursSoFar = today.getHours() + today.getMinutes() / 60;
  return {
    /** Creates n rows; the index starts at 0. */
    many: <T>(n: number, row: (index: number) => T): T[] => Array.from({ length: n }, (_, index) => row(index)),
    int,
    pick,
    /** Returns true in the given share of cases: 0.2 means one in five. */
    chance: (share: number) => random() < share,
    /** A random amount with two decimals. */
    money: (from: number, to: number) => cents(from + random() * (to - from)),
    /** A random name for the list of employees. Other rows take their employees from that list. */
    employeeName: () => fullName(firstNames),
    /** A random name for somebody outside the firm. */
    personName: () => fullName(outsidersFirstNames),
    subject: () => phrase`${pick(subjects)} ${pick(troubles)}`,
    today,
    daysAgo,
    /** Like `daysAgo`, but never in the future: for today, the hour is scaled down to the part of the day that has passed. */
    happened: (n: number, hour: number) => daysAgo(n, Math.round(n) ? hour : (hour * hoursSoFar) / 24),
    /** Number of days since 1 January of this year; 0 on that day. */
    daysThisYear: (midnight - Date.UTC(today.getFullYear(), 0, 1)) / DAY,
    /** The rows of another entity, to refer to them: `pick(rows('Contracts')).C_Contract_ID`. */
    rows,
  };
}

/** Returns a whole number that is always the same for the same text. Menu entries, for example, get their ids from it. */
export const idOf = (text: string) => 1_000_000 + Math.floor(randomFrom(text)() * 900_000_000);

/** Returns a GUID that is always the same for the same text. */
export function guidOf(text: string): string {
  const random = randomFrom(text);
  const digits = Array.from({ length: 32 }, () => Math.floor(random() * 16).toString(16)).join('');
  return digits.replace(/(.{8})(.{4}).(.{3}).(.{3})(.{12})/, '$1-$2-4$3-8$4-$5');
}
