/*
 * Imports budget lines from a spreadsheet into one of the sample scenarios, for directors. The
 * scenario is looked up first, then readLines passes the lines through toLine, and only what comes
 * back is stored, marked with the scenario's id. The same template object describes the headings
 * for reading and for the file that users can fetch.
 */
import {
  ADDRESS,
  type Area,
  breaksRule,
  businessUnits,
  type Call,
  directors,
  phrase,
  type Row,
  t,
} from '../../../area';
import { imported, isBetween, keptTemplate, readLines, type Template } from '../../../imports';

const template: Template = {
  setting: 'ZVX_BUDGET_TEMPLATE_ID',
  id: 1000902,
  name: 'Budget_Template',
  headings: ['Business unit', 'Account', 'Month', 'Amount'],
};

/**
 * Returns the row, or the heading of the first column that is wrong. The amount must be a number,
 * not a text with digits; 0 is accepted.
 */
function toLine([unit, account, month, amount]: unknown[]): Row | string {
  if (!businessUnits.some(({ code }) => code === unit)) return 'Business unit';
  if (!account) return 'Account';
  if (!isBetween(month, 1, 12)) return 'Month';
  return typeof amount === 'number' ? { unit, account, month, amount } : 'Amount';
}

function importBudget({ body, store }: Call) {
  const scenario = store.rows('FilterBudgetScenarioService').find(({ AbsId }) => AbsId === body['Param_AbsId']);
  if (!scenario) throw breaksRule(t('Unknown scenario.', 'Cenário desconhecido.', 'Escenario desconocido.'));
  // The lines are read completely before the push, so an error thrown here leaves the store
  // unchanged.
  const lines = readLines(body['Param_Content'], template, toLine);
  store.rows('ImportBudgetService').push(...lines.map((line) => ({ AbsId: scenario['AbsId'], ...line })));
  return imported(lines);
}

const scenarios = [
  t('Main budget', 'Orçamento principal', 'Presupuesto principal'),
  t('Optimistic', 'Otimista', 'Optimista'),
  t('Cautious', 'Conservador', 'Conservador'),
];

export const area: Area = {
  zv: {
    // There are scenarios for four years. The screen offers five, so the oldest has none.
    FilterBudgetScenarioService: {
      read: directors,
      rows: ({ many, today }) =>
        many(12, (i) => {
          // Three scenarios share a year: i = 4 gives last year, the name "Optimistic" and AbsId
          // 5.
          const year = today.getFullYear() - Math.floor(i / 3);
          return { AbsId: i + 1, Year: year, Name: phrase`${scenarios[i % 3]}   ${year}` };
        }),
    },
    ImportBudgetService: { read: directors, create: { required: ['Param_Content', 'Param_AbsId'], run: importBudget } },
  },
  adds: keptTemplate(template, () => businessUnits.map(({ code }) => [code, '3.01.001', 1, 250_000])),
  menu: [
    {
      folder: 'Reports/Finance',
      title: t('Budget import', 'Importação de orçamento', 'Importación de presupuesto'),
      route: ADDRESS.budgetImport,
      icon: 'fas fa-file-import',
      roles: directors,
    },
  ],
};
