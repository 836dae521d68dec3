/*
 * Works out income statements for each request from ledgers, without any stored amounts. `cellsOf`
 * turns the requested dates, companies and units into cells, one for each month, unit and company,
 * and `booked` gives a ledger's amounts for one cell. The statement, the monthly figures and the
 * postings are all sums or splits of these amounts. They agree with each other because `about`
 * returns the same number for the same ledger, unit, company and month. A change to the things
 * passed to `about` therefore changes every figure.
 */
import {
  accountingUnits,
  ADDRESS,
  type Area,
  asked,
  businessUnits,
  type Call,
  cents,
  companies,
  dayText,
  directors,
  type Entity,
  managers,
  partners,
  personById,
  phrase,
  type Row,
  spoken,
  sumOf,
  t,
  userId,
} from '../../area';
import { allLines, BUSIEST, type Ledger, type Line, netResult, netRevenue, topLines } from './accounts';
import { about, percent } from './figures';

/** The companies with accounts of their own. */
const databases = [
  { Code: 'ZOZ_UVO_ZE00', Name: companies[0].name },
  { Code: 'ZOZ_UVO_ZE01', Name: companies[1].name },
];
/**
 * `statement` compares these ids strictly with the requested `Template`, so a text such as '3'
 * wouldn't count as `SUMMARY`. A template that matches neither `NUMBERED` nor `SUMMARY` gives
 * names without numbers and all levels of lines.
 */
const [NUMBERED, MANAGEMENT, SUMMARY] = [1, 2, 3];
const templates = [
  { Id: NUMBERED, Name: t('With account numbers', 'Com números de conta', 'Con números de cuenta') },
  { Id: MANAGEMENT, Name: t('Management', 'Gerencial', 'Gerencial') },
  { Id: SUMMARY, Name: t('Summary', 'Resumido', 'Resumido') },
];
/**
 * Code 2 raises the budget by 5% in `booked`; with another code it stays as it is.
 */
const versions = [
  { Code: 1, Name: t('Budget', 'Orçamento', 'Presupuesto') },
  { Code: 2, Name: t('Forecast', 'Previsão', 'Previsión') },
];
/**
 * Amounts are worked out in BRL and multiplied by these. A currency that isn't listed counts as 1
 * in `booked`, so its amounts equal those in BRL.
 */
const rates: Record<string, number> = { BRL: 1, USD: 0.2, EUR: 0.18 };

/**
 * The order here is also the order of the units in `report`, whatever the order of the requested
 * codes.
 */
const units = [...accountingUnits, ...businessUnits];
const [wholeFirm] = accountingUnits;
/**
 * `cellsOf` leaves this unit out, so its own statement comes without accounts and shows how the
 * page deals with that.
 */
const withoutAccounts = businessUnits[2];
/** The unit whose revenue doesn't cover its costs. */
const losing = businessUnits[3];

/**
 * A missing parameter gives a list with one empty text, not an empty list.
 */
const listed = (call: Call, name: string) => String(asked(call, name) ?? '').split(',');

/** The part of a month that lies between the requested dates, for one unit in one company. */
interface Cell {
  unit: string;
  company: string;
  year: number;
  month: number;
  first: number;
  days: number;
}

/**
 * Counts the requested days by month, then repeats each month for each chosen unit and company.
 * From 2024-01-30 to 2024-02-02, January has `first` 30 and `days` 2, and February has `first` 1
 * and `days` 2. Without a readable initial date, `year` is not a number, the loop doesn't start
 * and there are no cells.
 */
function cellsOf(call: Call, codes = listed(call, 'BusinessUnit')): Cell[] {
  const [from, to] = ['InitialDate', 'FinalDate'].map((name) => String(asked(call, name)).slice(0, 10));
  const months = new Map<string, Omit<Cell, 'unit' | 'company'>>();
  const [year, month, day] = from.split('-').map(Number);
  // The portal asks for a year at most, so 400 days are enough.
  for (let later = 0; year && later < 400; later++) {
    // `day + later` runs past the end of the month, so `dayText` has to carry it into the next
    // one. The dates are compared as texts, which works only while both are written as year, month
    // and day with leading zeros.
    const date = dayText(year, month, day + later).slice(0, 10);
    if (date > to) break;
    const [y, m, d] = date.split('-').map(Number);
    const known = months.get(`${y} ${m}`) ?? { year: y, month: m, first: d, days: 0 };
    months.set(`${y} ${m}`, { ...known, days: known.days + 1 });
  }
  // The whole firm has no cells of its own. Its code stands for all booking units instead, and a
  // unit that is requested beside it still occurs only once, so nothing is added twice.
  const booking = units.filter((unit) => unit !== wholeFirm && unit !== withoutAccounts);
  const chosen = booking.filter(({ code }) => codes.includes(code) || codes.includes(wholeFirm.code));
  return [...months.values()].flatMap((time) =>
    chosen.flatMap(({ code }) =>
      databases
        .filter(({ Code }) => listed(call, 'Company').includes(Code))
        .map(({ Code }) => ({ ...time, unit: code, company: Code })),
    ),
  );
}

/**
 * Takes a ledger's usual amount for 30 days and scales it to the cell. With a usual 1000 and a
 * factor of 1.2, 30 days give a size and budget of 1200, and 15 days give 600. The actual amount
 * varies around that size by up to 30% for each year and month.
 */
function booked({ number, usual }: Ledger, { unit, company, year, month, days }: Cell, call: Call): Row {
  const { today } = call.store;
  const size =
    usual * about(0.6, 1.4, number, unit, company) * (days / 30) * (rates[String(asked(call, 'Currency'))] ?? 1);
  // A month that begins after today has no balance yet, though the same month of last year can
  // have one. In the losing unit only positive ledgers shrink to 70%, for example from 1080 to
  // 756, while its costs stay whole.
  const actual = (inYear: number) =>
    new Date(inYear, month - 1) > today
      ? 0
      : cents(
          size * about(0.7, 1.3, number, unit, company, inYear, month) * (unit === losing.code && usual > 0 ? 0.7 : 1),
        );
  return {
    balance: actual(year),
    last: actual(year - 1),
    budget: cents(size * (asked(call, 'Version') === 2 ? 1.05 : 1)),
  };
}

const added = (rows: Row[]): Row =>
  Object.fromEntries(['balance', 'last', 'budget'].map((field) => [field, sumOf(rows, field)]));

/**
 * Dividing by the budget's absolute value keeps the sign of the variation. Costs of -110 against a
 * budget of -100 give -10 and -10%, not +10%. Without a budget there is no percentage, hence null
 * instead of 0.
 */
function compared({ balance, last, budget }: Row): Row {
  const variation = cents(balance - budget);
  return {
    totalBalance: balance,
    totalBudget: budget,
    totalAnterior: last,
    variation,
    percentVariation: budget ? percent(variation, Math.abs(budget)) : null,
  };
}

/** Creates the income statement of a unit. With `total`, it is the statement of all requested units together. */
function statement(call: Call, code: string, cells: Cell[], total = false): Row {
  const language = asked(call, 'Language') === 'PT_BR' ? 'pt_BR' : 'en_US';
  const template = asked(call, 'Template');
  // Each ledger is worked out once and then shared by all lines above it. The map is keyed by the
  // ledger objects themselves, so a line may hold only ledgers that `netResult` holds too.
  const sums = new Map(
    netResult.ledgers.map((ledger) => [ledger, added(cells.map((cell) => booked(ledger, cell, call)))]),
  );
  const figures = ({ ledgers }: Line) => added(ledgers.map((ledger) => sums.get(ledger)!));
  const node = (line: Line): Row => {
    // The summary drops children with an account number. A line that loses all its children gets
    // null below, like one that had none.
    const children = line.children.filter(({ number }) => template !== SUMMARY || !number);
    return {
      acctName: `${template === NUMBERED ? line.number : ''} ${spoken(line.name, language)}`.trim(),
      account: line.number,
      catId: line.id,
      ...compared(figures(line)),
      total,
      businessUnit: code,
      accountDaugthers: children.length ? children.map(node) : null,
    };
  };
  // The margin is worked out for balance, last year and budget separately, and then compared like
  // an amount. Results of 50 and a budgeted 40 on revenues of 200 give 25 and 20, so the variation
  // is 5 points.
  const [result, revenue] = [figures(netResult), figures(netRevenue)];
  const margin = {
    acctName: language === 'pt_BR' ? 'Margem Líquida' : 'Net Margin',
    account: '',
    ...compared(
      Object.fromEntries(Object.keys(result).map((field) => [field, percent(result[field], revenue[field])])),
    ),
    accountDaugthers: null,
  };
  // Only the lowest numbered lines count, otherwise a deviation would show again in each line
  // above it. Sorting by absolute value ranks shortfalls and surpluses together.
  const deviations = allLines
    .filter(({ number, children }) => number && !children.length)
    .map(node)
    .sort((one, other) => Math.abs(other['variation']) - Math.abs(one['variation']))
    .map(({ acctName, variation }) => ({ AcctName: acctName, Variation: variation }));
  return {
    Value: code,
    ZV_Director_Name: personById(userId('renata'))?.name,
    Accounts: cells.length ? JSON.stringify([...topLines.map(node), margin]) : '',
    TopAccounts: cells.length ? deviations.slice(0, 10) : null,
  };
}

function report(call: Call): Row[] {
  const chosen = units.filter(({ code }) => listed(call, 'BusinessUnit').includes(code));
  const each = chosen.map((unit) => {
    const manager = managers.find((one) => one.unit === unit);
    const heading = { Name: unit.name, ZV_Manager_Name: manager?.name ?? null, AD_Image_ID: manager?.image ?? null };
    return { ...heading, ...statement(call, unit.code, cellsOf(call, [unit.code])) };
  });
  // The total is worked out from the cells of all requested codes, not by adding the statements,
  // which would count units twice when the whole firm is among them.
  const together =
    chosen.length > 1
      ? [{ Name: 'Total', AD_Image_ID: null, ...statement(call, wholeFirm.code, cellsOf(call), true) }]
      : [];
  return [{ businessUnits: [...each, ...together] }];
}

const ledgersAsked = (call: Call) =>
  allLines.find(({ id, number }) => number === asked(call, 'Account') || id === asked(call, 'CatId'))?.ledgers ?? [];

function months(call: Call): Row[] {
  const cells = cellsOf(call);
  // Cells come in order of time and a set keeps that order, so the months do too. Cells of several
  // units and companies merge into one row.
  return [...new Set(cells.map(({ year, month }) => `${year} ${month}`))].map((name) => {
    const own = cells.filter(({ year, month }) => `${year} ${month}` === name);
    const { balance, last, budget } = added(
      own.flatMap((cell) => ledgersAsked(call).map((ledger) => booked(ledger, cell, call))),
    );
    return {
      Month: own[0].month,
      Year: own[0].year,
      CurrentBalance: balance,
      CurrentBudget: budget,
      LastBalance: last,
    };
  });
}

/** Splits each month's amount into a few postings; the last one takes the odd cents. */
function postings(call: Call): Row[] {
  return ledgersAsked(call)
    .flatMap((ledger) => {
      // Months without a balance get no postings.
      const amounts = cellsOf(call)
        .map((cell) => ({ cell, amount: booked(ledger, cell, call)['balance'] }))
        .filter(({ amount }) => amount);
      return amounts.flatMap(({ cell, amount }, place) => {
        // Spreads 2500 postings over the busiest ledger's amounts without losing any to rounding.
        // With three amounts, `upTo` gives 833, 1666 and 2500, so the counts are 833, 833 and 834.
        const upTo = (cells: number) => Math.floor((2500 * cells) / amounts.length);
        const count = ledger.number === BUSIEST ? upTo(place + 1) - upTo(place) : 3;
        const parts = Array.from({ length: count - 1 }, (_, i) => ({
          Balance: cents((amount / count) * about(0.8, 1.2, ledger.number, place, i)),
        }));
        // An amount of 900 in three postings may become 250, 330 and the remaining 320, so the
        // postings add up to the amount in the statement. Their dates stay within the cell: 30
        // days from the 1st give the 1st, 11th and 21st. Entry numbers are given after sorting, so
        // they rise with the date.
        return [...parts, { Balance: cents(amount - sumOf(parts, 'Balance')) }].map(({ Balance }, i) => {
          const partner = partners[(place + i) % partners.length];
          return {
            Date: dayText(cell.year, cell.month, cell.first + Math.floor((i * cell.days) / count)),
            Comments: phrase`${t('Document', 'Documento', 'Documento')} ${cell.month}-${i + 1}`,
            Client: partner.name,
            Project: partner.contracts[0]?.name ?? null,
            Balance,
          };
        });
      });
    })
    .sort((one, other) => one.Date.localeCompare(other.Date))
    .map((posting, i) => ({ AccountingEntryNumber: 700_001 + i, ...posting }));
}

const workedOut = (rows: (call: Call) => Row[]): Entity => ({ read: directors, value: (_, call) => rows(call) });

export const area: Area = {
  zv: {
    FilterCompanyService: { read: directors, rows: databases },
    FinancialReportTemplateService: { read: directors, plainSelect: true, rows: templates },
    IncomeStatementBudgetedVersionService: { read: directors, plainSelect: true, rows: versions },
    IncomeStatementService: workedOut(report),
    IncomeStatementDetailService: workedOut(postings),
    IncomeStatementMonthService: workedOut(months),
  },
  menu: [
    {
      folder: 'Dashboards',
      place: -4,
      title: t('Income statement', 'Demonstração de resultado', 'Estado de resultados'),
      route: ADDRESS.incomeStatement,
      icon: 'fas fa-balance-scale',
      roles: directors,
    },
    {
      folder: 'Dashboards',
      place: -4,
      title: t('Results by unit', 'Resultado por unidade', 'Resultados por unidad'),
      route: ADDRESS.secondIncomeStatement,
      icon: 'fas fa-sitemap',
      roles: directors,
    },
  ],
};
