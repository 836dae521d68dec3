/*
 * Turns nested category names into one flat list when the module loads. The tree walk puts a
 * category before its descendants and links each to the one above by guid; categoryPath follows
 * these links back up. Ticket types share the general branches but get their own copies, with
 * codes that begin with the type. The ticket rows pick from this list by type, or by the fixed
 * code QAT.
 */
import { t, type Texts } from './area';

/** What kinds of tickets there are, and the categories of each. */

export const processTypes = [
  { Type: 'ZI01', Status: 'A', Description: 'Incidente', Note: '', icon: 6 },
  { Type: 'ZT01', Status: 'A', Description: 'Ticket', Note: '', icon: 4 },
  {
    Type: 'ZR01',
    Status: 'A',
    Description: t('Service request', 'Requisição de serviço', 'Solicitud de servicio'),
    Note: '',
    icon: 2,
  },
  { Type: 'ZU01', Status: 'A', Description: t('Improvement', 'Melhoria', 'Mejora'), Note: '', icon: 1 },
  { Type: 'ZN04', Status: 'A', Description: t('Question', 'Dúvida', 'Consulta'), Note: '', icon: 3 },
  { Type: 'ZN01', Status: 'A', Description: t('Problem', 'Problema', 'Problema'), Note: '', icon: 8 },
];

/**
 * A tree of ticket categories. Each name is written in the three languages, with the category's code before it if that matters:
 * "Z_GAR: Guarantee|Garantia|Garantía".
 */
interface Topics {
  /**
   * An empty object ends a branch.
   */
  [name: string]: Topics;
}

/**
 * These names carry no code because the branches are repeated for every type. A fixed code here
 * would give several categories the same guid, and lookups would find only the first.
 */
const general: Topics = {
  'Finance|Finanças|Finanzas': {
    'Invoices|Faturas|Facturas': {
      'Taxes & fees|Impostos & taxas|Impuestos & tasas': {},
      'Printing|Impressão|Impresión': {},
    },
    'Payments|Pagamentos|Pagos': {},
  },
  'Human resources|Recursos humanos|Recursos humanos': {
    'Payroll|Folha de pagamento|Nómina': {
      'Closing|Fechamento|Cierre': {},
      '13th salary|13º salário|Prima de servicios': {},
    },
    'Time clock|Relógio de ponto|Reloj de control': {},
  },
  'Logistics #2|Logística #2|Logística #2': {
    'Web store|Loja virtual|Tienda virtual': { 'Checkout|Caixa|Caja': {}, 'Catalogue|Catálogo|Catálogo': {} },
    'Warehouse|Depósito|Bodega': {},
  },
  'Infrastructure|Infraestrutura|Infraestructura': {},
};

/** The portal asks for more details in these categories, which it knows by their codes. */
const special: Record<string, Topics> = {
  ZR01: { 'ZREQ_MELHORIA: Improvement request|Requisição de melhoria|Solicitud de mejora': {} },
  ZU01: {
    'Z_GAR: Guarantee|Garantia|Garantía': {},
    'Z_AMS: Application support|Suporte a aplicações|Soporte de aplicaciones': {
      'Z_AMS_1: Correction|Correção|Corrección': {
        'Report|Relatório|Informe': {},
        'Interface|Interface|Interfaz': {},
      },
      'Z_AMS_2: Improvement|Melhoria|Mejora': {
        'Z_AMS_2_1: Small change|Pequena alteração|Cambio pequeño': {},
        'Z_AMS_2_2: Project|Projeto|Proyecto': {
          'With estimate|Com estimativa|Con estimación': {},
          'Without estimate|Sem estimativa|Sin estimación': {},
        },
      },
      'Z_AMS_3: Migration|Migração|Migración': {},
    },
  },
  ZN04: {
    'Training|Treinamento|Capacitación': {
      'Finance|Finanças|Finanzas': {
        'Invoices|Faturas|Facturas': {
          'Taxes|Impostos|Impuestos': {
            'Value added|Valor agregado|Valor agregado': {
              'Services from abroad|Serviços do exterior|Servicios del exterior': {},
            },
          },
        },
      },
    },
    'AMS: AMS|AMS|AMS': { 'QAT: QAT|QAT|QAT': {} },
  },
};

export interface Category {
  Type: string;
  Category_ID: string;
  /**
   * Counts from 1 at the top.
   */
  Level: number;
  Category_Description: Texts;
  Asp_ID: string;
  Category_Guid: string;
  /**
   * The Category_Guid of the category one level up, or null at the top.
   */
  Parent: string | null;
}

/**
 * The place strings together the positions of the categories above, without a separator. Codes
 * stay unique only while no level has more than nine entries: an eleventh at the top would get the
 * same place as the first child of the first.
 */
function grow(Type: string, topics: Topics, place: string, parent: Category | null): Category[] {
  return Object.entries(topics).flatMap(([text, below], i) => {
    // Without a code before the name, one is made from type and position: under ZU01, "Report" is
    // first in Z_AMS_1, which is first in the sixth top category, so it becomes ZU01-611.
    // Categories with their own code still count as positions.
    const [, code = `${Type}-${place}${i + 1}`, names] = /^(?:(\w+): )?(.*)$/.exec(text)!;
    const [english, portuguese, spanish] = names.split('|');
    const category = {
      Type,
      Category_ID: code,
      Level: (parent?.Level ?? 0) + 1,
      Category_Description: t(english, portuguese, spanish),
      Asp_ID: `ASP_${Type}`,
      Category_Guid: `guid-${code}`,
      Parent: parent?.Category_Guid ?? null,
    };
    return [category, ...grow(Type, below, `${place}${i + 1}`, category)];
  });
}

/**
 * The special branches come last, so the general ones are numbered alike for every type. A type
 * without special branches spreads undefined, which adds nothing.
 */
export const categories: Category[] = processTypes.flatMap(({ Type }) =>
  grow(Type, { ...general, ...special[Type] }, '', null),
);

/** A category with those above it, from the top level down. */
export function categoryPath(id: string): Category[] {
  const path: Category[] = [];
  // An unknown id finds nothing, so the path stays empty.
  let at = categories.find((each) => each.Category_ID === id);
  while (at) {
    const { Parent } = at;
    path.unshift(at);
    // At the top, Parent is null and matches no guid, which ends the loop. Z_AMS_2_1 gives Z_AMS,
    // Z_AMS_2, Z_AMS_2_1.
    at = categories.find((each) => each.Category_Guid === Parent);
  }
  return path;
}
