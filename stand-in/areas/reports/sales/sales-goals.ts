/*
 * Keeps the representatives' sales goals for each quarter, lets leaders filter them and lets
 * directors import new ones. Sample goals and imported lines are built by the same function, so
 * they have the same fields. An import changes the stored goals, and the rows with sums are added
 * only when an answer is made, so they are never stored or matched by an import.
 */
import {
  ADDRESS,
  anyOf,
  type Area,
  businessUnits,
  type Call,
  type Choice,
  directors,
  type Employee,
  leaders,
  MONTHS,
  periodAt,
  periodById,
  phrase,
  QUARTERS,
  representatives,
  type Row,
  sumOf,
  t,
  yearId,
} from '../../../area';
import { projectTypes } from '../../../billing';
import { imported, isBetween, keptTemplate, readLines, type Template } from '../../../imports';

/**
 * The ids follow the position in projectTypes, starting at 1000801, so reordering that list gives
 * the types other ids.
 */
const goalTypes = projectTypes.map(({ name }, index) => ({ id: 1000801 + index, name }));

/**
 * The currency is chosen by comparing objects, so the seller must be the very object from
 * representatives. A copy of the second one would get BRL instead of USD.
 */
function goal(
  year: number,
  seller: Employee,
  unit: Choice,
  type: (typeof goalTypes)[number],
  quarter: number,
  amount: number,
): Row {
  return {
    Year: year,
    SalesRep_ID: seller.id,
    SALESREP_NAME: seller.name,
    ZV_BusinessUnit_ID: unit.id,
    BUSINESSUNIT_NAME: unit.name,
    ZV_GoalType_ID: type.id,
    TYPE_NAME: type.name,
    QuarterNo: quarter,
    QUARTER: phrase`${t('Q', 'T', 'T')}${quarter}`,
    GOAL: amount,
    CURRENCY: seller === representatives[1] ? 'USD' : 'BRL',
  };
}

/** Returns the goals ordered by representative. Each one's goals are followed by a row with their sum. */
function withTotals(goals: Row[]): Row[] {
  // Sorts a copy, because other code here picks representatives by position.
  const sellers = [...representatives].sort((a, b) => a.name.localeCompare(b.name));
  return sellers.flatMap(({ id, name }) => {
    const own = goals.filter(({ SalesRep_ID }) => SalesRep_ID === id);
    // A representative whose goals were all filtered out gets no row with a sum either.
    if (!own.length) return [];
    // The row with the sum has no year, unit or type. It can take its currency from the first
    // goal, as a representative's goals all share one.
    const QUARTER = t('Totals', 'Totais', 'Totals');
    return [
      ...own,
      { SalesRep_ID: id, SALESREP_NAME: name, QUARTER, GOAL: sumOf(own, 'GOAL'), CURRENCY: own[0]['CURRENCY'] },
    ];
  });
}

/**
 * The headings stand in the order in which toGoal unpacks a line, so the two must change together.
 */
const template: Template = {
  setting: 'ZVX_GoalTemplate_ID',
  id: 1000901,
  name: 'METAS',
  headings: ['Year', 'Representative', 'Business unit', 'Type', 'Quarter', 'Goal'],
};

/**
 * Returns the goal, or the heading of the first column that is wrong. A line with a bad year and a
 * bad quarter reports only Year.
 */
function toGoal([year, name, code, typeName, quarter, amount]: unknown[]): Row | string {
  const seller = representatives.find((each) => each.name === name);
  const unit = businessUnits.find((each) => each.code === code);
  // The type's name is accepted in any of its languages, whereas the representative and the unit
  // must match exactly.
  const type = goalTypes.find((each) => Object.values(each.name).includes(typeName));
  if (!isBetween(year, 2000, 2999)) return 'Year';
  if (!seller) return 'Representative';
  if (!unit) return 'Business unit';
  if (!type) return 'Type';
  if (!isBetween(quarter, 1, 4)) return 'Quarter';
  if (typeof amount !== 'number' || amount < 0) return 'Goal';
  return goal(Number(year), seller, unit, type, Number(quarter), amount);
}

/** Imports goals. Each line replaces the goal for the same year, representative, unit, type and quarter, or adds it. */
function importGoals({ body, store }: Call) {
  const lines = readLines(body['File_Content'], template, toGoal);
  const goals = store.rows('GoalsSalesRep');
  // These five fields identify a goal. GOAL isn't among them, so a changed amount replaces the old
  // goal instead of adding a second.
  const key = ['Year', 'SalesRep_ID', 'ZV_BusinessUnit_ID', 'ZV_GoalType_ID', 'QuarterNo'];
  // Added lines join the list that is searched, so if a file has the same key twice, the later
  // line wins.
  for (const line of lines) {
    const known = goals.find((each) => key.every((field) => each[field] === line[field]));
    if (known) Object.assign(known, line);
    else goals.push(line);
  }
  return imported(lines);
}

/** Returns the number of a quarter by its id. For a month, it is the quarter in which that lies. */
function quarterOf(id: unknown): number | undefined {
  // An unknown id gives undefined, which equals no goal's quarter. A month such as May gives 2.
  const period = periodById(id);
  return period && periodAt(QUARTERS, period.from).number;
}

/** The representatives' goals of this year and the last, and their import. */
export const area: Area = {
  zv: {
    ZV_GoalType: { read: leaders, rows: goalTypes.map(({ id, name }) => ({ ZV_GoalType_ID: id, Name: name })) },
    GoalsSalesRep: {
      read: leaders,
      // One goal for each combination of year, representative, unit, type and quarter, from 50,000
      // to 300,000 in steps of 2,500.
      rows: ({ int, today }) =>
        [today.getFullYear() - 1, today.getFullYear()].flatMap((year) =>
          representatives.flatMap((seller) =>
            businessUnits.flatMap((unit) =>
              goalTypes.flatMap((type) =>
                [1, 2, 3, 4].map((quarter) => goal(year, seller, unit, type, quarter, int(20, 120) * 2500)),
              ),
            ),
          ),
        ),
      params: {
        // A year has a separate id in the calendar of months and in that of quarters, and either
        // is accepted.
        C_Year_ID: (row, id) => [MONTHS, QUARTERS].some((calendar) => yearId(calendar, row['Year']) === id),
        // Goals exist only for quarters, so choosing a month selects the whole quarter around it.
        // Only the quarter's number is compared, and the year is left to C_Year_ID.
        C_Period_ID: (row, _value, _operator, { named }) =>
          named['C_Period_ID'].some((id) => quarterOf(id) === row['QuarterNo']),
        ZV_BusinessUnit_ID: anyOf('ZV_BusinessUnit_ID'),
        SalesRep_ID: anyOf('SalesRep_ID'),
        ZV_GoalType_ID: anyOf('ZV_GoalType_ID'),
      },
      // Sums are made after filtering, so they cover just the goals that are shown.
      value: ({ all }) => withTotals(all),
    },
    ImportGoalSalesRepService: { read: directors, create: { required: ['File_Content'], run: importGoals } },
  },
  adds: keptTemplate(template, (today) =>
    [1, 2, 3, 4].map((quarter) => [
      today.getFullYear(),
      representatives[0].name,
      businessUnits[0].code,
      goalTypes[0].name,
      quarter,
      333_000,
    ]),
  ),
  menu: [
    {
      folder: 'Reports/Sales',
      title: t('Sales goals', 'Metas de vendas', 'Metas de ventas'),
      route: ADDRESS.salesGoals,
      icon: 'fas fa-bullseye',
      roles: leaders,
    },
    {
      folder: 'Reports/Sales',
      title: t('Goal import', 'Importação de metas', 'Importación de metas'),
      route: ADDRESS.goalImport,
      icon: 'fas fa-file-import',
      roles: directors,
    },
  ],
};
