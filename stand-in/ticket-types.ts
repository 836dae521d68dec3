import { t } from './area';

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

/** A branch of the tree: its name, or its code and its name, and what is below it. */
interface Topics {
  [name: string]: Topics;
}

const general: Topics = {
  Finance: { Invoices: { 'Taxes & fees': {}, Printing: {} }, Payments: {} },
  'Human resources': { Payroll: { Closing: {}, '13th salary': {} }, 'Time clock': {} },
  'Logistics #2': { 'Web store': { Checkout: {}, Catalogue: {} }, Warehouse: {} },
  Infrastructure: {},
};

/** The portal asks for more details in these categories, which it knows by their codes. */
const special: Record<string, Topics> = {
  ZR01: { 'ZREQ_MELHORIA: Improvement request': {} },
  ZU01: {
    'Z_GAR: Guarantee': {},
    'Z_AMS: Application support': {
      'Z_AMS_1: Correction': { Report: {}, Interface: {} },
      'Z_AMS_2: Improvement': {
        'Z_AMS_2_1: Small change': {},
        'Z_AMS_2_2: Project': { 'With estimate': {}, 'Without estimate': {} },
      },
      'Z_AMS_3: Migration': {},
    },
  },
  ZN04: { Training: { Finance: { Invoices: { Taxes: { 'Value added': { 'Services from abroad': {} } } } } } },
};

export interface Category {
  Type: string;
  Category_ID: string;
  Level: number;
  Category_Description: string;
  Asp_ID: string;
  Category_Guid: string;
  Parent: string | null;
}

function grow(Type: string, topics: Topics, place: string, parent: Category | null): Category[] {
  return Object.entries(topics).flatMap(([text, below], i) => {
    const [, code = `${Type}-${place}${i + 1}`, name] = /^(?:(Z\w+): )?(.*)$/.exec(text)!;
    const category = {
      Type,
      Category_ID: code,
      Level: (parent?.Level ?? 0) + 1,
      Category_Description: name,
      Asp_ID: `ASP_${Type}`,
      Category_Guid: `guid-${code}`,
      Parent: parent?.Category_Guid ?? null,
    };
    return [category, ...grow(Type, below, `${place}${i + 1}`, category)];
  });
}

export const categories: Category[] = processTypes.flatMap(({ Type }) =>
  grow(Type, { ...general, ...special[Type] }, '', null),
);

/** From the top level down to the given category. */
export function categoryPath(id: string): Category[] {
  const path: Category[] = [];
  let at = categories.find((each) => each.Category_ID === id);
  while (at) {
    const { Parent } = at;
    path.unshift(at);
    at = categories.find((each) => each.Category_Guid === Parent);
  }
  return path;
}
